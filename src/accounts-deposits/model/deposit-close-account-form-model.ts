import { ProductStatus } from '@bank/core/products/product-enums';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { DepositPayoutAccountModel } from './deposit-payout-account-model';

/** Where the money of a deposit goes; the client's main account is chosen at first. */
export class DepositCloseAccountFormModel extends FormModel {
  constructor(readonly SrcAccount: DepositPayoutAccountModel[]) {
    super();
    this.initialize();
  }

  get account(): DepositPayoutAccountModel | undefined {
    return this.getFormValue<DepositPayoutAccountModel | null>('AccId') ?? undefined;
  }

  findPrimaryAccount(
    accounts: readonly DepositPayoutAccountModel[],
  ): DepositPayoutAccountModel | undefined {
    return accounts.find(({ Status }) => Status === ProductStatus.openPrimary);
  }

  protected override getControls(): ControlModel[] {
    const primary = this.findPrimaryAccount(this.SrcAccount);
    return [
      new SelectProductControlModel('AccId', primary, this.SrcAccount, {
        label: 'Счет зачисления',
        required: true,
      }),
    ];
  }
}
