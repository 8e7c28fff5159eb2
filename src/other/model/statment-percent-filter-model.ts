/*
 * Offers the contracts it is given and, for the chosen one, the years that its certificate can
 * cover. The list of years is empty until a contract is chosen and is rebuilt at each change of
 * contract. A year already chosen survives the change only if the new contract has it too.
 */
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StatmentContractModel } from './statment-contract-model';
import { requiredField } from './statment-product';

/** A mortgage, and a year in which interest was paid on it. */
export class StatmentPercentFilterModel extends FormModel {
  readonly contract: SelectControlModel<StatmentContractModel>;
  readonly year = new SelectControlModel<number>('Year', null, [], {
    ...requiredField,
    label: 'Год',
    placeholder: 'Выберите год',
  });

  constructor(contracts: readonly StatmentContractModel[]) {
    super();
    this.contract = new SelectControlModel<StatmentContractModel>(
      'Contract',
      null,
      contracts.map((contract) => new SelectItemModel(contract, contractTitle(contract))),
      { ...requiredField, label: 'Договор', placeholder: 'Выберите договор' },
    );
    // The contract select depends on the argument and is built here, so it must exist before the
    // form is initialized with it.
    this.initialize();
    this.contract.ValueChanges.subscribe((contract) => this._offerYears(contract));
  }

  protected override getControls(): ControlModel[] {
    return [this.contract, this.year];
  }

  private _offerYears(contract: StatmentContractModel | null): void {
    const years = contract ? yearsOf(contract) : [];
    // Read before the items are replaced, so that the earlier choice can be looked up among the
    // new years.
    const chosen = this.year.CurrentValue;
    this.year.setItems(years.map((year) => new SelectItemModel(year, String(year))));
    if (chosen !== null && years.includes(chosen)) this.year.setValue(chosen, true, false);
    else this.year.resetValue();
  }
}

/** The bank's number may go on behind its first digits. */
function contractTitle({ NO, CREATE_DATE }: StatmentContractModel): string {
  const number = /\d+/.exec(NO)?.[0] ?? NO;
  return CREATE_DATE ? `${number} от ${formatDateDots(CREATE_DATE)}` : number;
}

/** Whole years only: an open contract's present one is still to end. */
function yearsOf({ CREATE_DATE, CLOSE_DATE }: StatmentContractModel): number[] {
  if (!CREATE_DATE) return [];
  const first = CREATE_DATE.getFullYear();
  // A closed contract counts its closing year too: from 15.06.2019 to 10.02.2022 gives 2019 to
  // 2022. For one opened this year and still open, the last year lies before the first and the
  // list is empty.
  const last = CLOSE_DATE?.getFullYear() ?? new Date().getFullYear() - 1;
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);
}
