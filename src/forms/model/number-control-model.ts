import { ValidatorFn } from '@angular/forms';
import { readAmount, roundAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { numberOnlyValidator } from '../validation/form-validators';
import { ChangeOptions, ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';
import { ValidatedControlModel } from './validated-control-model';

export interface NumberControlModelOptions extends ControlModelOptions {
  /** Null, as an absent one, is no bound. */
  minValue?: number | null;
  maxValue?: number | null;
  /** Read when options are updated or replaced, not by the constructor. */
  dontValidateMinValue?: boolean;
  dontValidateMaxValue?: boolean;
  /** Takes the characters of `regexpReplaceMask` out of every value and makes it a number. */
  forceRegexpReplaceMask?: boolean;
  inputMode?: string;
  /** How many digits follow the separator; bounds are rounded to as many, or to kopecks. */
  fractionSize?: number;
}

/** A number typed as text: the value is what was typed, or the number that a form has set. */
export class NumberControlModel<
  Value = number | string | null,
> extends ValidatedControlModel<Value> {
  declare ControlOptions: NumberControlModelOptions;
  @tracked accessor minValue: number | undefined;
  @tracked accessor maxValue: number | undefined;
  dontValidateMinValue = false;
  dontValidateMaxValue = false;
  @tracked accessor InputMode: string | undefined;

  constructor(
    name: string,
    value: Value | string | null | undefined,
    options: NumberControlModelOptions,
  ) {
    super(name, ControlType.Number, value as Value, options);
    this.start(value as Value, options);
    if (options.forceRegexpReplaceMask) {
      this.Control.valueChanges.subscribe((text) => this._forceNumber(text));
    }
  }

  override setOptions(options?: NumberControlModelOptions, change?: ChangeOptions): void {
    super.setOptions(options, change);
    this.InputMode = options?.inputMode || this.InputMode;
  }

  override updateOptions(
    options: NumberControlModelOptions = this.ControlOptions,
    change?: ChangeOptions,
  ): void {
    this.dontValidateMinValue = !!options.dontValidateMinValue;
    this.dontValidateMaxValue = !!options.dontValidateMaxValue;
    super.updateOptions(options, change);
  }

  protected override getValidators(options?: NumberControlModelOptions): ValidatorFn[] {
    if (!options) return [];
    const { fractionSize = 2 } = options;
    const rounded = (bound: number): number =>
      fractionSize > 2 ? Number(bound.toFixed(fractionSize)) : roundAmount(bound);
    if (options.minValue) options.minValue = rounded(Number(options.minValue));
    if (options.maxValue) options.maxValue = rounded(Number(options.maxValue));
    this.minValue = options.minValue ?? undefined;
    this.maxValue = options.maxValue ?? undefined;
    return [
      ...super.getValidators(options),
      ({ value }) => {
        const { minValue } = this;
        const isBelow = !this.dontValidateMinValue && numberIn(value) < Number(minValue);
        return isBelow ? { minValue: { minValue } } : null;
      },
      ({ value }) => {
        const { maxValue } = this;
        const isAbove = !this.dontValidateMaxValue && numberIn(value) > Number(maxValue);
        return isAbove ? { maxValue: { maxValue } } : null;
      },
      numberOnlyValidator,
    ];
  }

  private _forceNumber(value: unknown): void {
    const text = String(value ?? '');
    const cleaned = this.cleanText(text);
    if (cleaned === text) return;
    const number = Number(cleaned);
    // More digits than a number can keep stay a text.
    this.Control.setValue(Number.isSafeInteger(number) ? number : cleaned);
  }
}

/** Not a number for a missing value, so that no bound is crossed. */
function numberIn(value: unknown): number {
  const text = String(value ?? '')
    .replace(/\s/g, '')
    .replace(/^\+/, '');
  // Whatever reads as a number anywhere counts against the bounds, "1e9" too.
  const hasExponent = /^-?[\d.,]+e[+-]?\d/i.test(text);
  return (hasExponent ? null : readAmount(text)) ?? parseFloat(text.replace(',', '.'));
}
