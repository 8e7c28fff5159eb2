import { ValidatorFn } from '@angular/forms';
import { Subject } from 'rxjs';
import {
  compareAmounts,
  parseAmount,
  readAmount,
  removeGrouping,
  roundAmount,
} from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import {
  AmountControlDefaults,
  FormControlOptions,
} from '@bank/core/settings/form-control-options';
import { isNil } from '@bank/core/utils/values';
import { ChangeOptions } from './control-model-options';
import { ControlType } from './control-type';
import { NumberControlModel, NumberControlModelOptions } from './number-control-model';
import { observed } from './observed-control';

export interface AmountControlModelOptions extends NumberControlModelOptions {
  showFastButton?: boolean;
  decimalSeparator?: string;
  /** Blanks between thousands. */
  withSeparator?: boolean;
  /** Adds ",00" to a whole amount. */
  autoFractionZero?: boolean;
  saveTrailingZeros?: boolean;
  valuePrefix?: string;
  isIntegerOnly?: boolean;
}

/** What an amount needs to know of the product that it is taken from. */
export interface AmountSource {
  Currency?: string;
  Balance?: number | string | null;
}

/** The first amount with more digits than the field takes. */
const tooLarge = 1e13;

/** An amount of money: the form gets a number, the field shows it as "1 500,00". */
export class AmountControlModel extends NumberControlModel<number> {
  declare ControlOptions: AmountControlModelOptions;
  @tracked accessor ShowFastButton = AmountControlDefaults.ShowFastButton;
  /** The balance of the chosen product; -1 without one. */
  @tracked accessor MaxAmount = -1;
  @tracked accessor ShowAmountOverlimit =
    FormControlOptions.Instance.amountOptions.showAmountOverlimit;
  @tracked accessor IsEmpty = true;
  @tracked accessor FractionSize = 2;
  @tracked accessor DecimalSeparator = ',';
  @tracked accessor WithSeparator = true;
  @tracked accessor AutoFractionZero = FormControlOptions.Instance.amountOptions.autoFractionZero;
  @tracked accessor saveTrailingZeros = true;
  @tracked accessor ValuePrefix = '';
  @tracked accessor IsIntegerOnly = false;
  readonly MaxLengthInteger = 12;
  UpdateOnEnter = false;
  /** Tells after every check of the amount against the balance. */
  readonly CheckMaxAmountEvent = new Subject<void>();
  /** The client has pressed Enter in the field. */
  readonly OnEnter = new Subject<void>();
  /** The field's text after each of the client's edits; the value has changed by then. */
  readonly OnInput = new Subject<string>();
  /** The balance, where no more than it can be entered. */
  private _balanceBound: number | undefined;
  /** The `maxValue` of the options that the validators were built from. */
  private _ownBound: number | undefined;

  constructor(
    name: string,
    value: number | string | null | undefined,
    options: AmountControlModelOptions,
  ) {
    super(name, value, options);
    this.Type = ControlType.Amount;
    this.start(value as number, options);
  }

  /** More than the chosen product holds. It marks the field; only a bound makes the form invalid. */
  get IsAmountOverlimit(): boolean {
    return this.MaxAmount >= 0 && compareAmounts(this.CurrentValue, this.MaxAmount) > 0;
  }

  /** Whether the field takes no fraction. */
  get isWhole(): boolean {
    return this.IsIntegerOnly || this.FractionSize === 0;
  }

  /** The amount as the field writes it, in whatever form it was put into `Control`. */
  getInputValue(): string {
    const view: unknown = observed(this.Control).value;
    if (isNil(view) || view === '') return '';
    const text = this.valueSeparate(this.valueClear(String(view)));
    return readAmount(text) === this.CurrentValue ? text : this._amountText(this.CurrentValue);
  }

  /** Takes the field's text after an edit. */
  setInputValue(text: string): void {
    this.Control.markAsDirty();
    this.setValueWithoutFormatting(text, true, false);
  }

  override setOptions(options?: AmountControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    if (!options) return;
    this.CssClass = options.cssClass;
    this.ShowFastButton = options.showFastButton ?? this.ShowFastButton;
    this.FractionSize = options.fractionSize ?? this.FractionSize;
    this.DecimalSeparator = options.decimalSeparator ?? this.DecimalSeparator;
    this.WithSeparator = options.withSeparator ?? this.WithSeparator;
    this.AutoFractionZero = options.autoFractionZero ?? this.AutoFractionZero;
    this.saveTrailingZeros = options.saveTrailingZeros ?? this.saveTrailingZeros;
    this.ValuePrefix = options.valuePrefix ?? this.ValuePrefix;
    this.IsIntegerOnly = options.isIntegerOnly ?? this.IsIntegerOnly;
  }

  /** Takes over currency and balance of the product to pay from; with the flag, no more than the balance can be entered. */
  setProduct(product: AmountSource | null | undefined, isBalanceMaximum = false): void {
    this.Currency = product?.Currency;
    const balance = product?.Balance;
    this.MaxAmount = isNil(balance) ? -1 : Math.max(0, roundAmount(parseAmount(balance)));
    this._balanceBound = isBalanceMaximum && this.MaxAmount >= 0 ? this.MaxAmount : undefined;
    this._applyBounds();
    this.setValidators(this.validators);
    this.checkMaxAmount();
  }

