/*
 * Gives the sums of an application's program step their starting values and keeps their bounds in
 * line as the client changes them. The constructor first subscribes to changes, except for a card,
 * and then sets the defaults. From then on a changed price, debt or down payment leads to new
 * limits for what the client brings and for the extra cash, and a value beyond them moves to the
 * nearest one. The sums live in the step's controls, looked up by name, and a field that the form
 * lacks is passed over.
 */
import { merge } from 'rxjs';
import { addAmounts } from '@bank/core/money/kopecks';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { SliderControlModelOptions } from '@bank/forms/model/credit-create-slider-control-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { CreditPrefill } from '@bank/loans/model/credit-anketa';
import { CreditDirection } from '@bank/loans/model/credit-program-model';
import { CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';
import { CreditCreateProgramStepModel } from './credit-create-program-step-model';
import { isNumberValidatorCustom, numberFact } from './step-numbers';

const SLIDER_STEP = 10_000;
/** Of what is owed elsewhere, this share at most is lent again. */
const REFINANCED_SHARE = 0.9;

/** What the sums of an application start with, and how each bounds the others. */
export class ProgramStepBounds {
  private readonly _program;

  constructor(
    private readonly _step: CreditCreateProgramStepModel,
    private readonly _client: CreditPrefill,
  ) {
    this._program = _step.creditProgram;
    // Subscribed before the defaults are set, so a change that a starting value announces already
    // finds its handler.
    if (this._program.directionId !== CreditDirection.Card) this._followChanges();
    this._setDefaults();
  }

  /** The share of another field that the client must bring, as the bank says for this programme. */
  makeMultiplier(name: Name): number {
    // The client's category wins over the general share: with 0.2 in general and 0.1 for SALARY, a
    // SALARY client gets 0.1. A category's share of 0 falls back to the general one, and without
    // conditions the result is 0.
    const limits = this._limitsOf(name);
    const category = this._client.get('CLIENTCATEGORY');
    // Without the check of type, an entry with no type would match a client with no category.
    const own = limits?.value?.find(({ type }) => type && type === category);
    return own?.MINVALUE || limits?.MINVALUE || 0;
  }

  private _limitsOf(name: Name) {
    const { conditions } = this._step.fieldGroup.find((field) => field.name === name) ?? {};
    return conditions?.find(({ programid }) => String(programid ?? '') === this._program.programId);
  }

  /** In this order: some fields take their value before they have bounds. */
  private _setDefaults(): void {
    const { minSumValue: minSum, maxSumValue: maxSum, currCode: currency } = this._program;
    const { minTermValue: minTerm, maxTermValue: maxTerm, predifienedParams } = this._program;
    const start = this._program.record.calcParam;
    const money: SliderControlModelOptions = { sliderStep: SLIDER_STEP, currency };
    // Gives undefined for a number out of bounds, 0, NaN or none, so that ?? moves on to the
    // programme's own start: 50,000 against a minimum of 100,000 is ignored, not raised.
    const within = (value: number | null | undefined, least: number, most: number) =>
      value && value >= least && value <= most ? value : undefined;

    const cash = this._amount(Name.ADDSUM);
    if (cash) {
      cash.Visible = false;
      if (start.CALC_ADDSUM) set(cash, start.CALC_ADDSUM);
      // No maximum yet: _limitCash derives it from the other sums.
      cash.replaceOptions({ ...money, minValue: 0 });
    }
    for (const name of [Name.DEPOSIT, Name.PAID]) {
      const own = this._amount(name);
      if (!own) continue;
      set(own, Math.max(start.CALC_DEPOSIT ?? 0, 0));
      own.replaceOptions({ ...money, minValue: 0, maxValue: maxSum });
    }

    const debts = this._amount(Name.REFSUM);
    const { MINVALUE = 0, MAXVALUE = 0 } = this._limitsOf(Name.REFSUM) ?? {};
    debts?.replaceOptions({ ...money, minValue: MINVALUE, maxValue: MAXVALUE });
    set(debts, Math.max(start.CALC_CREDITSUM ?? 0, minSum));

    const sum = this._amount(Name.CREDITSUM);
    // A single possible sum makes the control read-only, unless that sum is 0.
    sum?.replaceOptions({
      ...money,
      minValue: minSum,
      maxValue: maxSum,
      ...(minSum && minSum === maxSum && { readonly: true }),
    });
    const wantedSum = within(predifienedParams?.CALC_CREDITSUM, minSum, maxSum);
    set(sum, wantedSum ?? Math.max(start.CALC_CREDITSUM ?? 0, minSum));

    const cost = this._step.Controls.find(({ Name: name }) => name.includes('COST'));
    if (cost instanceof AmountControlModel) {
      const lent = 1 - this.makeMultiplier(Name.DEPOSIT);
      set(cost, Math.max(start.CALC_COST ?? 0, minSum));
      // The programme limits what is lent, not the price. With a down payment of 0.2, 0.8 is lent,
      // so 100,000 to 3,000,000 becomes a price of 125,000 to 3,750,000, and clamp lifts a start
      // of 100,000 to 125,000.
      const [minValue, maxValue] = [minSum, maxSum].map((bound) => Math.round(bound / lent));
      cost.replaceOptions({ ...money, minValue, maxValue });
      clamp(cost);
    }

    const term = this._amount(Name.CREDITPERIOD);
    if (term) {
      const wanted = within(predifienedParams?.CALC_TERM, minTerm, maxTerm);
      set(term, wanted ?? Math.max(start.CALC_TERM ?? 0, minTerm));
      term.replaceOptions({
        currency: 'month',
        minValue: minTerm,
        maxValue: maxTerm,
      });
      clamp(term);
    }

    // Nobody computes the figures of a credit card.
    if (this._program.directionId !== CreditDirection.Card) {
      for (const name of [Name.PAYMENT, Name.SUM]) {
        this._step
          .getControl(name)
          ?.replaceOptions({ customValidators: [isNumberValidatorCustom(0)] });
      }
    }
    if (numberFact(this._client, 'SALARYBANK') > 0) {
      const income = this._step.getControl(Name.INCOME);
      income?.setValue(true);
      income?.setReadonly(true);
    }
    this._step
      .getControl<ToggleControlModel>(Name.CASHCHECK)
      ?.replaceOptions({ labelNotClickable: true });
  }

  private _followChanges(): void {
    const { CREDITSUM, CARCOST, OBJECTCOST, DEPOSIT, REFSUM, PAID, ADDSUM, CASHCHECK } = Name;
    const changes = (...names: Name[]) =>
      merge(...names.map((name) => this._step.valueChanges(name)));
    // Before the bounds that depend on it.
    this._step.valueChanges<boolean | null>(CASHCHECK).subscribe((isOn) => this._offerCash(!!isOn));
    // A refinancing has rules of its own; the down payment rules below are not attached to it.
    if (this._step.getControl(REFSUM)) {
      changes(REFSUM, PAID).subscribe(() => this._boundRefinancing());
      return;
    }
    // Before _boundCash, which reads the down payment that this may have moved.
    changes(CARCOST, OBJECTCOST, ADDSUM, CASHCHECK).subscribe(() => this._boundDeposit());
    changes(CREDITSUM, CARCOST, OBJECTCOST, DEPOSIT).subscribe(() => this._boundCash());
  }

  private _offerCash(isOn: boolean): void {
    const cash = this._amount(Name.ADDSUM);
    if (!cash) return;
    cash.Visible = isOn;
    // Each switch puts back the programme's amount, or 0, so what the client entered before is
    // lost.
    cash.resetValue();
    cash.setValue(this._program.record.calcParam.CALC_ADDSUM ?? 0, isOn, isOn);
  }

  private _boundDeposit(): void {
    const cost = this._step.getObjectCost();
    const deposit = this._amount(Name.DEPOSIT);
    if (!deposit || cost === undefined) return;
    // The hidden field can still hold the programme's amount, so cash counts only while the switch
    // is on.
    const cash = this._step.getControl(Name.CASHCHECK)?.CurrentValue ? this._value(Name.ADDSUM) : 0;
    const price = addAmounts(cost, cash);
    // The client brings at least the share of the price and leaves at least the minimum to lend:
    // 1,000,000 at 0.2 with a minimum of 100,000 gives 200,000 to 900,000.
    this._bound(
      deposit,
      price * this.makeMultiplier(Name.DEPOSIT),
      price - this._program.minSumValue,
    );
  }

  /** What is lent in all stays within the programme. */
  private _boundCash(): void {
    const base = this._step.getControl(Name.CREDITSUM)
      ? this._value(Name.CREDITSUM)
      : (this._step.getObjectCost() ?? 0);
    // The cash itself is not part of base: 3,000,000 less (3,600,000 less 800,000) leaves 200,000
    // for it.
    this._limitCash(this._program.maxSumValue - (base - this._value(Name.DEPOSIT)));
  }

  private _boundRefinancing(): void {
    const { minSumValue, maxSumValue } = this._program;
    const debts = this._step.getRefSum();
    if (debts === undefined) return;
    const share = this.makeMultiplier(Name.PAID);
    const paid = this._amount(Name.PAID);
    // Where there is a share, the client also covers what exceeds the largest loan: 4,000,000 owed
    // at 0.1 with a maximum of 3,000,000 wants 1,000,000, not 400,000.
    const least = share ? Math.max(debts * share, debts - maxSumValue) : 0;
    if (paid) this._bound(paid, least, debts - minSumValue);
    // Read after _bound, which may have moved PAID. With 1,000,000 owed and 200,000 paid, 800,000
    // is lent, and 900,000 less that leaves 100,000 for cash.
    const lent = debts - this._value(Name.PAID);
    this._limitCash(Math.min(maxSumValue, Math.round(debts * REFINANCED_SHARE)) - lent);
  }

  private _bound(slider: AmountControlModel, least: number, most: number): void {
    const minValue = Math.round(least);
    // When most falls below least, both bounds become least, so they never cross.
    slider.replaceOptions({ minValue, maxValue: Math.round(Math.max(most, minValue)) });
    clamp(slider);
  }

  private _limitCash(most: number): void {
    const cash = this._amount(Name.ADDSUM);
    cash?.replaceOptions({ maxValue: Math.max(0, most) });
    if (cash) clamp(cash);
  }

  private _amount(name: Name): AmountControlModel | undefined {
    const control = this._step.getControl(name);
    // A control of another class counts as absent.
    return control instanceof AmountControlModel ? control : undefined;
  }

  private _value(name: Name): number {
    return this._step.getNumberFormValue(name) || 0;
  }
}

function set(control: AmountControlModel | undefined, value: number): void {
  control?.setValue(value, true, false);
}

/** Only a value beyond the bounds is changed. */
function clamp(control: AmountControlModel): void {
  const { CurrentValue: value, minValue = 0, maxValue = Infinity } = control;
  // Absent bounds act as 0 and Infinity; if the two crossed, the maximum would win.
  const possible = Math.min(Math.max(value, minValue), maxValue);
  if (possible !== value) control.setValue(possible);
}
