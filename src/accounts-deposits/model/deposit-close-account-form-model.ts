import { ProductStatus } from '@bank/core/products/product-enums';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { DepositPayoutAccountModel } from './deposit-payout-account-model';

/** Where the money of a deposit goes; the client's main account is chosen at first. */
export class DepositCloseAccountFormModel extends FormModel {
  /** `_chosen`: the account that the client has settled on before. */
  constructor(
    readonly SrcAccount: DepositPayoutAccountModel[],
    private readonly _chosen?: DepositPayoutAccountModel,
  ) {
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
    const { SrcAccount: accounts, _chosen: chosen } = this;
    // One that has gone leaves the choice to the client: no other account may pass for it.
    const first = chosen
      ? accounts.find(({ Id }) => Id === chosen.Id)
      : this.findPrimaryAccount(accounts);
    return [
      new SelectProductControlModel('AccId', first, accounts, {
        label: 'Счет зачисления',
        required: true,
      }),
    ];
  }
}