  setCurrency(code: string | undefined): void {
    this.Currency = code;
  }

  /** Enters the whole balance, or as much of it as the field can write. */
  setMaxValue(): void {
    const balance = Math.max(0, this.MaxAmount);
    this.setValue(this.isWhole ? Math.floor(balance) : balance);
  }

  checkMaxAmount(): void {
    this.CheckMaxAmountEvent.next();
  }

  /** Only digits and decimal separators: whatever groups the digits goes. */
  valueClear(text: string | null | undefined): string {
    // The point of "руб. 1500" belongs to the word.
    const amount = String(text ?? '').replace(/^\D*\p{L}[.,]/u, '');
    const written = removeGrouping(amount.replace(/[^\d.,]/g, ''));
    return written.replace(/[.,]/g, this.DecimalSeparator);
  }

  /** A cleared text within its limits: thirteen digits, one separator, so many digits after it. */
  valueToString(text: string | null | undefined): string {
    let result = '';
    let fraction = -1;
    for (const [index, char] of Array.from(this.valueClear(text)).entries()) {
      // A digit too many turns into the separator, and what follows it into the fraction.
      if (char === this.DecimalSeparator || (fraction < 0 && index > this.MaxLengthInteger)) {
        if (this.FractionSize === 0) break;
        if (fraction < 0) result += this.DecimalSeparator;
        fraction = Math.max(0, fraction);
      } else if (fraction < 0 || fraction++ < this.FractionSize) {
        result += char;
      }
    }
    return result;
  }

  valueToNumber(text: string | null | undefined): number {
    return parseAmount(this.valueToString(text).replace(this.DecimalSeparator, '.'));
  }

  /** Puts a blank between the thousands. */
  valueSeparate(text: string): string {
    if (!text || !this.WithSeparator) return text;
    const [whole, fraction] = text.split(this.DecimalSeparator);
    const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ' ');
    return fraction === undefined ? grouped : grouped + this.DecimalSeparator + fraction;
  }

  /** Fills the fraction with zeros, for the field without the focus. */
  setFraction(text: string): string {
    if (!text) return text;
    const [whole, fraction] = text.split(this.DecimalSeparator);
    if (fraction === undefined) {
      return this.AutoFractionZero && this.FractionSize
        ? whole + this.DecimalSeparator + this.getZero()
        : text;
    }
    if (!fraction) return whole + this.DecimalSeparator + this.getZero();
    if (fraction.length >= this.FractionSize) return text;
    const filled = text.padEnd(text.length + this.FractionSize - fraction.length, '0');
    return this.saveTrailingZeros ? filled : filled.replace(/0+$/, '');
  }

  /** Takes the zeros off the fraction, for the field with the focus. */
  hideZeroFraction(text: string): string {
    const [whole, fraction] = text.split(this.DecimalSeparator);
    const rest = fraction?.replace(/0+$/, '');
    return rest ? whole + this.DecimalSeparator + rest : whole;
  }

  setToInteger(text: string | null | undefined): string {
    return (text ?? '').split(this.DecimalSeparator)[0];
  }

  getZero(): string {
    return '0'.repeat(this.FractionSize);
  }

  protected override getValidators(options?: AmountControlModelOptions): ValidatorFn[] {
    const validators = super.getValidators(options);
    this.minValue = Math.max(0, this.minValue ?? 0);
    if (options) this._ownBound = this.maxValue;
    this._applyBounds();
    return validators;
  }

  protected override onChangeValue(value: number): void {
    super.onChangeValue(value);
    this.checkMaxAmount();
  }

  protected override modelFormat(view: unknown): number {
    this.IsEmpty = isNil(view) || view === '';
    return this.valueToNumber(typeof view === 'number' ? this._amountText(view) : (view as string));
  }

  protected override viewFormat(value: number | string | null | undefined): unknown {
    return this._amountText(typeof value === 'string' ? readAmount(value) : value);
  }

  private _applyBounds(): void {
    const bounds = [this._ownBound, this._balanceBound].filter((bound) => bound !== undefined);
    this.maxValue = bounds.length ? Math.min(...bounds) : undefined;
  }

  private _rounded(amount: number): number {
    // Never up to a rouble that the client may not have.
    if (this.isWhole) return Math.trunc(roundAmount(amount));
    return this.FractionSize === 2
      ? roundAmount(amount)
      : Number(amount.toFixed(this.FractionSize));
  }

  /** What can't be entered shows as the nearest amount that can: 0 for one below zero, whole kopecks. */
  private _amountText(amount: number | null | undefined): string {
    if (isNil(amount) || Number.isNaN(amount)) return '';
    const rounded = this._rounded(amount);
    const possible = rounded < tooLarge ? Math.max(0, rounded) : tooLarge - 1;
    return this.setFraction(
      this.valueSeparate(String(possible).replace('.', this.DecimalSeparator)),
    );
  }
}
