import { addAmounts } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { Fields } from '@bank/core/requests/bank-calls';
import { ControlModel } from '@bank/forms/model/control-model';
import { CreditCreateOptionCheckboxModel } from '@bank/forms/model/credit-create-option-checkbox-model';
import { CreditAnketaField } from '@bank/loans/model/credit-anketa';
import {
  CreditMonthlyPaymentInfo,
  CreditRateOption,
  CreditWish,
} from '@bank/loans/model/credit-rate-models';
import { CreditAnketaBlock, CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';
import { byOrder, CreditCreateStepModel } from './credit-create-step-model';
import { CreditProgramViewModel } from './credit-program-view-model';
import { readNumber } from './step-numbers';

/** From this place on, the group lists the computed figures. */
const FIGURES = 100;

/** What the client wants to borrow, and what the bank makes of it. */
export class CreditCreateProgramStepModel extends CreditCreateStepModel {
  /** The computed figures, shown apart. */
  readonly preconditionControls: readonly ControlModel[];
  readonly additionalRateControls: readonly CreditCreateOptionCheckboxModel[];
  /** The last answer to the client's wishes; none before the first. */
  @tracked accessor chooseRate: CreditMonthlyPaymentInfo | null = null;
  @tracked accessor selectedRateItem: CreditRateOption | null = null;
  @tracked accessor sum: number | undefined;
  @tracked accessor rate: number | undefined;
  @tracked accessor term: number | undefined;
  @tracked accessor monthlyPayment: number | undefined;
  @tracked accessor decrementButtonDisable = false;
  @tracked accessor incrementButtonDisable = false;

  constructor(
    fields: readonly CreditAnketaField[],
    groupId: number,
    readonly creditProgram: CreditProgramViewModel,
    /** The client must choose one of the rates that the bank offers. */
    readonly adjustableRate: boolean,
  ) {
    const isFigure = ({ order = 0 }: CreditAnketaField): boolean => order >= FIGURES;
    super(
      fields.filter((field) => !isFigure(field)),
      groupId,
      CreditAnketaBlock.creditProgram,
    );
    this.preconditionControls = this.mapFormControls(byOrder(fields.filter(isFigure)));
    this.additionalRateControls = creditProgram.record.calcRateInfo.map(
      (option) => new CreditCreateOptionCheckboxModel(option),
    );
    this.initialize();
  }

  override get isValid(): boolean {
    return this.Valid && !(this.adjustableRate && !this.selectedRateItem);
  }

  override toDto(): Fields {
    const data = super.toDto();
    for (const { Name: name, CurrentValue } of this.additionalRateControls)
      data[name] = CurrentValue;
    for (const { Name: name, CurrentValue } of this.preconditionControls) {
      if (CurrentValue) data[name] = CurrentValue as unknown;
    }
    for (const { id, rate } of this.chosenServices) data[String(id)] = rate;
    return data;
  }

  /** What the last step shows. */
  toInfoStepDto(): Fields {
    const option = this.adjustableRate ? this.selectedRateItem : null;
    return {
      ...this.toDto(),
      ...(option && {
        [Name.TERM]: this.getCreditPeriod(),
        [Name.RATE]: option.commonRate,
        [Name.PAYMENT]: option.monthlyPayment,
        [Name.SUM]: option.sum,
        [Name.CLIENT_SUM]: this.calcSum(),
      }),
    };
  }

  /** The services that the chosen option includes. */
  get chosenServices() {
    const services = (this.adjustableRate && this.selectedRateItem?.service) || [];
    return services.filter(({ status }) => status === true);
  }

  /** What the bank computes with. */
  get wish(): CreditWish {
    return {
      program: this.creditProgram.programId,
      duration: this.getCreditPeriod(),
      sum: this.calcSum(),
      refinancingSum: this.getRefSum(),
      initialSum: this.getInitsum(),
      objectCost: this.getObjectCost(),
    };
  }

  /** For the bank's computation: 1 for each option that the client takes, else 0. */
  getAdditionalsInfo(): Fields {
    return Object.fromEntries(
      this.additionalRateControls.map(({ Name: name, CurrentValue }) => [
        name,
        CurrentValue ? 1 : 0,
      ]),
    );
  }

  /** Takes the bank's computation over. The only rate is chosen at once; of several the client must choose. */
  takeAnswer(answer: CreditMonthlyPaymentInfo): void {
    this.chooseRate = answer;
    const options = answer.payList ?? [];
    this.setSelectedRateItem(options.length === 1 ? options[0] : null);
  }

  /** The figures are those of the chosen rate, and of the first one while none is chosen. */
  setSelectedRateItem(option: CreditRateOption | null): void {
    this.selectedRateItem = option;
    this.setPreconditions(option ?? this.chooseRate?.payList?.at(0));
    this.recalcTax();
  }

  /** A lower payment takes longer. */
  onDecrement(): void {
    if (!this.decrementButtonDisable && !this.loading) this._moveTerm(1);
  }

  onIncrement(): void {
    if (!this.incrementButtonDisable && !this.loading) this._moveTerm(-1);
  }

  setPreconditions({ sum, commonRate, monthlyPayment }: CreditRateOption = {}): void {
    this.sum = this._show(Name.SUM, sum, this.sum);
    this.rate = this._show(Name.RATE, commonRate, this.rate);
    this.term = this._show(Name.TERM, this.getCreditPeriod(), this.term);
    this.monthlyPayment = this._show(Name.PAYMENT, monthlyPayment, this.monthlyPayment);
    this.decrementButtonDisable = this.term === this.creditProgram.maxTermValue;
    this.incrementButtonDisable = this.term === this.creditProgram.minTermValue;
  }

  recalcTax(): void {
    const { term = 0, sum = 0, rate = 0 } = this;
    this.getControl(Name.TAX)?.setValue(this.calcTax(term, sum, rate), true, false);
  }

  /** 13 per cent of the sum and of the simple interest over the term. */
  calcTax(term: number, sum: number, rate: number): number {
    return Math.round(((sum * (rate / 12 / 100) * term) / 100) * 13 + (sum / 100) * 13);
  }

  /** What the client asks for. */
  calcSum(): number {
    const asked = this._has(Name.CREDITSUM)
      ? this._value(Name.CREDITSUM)
      : this._has(Name.REFSUM)
        ? addAmounts(this._value(Name.REFSUM), -this._value(Name.PAID))
        : addAmounts(this.getObjectCost() ?? 0, -this._value(Name.DEPOSIT));
    const cash = this.getControl(Name.CASHCHECK);
    const takesCash = !cash || !!cash.CurrentValue;
    return takesCash ? addAmounts(asked, this._value(Name.ADDSUM)) : asked;
  }

  getInitsum(): number | undefined {
    return this.getNumberFormValue(this._has(Name.DEPOSIT) ? Name.DEPOSIT : Name.PAID);
  }

  getCreditPeriod(): number | undefined {
    return this.getNumberFormValue(Name.CREDITPERIOD);
  }

  getRefSum(): number | undefined {
    return this.getNumberFormValue(Name.REFSUM);
  }

  getObjectCost(): number | undefined {
    return this.getNumberFormValue(this._has(Name.CARCOST) ? Name.CARCOST : Name.OBJECTCOST);
  }

  getNumberFormValue(field: ControlModel | string): number | undefined {
    const control = typeof field === 'string' ? this.getControl(field) : field;
    return readNumber(control?.Control.value);
  }

  protected override getControls(): ControlModel[] {
    return [...this.genericControls, ...this.additionalRateControls, ...this.preconditionControls];
  }

  private _has(name: Name): boolean {
    return !!this.getControl(name);
  }

  private _value(name: Name): number {
    return this.getNumberFormValue(name) || 0;
  }

  private _moveTerm(months: number): void {
    this.getControl(Name.CREDITPERIOD)?.setValue((this.getCreditPeriod() ?? 0) + months);
  }

  private _show(
    name: Name,
    value: number | undefined,
    former: number | undefined,
  ): number | undefined {
    if (value !== former) this.getControl(name)?.setValue(value, true, false);
    return value;
  }
}
