/*
 * Offers the client's paying accounts for a shop's debits, with a tick for the terms. `over`
 * filters a full list of accounts before it calls the constructor, while the constructor takes its
 * list as it is. The current account is preselected only under a condition checked in
 * `getControls`; the getters then read the choice and the tick separately.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { ProductStatus } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';

/** The account that a shop may debit. */
export class FpsSubscribeFormModel extends FormModel {
  /** The number of the account that is bound now. */
  @tracked accessor defaultAcc: string | undefined;

  constructor(
    readonly SrcAccount: AccountModel[],
    defaultAcc?: string,
  ) {
    super();
    // Must stand between `super()` and `initialize()`: `getControls` reads `defaultAcc` to find
    // the account to preselect, and would find none if it were set later.
    this.defaultAcc = defaultAcc;
    this.initialize();
  }

  /** Of all the client's accounts, only those that can pay. */
  static over(accounts: readonly AccountModel[], defaultAcc?: string): FpsSubscribeFormModel {
    // The opposite direction to a binding for incoming transfers: an account that can only receive
    // is left out, even if it is the one bound now.
    const paying = accounts.filter(({ TransactonType }) => TransactonType.Outgoing);
    return new FpsSubscribeFormModel(paying, defaultAcc);
  }

  get account(): AccountModel | null {
    return this.getFormValue<AccountModel | null>('AccId') ?? null;
  }

  /** Apart from `Valid`, since the page of a binding has no terms to accept. */
  get isAgreeRules(): boolean {
    return this.getFormValue('AgreeRules') === true;
  }

  protected override getControls(): ControlModel[] {
    // The number alone is not enough: the account must also have the status `openPrimary`. A bound
    // account with another status leaves the field empty, although `defaultAcc` still holds its
    // number.
    const primary = this.SrcAccount.find(
      ({ Id, Status }) => Id === this.defaultAcc && Status === ProductStatus.openPrimary,
    );
    return [
      new SelectProductControlModel('AccId', primary, this.SrcAccount, {
        required: true,
        placeholder: 'Выберите источник средств',
        hint: this.SrcAccount.length ? undefined : 'Нет счетов для списания',
      }),
      new CheckboxControlModel('AgreeRules', false, {
        required: true,
        label: 'Принять',
        showLabel: false,
        isCaptionLink: true,
        captionLinkText: 'условия обслуживания',
        captionLink: bankAddress('resources/Documents/sbp_oferta.pdf'),
      }),
    ];
  }
}
