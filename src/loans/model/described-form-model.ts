import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { BankAmount } from '@bank/core/money/bank-amount';
import { ProductGroup } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { tracked } from '@bank/core/reactive/tracked';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { CreditAnketaField, CreditPrefill } from './credit-anketa';

interface PrefillAccount {
  ACCOUNTNO?: string;
  AMOUNT?: BankAmount;
  STATUS?: string;
  TYPE?: string;
}

/** What early repayment and restructuring share: a form that the bank describes, prefills and ties together. */
export abstract class DescribedFormModel extends FormModel {
  @tracked accessor controls: ControlModel[] = [];
  /** Whether a field is there at all. One that waits for a "PREFILL" condition is not. */
  @tracked accessor conditionOfPresenceMap: ReadonlyMap<string, boolean> = new Map();
  prefillList?: CreditPrefill;

  /** The targets of the conditions that the form follows. */
  protected abstract readonly targets: readonly string[];
  /** Whether a `SUM` above the chosen account's balance is invalid, or only marked. */
  protected abstract readonly isSumBound: boolean;

  /** Only the controls that the client sees count: a hidden one can't be put right. */
  override get Valid(): boolean {
    return (
      this.Initialized &&
      this.shownControls.every(({ errors, Control }) => !errors && !Control.pending)
    );
  }

  get shownControls(): ControlModel[] {
    return this.controls.filter((control) => this.isShown(control));
  }

  isShown({ Name, Visible }: ControlModel): boolean {
    return Visible && this.conditionOfPresenceMap.get(Name) !== false;
  }

  override getControls(): ControlModel[] {
    return this.controls;
  }

  /** A description names no currency: its amounts are in the loan's. */
  setCurrency(code: string): void {
    for (const control of this.controls) {
      if (control instanceof AmountControlModel) control.Currency ||= code;
    }
  }

  protected abstract controlOf(field: CreditAnketaField): ControlModel | undefined;

  /** The controls of these fields, in the bank's order. */
  protected mapFormControls(fields: readonly CreditAnketaField[]): ControlModel[] {
    for (const field of fields) {
      this._setPresent(field.name, !rowsOf(field.conditions).some((c) => c.target === 'PREFILL'));
    }
    return [...fields]
      .sort((one, other) => (one.order ?? 0) - (other.order ?? 0))
      .flatMap((field) => this.controlOf(field) ?? []);
  }

  protected prefillForm(): void {
    for (const [name, value] of this.prefillList ?? []) {
      const control = this.ControlsMap.get(name);
      if (!control || (value ?? '') === '') continue;
      if (control instanceof SelectProductControlModel) {
        this._offerAccounts(control, rowsOf(value as Rows<PrefillAccount>).map(toAccount));
      } else {
        control.setValue(value);
      }
    }
  }

  /** From now on, every change of the form applies the conditions of these fields. */
  protected formChangeHandler(fields: readonly CreditAnketaField[]): void {
    this.Form.valueChanges.subscribe(() => {
      for (const source of this.controls) {
        // A cleared choice leaves everything as it is.
        if (!source.CurrentValue) continue;
        for (const field of fields) this.replaceOptionsFromConditions(field, source);
      }
    });
  }

  protected replaceOptionsFromConditions(field: CreditAnketaField, source: ControlModel): void {
    const control = this.ControlsMap.get(field.name);
    const own = rowsOf(field.conditions).filter((condition) => condition.field === source.Name);
    for (const target of this.targets) {
      const conditions = own.filter((condition) => condition.target === target);
      if (!conditions.length) continue;
      const isMet = conditions.some(({ compare }) => compare === source.CurrentValue);
      if (target === 'EDIT') control?.replaceOptions({ readonly: !isMet });
      if (target === 'MANDATORY') control?.replaceOptions({ required: isMet });
      if (target === 'VISIBLE') control?.replaceOptions({ visible: isMet });
      if (target === 'PREFILL') this._setPresent(field.name, isMet);
    }
  }

  /** A control's value as the bank takes it; an empty one is null or an empty text. */
  protected sentValue(name: string): unknown {
    const control = this.ControlsMap.get(name);
    if (control instanceof SelectProductControlModel) return control.CurrentValue?.Number ?? null;
    if (control instanceof AmountControlModel) return control.IsEmpty ? null : control.CurrentValue;
    if (control instanceof DateControlModel) {
      return control.CurrentValue ? toIsoDateLocal(control.CurrentValue) : '';
    }
    return control?.CurrentValue ?? null;
  }

  protected isFilled(name: string): boolean {
    return (this.sentValue(name) ?? '') !== '';
  }

  /** Takes over what the accounts hold now; what the client has chosen and typed stays. */
  protected renewBalances(select: SelectProductControlModel<ProductModel>, value: unknown): void {
    const renewed = rowsOf(value as Rows<PrefillAccount>).map(toAccount);
    for (const account of select.ListItems) {
      account.Balance = renewed.find(({ Id }) => Id === account.Id)?.Balance ?? account.Balance;
    }
    if (select.CurrentValue) this._boundSum(select.CurrentValue);
  }

  private _offerAccounts(
    select: SelectProductControlModel<ProductModel>,
    accounts: ProductModel[],
  ): void {
    select.refreshListItems(accounts);
    select.ValueChanges.subscribe((account) => this._boundSum(account));
    const primary = accounts.find(({ Status }) => Status === 'open:primary');
    if (primary) select.setValue(primary);
  }

  private _boundSum(account: ProductModel | null): void {
    const sum = this.ControlsMap.get('SUM');
    if (sum instanceof AmountControlModel) sum.setProduct(account, this.isSumBound);
  }

  private _setPresent(name: string, isPresent: boolean): void {
    if (this.conditionOfPresenceMap.get(name) === isPresent) return;
    this.conditionOfPresenceMap = new Map(this.conditionOfPresenceMap).set(name, isPresent);
  }
}

function toAccount({ ACCOUNTNO, AMOUNT, STATUS, TYPE }: PrefillAccount): ProductModel {
  const account = new ProductModel({
    id: ACCOUNTNO,
    number: ACCOUNTNO,
    balance: AMOUNT?.VALUE,
    currency: AMOUNT?.CURRENCY,
    status: STATUS?.toLowerCase(),
    type: TYPE?.toLowerCase(),
    group: ProductGroup.account,
  });
  account.GroupName = 'account';
  account.Title = account.ProductTypeName ?? 'Счет';
  return account;
}
