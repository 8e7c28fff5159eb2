/*
 * Holds the form with which a client narrows down the deposits on offer: an amount, a range of
 * terms and two yes-or-no wishes. The constructor turns the given options into select items before
 * the controls are initialized, and `getControls` builds the controls from those same options and
 * items. `updateModel` goes the other way and writes the controls' values into a plain filter. The
 * control names double as the keys of that filter, so the two have to be spelled alike.
 */
import { termTextFromDays } from '@bank/core/dates/terms';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';

export interface DepositFilterOptions {
  /** The smallest amount in the first currency. */
  minAmount?: number;
  /** In days, the longest first. */
  terms: number[];
  currencies: number[];
}

export interface DepositFilter {
  Amount?: number;
  Currency?: number;
  TermFrom?: number;
  TermTo?: number;
  Replenish?: boolean;
  Partialconsumption?: boolean;
}

/** What the client wants of a deposit. No screen shows the currency: it stays that of the first product. */
export class DepositProductFilterFormModel extends FormModel<DepositFilter> {
  readonly currenciesItems: SelectItemModel<number>[];
  readonly termsItems: SelectItemModel<number>[];

  constructor(private readonly _options: DepositFilterOptions) {
    super(() => ({}));
    this.currenciesItems = _options.currencies.map(
      (code) => new SelectItemModel(code, CoreConstants.NameByCode[code] ?? ''),
    );
    this.termsItems = _options.terms.map(
      (days) => new SelectItemModel(days, termTextFromDays(days)),
    );
    // The terms come longest first, so this marks the longest one; without any terms there is no
    // item to mark.
    if (this.termsItems.length) this.termsItems[0].Selected = true;
    // `getControls` reads `_options` and both item lists, and these are set only after `super`
    // returns, so initialization has to come last.
    this.initialize();
  }

  override updateModel(filter: DepositFilter): void {
    // A control named `TermTo` fills `filter.TermTo`. A control without a value overwrites the key
    // as well, so nothing from an earlier state of the filter survives under these names.
    Object.assign(
      filter,
      Object.fromEntries(this.Controls.map((control) => [control.Name, control.getValue()])),
    );
  }

  protected override getControls(): ControlModel[] {
    const { minAmount, terms, currencies } = this._options;
    // Both ends of the term range are given the same first term: with terms of 367, 181 and 91
    // days they are both 367, which at first lets through deposits of exactly 367 days.
    return [
      new AmountControlModel('Amount', 500_000, {
        label: 'Сумма вклада',
        placeholder: '',
        showFastButton: false,
        autoFractionZero: false,
        minValue: minAmount,
        currency: String(currencies.at(0) ?? 810),
        inputMode: 'decimal',
      }),
      new SelectControlModel('Currency', currencies.at(0), this.currenciesItems),
      new SelectControlModel('TermFrom', terms.at(0), this.termsItems),
      new SelectControlModel('TermTo', terms.at(0), this.termsItems),
      new CheckboxControlModel('Replenish', false, { label: 'С пополнением' }),
      new CheckboxControlModel('Partialconsumption', false, { label: 'Со снятием' }),
    ];
  }
}
