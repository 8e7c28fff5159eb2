/*
 * Builds the form for paying a merchant's code and writes the client's choices back into the
 * payment data. The source account and the amount are filled in from that data where possible.
 * Only the account and the amount go back to the model; the consent just has to be ticked for the
 * form to be valid.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { parseAmount } from '@bank/core/money/kopecks';
import { ProductStatus } from '@bank/core/products/product-enums';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { QrC2bPaymentInfoModel, ROUBLES } from './qr-c2b-payment-info-model';

/** Paying a merchant's code of the Faster Payments System. */
export class QrC2bPayFormModel extends FormModel<QrC2bPaymentInfoModel> {
  /**
   * `srcId` names the account that the client has set out to pay from. When it can't pay here, such
   * as a dollar account, the source stays open: no other one may pass for it.
   */
  constructor(
    readonly data: QrC2bPaymentInfoModel,
    private readonly _srcId?: string,
  ) {
    // The callback uses the parameter because this.data is not set until super() has returned.
    // getControls() reads this.data and this._srcId, so initialize() has to come after.
    super(() => data);
    this.initialize();
  }

  override updateModel(model: QrC2bPaymentInfoModel): void {
    // An empty choice, null, is stored as undefined.
    model.Account = this.getFormValue<AccountModel | null>('AccountList') ?? undefined;
    model.Amount = this.getFormValue<number>('Amount');
  }

  protected override getControls(): ControlModel[] {
    const accounts = this.data.AccountList;
    const source = this._srcId
      ? accounts.find(({ Id }) => Id === this._srcId)
      : newestPrimary(accounts);
    // A code with an amount, such as 99.9, locks the field; at 0 the client types the sum and gets
    // the fast button.
    const amount = parseAmount(this.data.Amount);
    return [
      new SelectProductControlModel('AccountList', source, accounts, {
        required: true,
        label: 'Источник списания',
        placeholder: 'Выберите источник средств',
        hint: accounts.length ? undefined : 'Нет счетов для списания',
      }),
      new AmountControlModel('Amount', amount, {
        required: true,
        minValue: 0.01,
        maxValue: 600_000,
        label: 'Сумма',
        showFastButton: amount === 0,
        readonly: amount > 0,
        currency: ROUBLES,
      }),
      new CheckboxControlModel('Accept', true, {
        required: true,
        label: 'Включить переводы через СБП и принять',
        showLabel: false,
        isCaptionLink: true,
        captionLinkText: 'условия использования сервиса',
        captionLink: `${EndpointConfig.BasePathWithoutJson}resources/Documents/sbp_oferta.pdf`,
      }),
    ];
  }
}

/**
 * The filter makes a new array, so sorting leaves the list on offer in its order. Of primary
 * accounts opened in 2020 and 2023 the later one wins; with none the result is undefined.
 */
function newestPrimary(accounts: readonly AccountModel[]): AccountModel | undefined {
  const opened = (account: AccountModel): number => Number(account.Requisites.CreateDate);
  return accounts
    .filter(({ Status }) => Status === ProductStatus.openPrimary)
    .sort((first, second) => opened(second) - opened(first))
    .at(0);
}
