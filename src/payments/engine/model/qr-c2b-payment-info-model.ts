/*
 * Builds the model behind the form of a payment by a merchant's code, and turns the filled form
 * into the body of the request. `prepareData` joins the receiver's names, finds the bank and keeps
 * the accounts that can pay. `Account` stays unset until the form chooses one, and `toDto` reads
 * it afterwards. The text of the code is not kept in the model, so the caller of `toDto` passes it
 * in.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { escapeMarkup } from '@bank/core/markup/escape';
import { QrCodeInfo } from './payment-replies';

export interface MemberBankRecord {
  Pid: { Id: string };
  Properties: { Title?: string };
}

export interface QrC2bPayload {
  accountno?: string;
  amount: string;
  TranId: string;
  QRPayload: string;
}

export const ROUBLES = '810';

/** Their bills are in roubles. */
export const canPayMerchants = ({ TransactonType, Currency }: AccountModel): boolean =>
  TransactonType.Outgoing && Currency === ROUBLES;

/** A payment by a merchant's code of the Faster Payments System. */
export class QrC2bPaymentInfoModel {
  AccountList: AccountModel[] = [];
  Receiver = '';
  /** Lines: the purpose, if there is one, and the receiver. */
  ReceiverHTML = '';
  PaymentPurpose?: string;
  Amount?: number | string;
  Currency?: string;
  /** The merchant's bank. */
  BankName = '';
  TranId?: string | number;
  /** Chosen in the form. */
  Account?: AccountModel;

  /**
   * The values land after the field defaults, so a key passed as undefined replaces its default
   * too.
   */
  constructor(values: Partial<QrC2bPaymentInfoModel>) {
    Object.assign(this, values);
  }

  static prepareData(
    info: QrCodeInfo,
    accounts: readonly AccountModel[],
    banks: readonly MemberBankRecord[] = [],
  ): QrC2bPaymentInfoModel {
    const Receiver = [info.legalName, info.brandName].filter(Boolean).join(' ');
    // The lines are escaped before they are joined, so that the `<br>` between them stays markup.
    return new QrC2bPaymentInfoModel({
      AccountList: accounts.filter(canPayMerchants),
      Receiver,
      ReceiverHTML: [info.paymentPurpose ?? '', Receiver]
        .filter(Boolean)
        .map(escapeMarkup)
        .join('<br>'),
      PaymentPurpose: info.paymentPurpose,
      Amount: info.amount,
      Currency: info.currency,
      BankName: banks.find(({ Pid }) => Pid.Id === info.memberId)?.Properties.Title ?? '',
      TranId: info.tranId,
    });
  }

  static toDto(data: QrC2bPaymentInfoModel, qrText: string): QrC2bPayload {
    // Without an amount the text is empty, not "undefined", while an amount of 0 is sent as "0".
    return {
      accountno: data.Account?.Id,
      amount: String(data.Amount ?? ''),
      TranId: String(data.TranId ?? ''),
      QRPayload: qrText,
    };
  }
}
