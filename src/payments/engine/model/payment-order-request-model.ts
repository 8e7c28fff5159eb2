import { parseDate } from '@bank/core/dates/read-date';
import { OperationModelBase } from '@bank/operations/operation-model';

/** The requisites of a payment by bank details, numbered as the fields of the paper form. */
export interface PaymentOrderRequisites {
  /** "physical" or "legal". */
  RECIPIENT_TYPE?: string;
  /** The recipient's bank: its name, BIK and correspondent account. */
  FIELD_13?: string;
  FIELD_14?: string;
  FIELD_15?: string;
  /** The recipient: name and account. */
  FIELD_16?: string;
  FIELD_17?: string;
  /** The unique identifier of the accrual (UIN). */
  FIELD_22?: string;
  /** The purpose. */
  FIELD_24?: string;
  /** The INN of the payer, and of the recipient. */
  FIELD_60?: string;
  FIELD_61?: string;
  /** The payer's status. */
  FIELD_101?: string;
  /** The recipient's KPP. */
  FIELD_103?: string;
  /** KBK, OKTMO and the basis of the payment. */
  FIELD_104?: string;
  FIELD_105?: string;
  FIELD_106?: string;
  /** By its role, "TAX_PERIOD" or "CUSTOMS_OFFICE_CODE". */
  FIELD_107?: string;
  FIELD_107_ROLE?: string;
  /** By its role, "PAYER_DOC_NUM", "TAX_DOC_NUM" or "CUSTOMS_DOC_NUM". */
  FIELD_108?: string;
  FIELD_108_ROLE?: string;
  /** The document's date. */
  FIELD_109?: string;
  /** "1" to the client's own account, or to a company without a fee; else "0". */
  FIELD_482?: string;
  NDS_AMOUNT?: string;
  NDS_PERCENTAGE?: string;
  PAYMENT_DIRECTION?: string;
  IS_BUDGET_PAYMENT?: boolean;
}

// The model has the requisites as its own members.
// eslint-disable-next-line @typescript-eslint/no-empty-object-type, @typescript-eslint/no-unsafe-declaration-merging
export interface PaymentOrderRequestModel extends PaymentOrderRequisites {}

/** A payment by bank details as it is sent. */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class PaymentOrderRequestModel extends OperationModelBase {
  Description?: string;
  TemplateId?: string;
  FIELD_22_ROLE?: string;
  /** Of a template: its schedule, or the wish to cancel the one that was saved. */
  ScheduleAttributes?: object;
  IsDeletePlanned?: boolean;

  /** `feeTranId` is what the request for the order's fee has returned. */
  toDto(feeTranId?: string): Record<string, unknown> {
    return {
      ...this._pick('SourceAccount', 'Amount', 'Currency', 'Comment', 'TemplateId', 'Description'),
      ...this._pick('RECIPIENT_TYPE', 'FIELD_13', 'FIELD_14', 'FIELD_15', 'FIELD_16', 'FIELD_17'),
      FIELD_22: this.FIELD_22,
      FIELD_22_ROLE: 'UIN',
      FIELD_24: this.FIELD_24,
      FIELD_60: this.FIELD_60 || '0',
      ...this._pick('FIELD_61', 'FIELD_103', 'NDS_AMOUNT', 'NDS_PERCENTAGE'),
      ...this._pick('PAYMENT_DIRECTION', 'FIELD_482'),
      ...(this.IS_BUDGET_PAYMENT && {
        ...this._pick('IS_BUDGET_PAYMENT', 'FIELD_101', 'FIELD_104', 'FIELD_105', 'FIELD_106'),
        ...this._pick('FIELD_107', 'FIELD_107_ROLE', 'FIELD_108', 'FIELD_108_ROLE', 'FIELD_109'),
      }),
      ...(feeTranId && { FeeTranId: feeTranId }),
    };
  }

  private _pick(...names: (keyof PaymentOrderRequestModel)[]): Record<string, unknown> {
    return Object.fromEntries(names.map((name) => [name, this[name]]));
  }
}

/** A self-employed client's tax receipt. */
export interface TaxReceipt {
  amount: number;
  recipientBankName?: string;
  recipientBankBik?: string;
  recipientBankAccountNumber?: string;
  recipient?: string;
  recipientAccountNumber?: string;
  documentIndex: string;
  inn?: string;
  recipientInn?: string;
  code101?: string;
  recipientKpp?: string;
  kbk?: string;
  oktmo?: string;
  code106?: string;
  code107?: string;
  createTime?: string | Date;
}

export function createTaxPaymentOrderModel(receipt: TaxReceipt): PaymentOrderRequestModel {
  return fillTaxPaymentOrderModel(new PaymentOrderRequestModel(), receipt);
}

/** Source, comment and template stay as they are. */
export function fillTaxPaymentOrderModel(
  model: PaymentOrderRequestModel,
  receipt: TaxReceipt,
): PaymentOrderRequestModel {
  return Object.assign(model, {
    RECIPIENT_TYPE: 'legal',
    Amount: String(receipt.amount),
    FIELD_13: receipt.recipientBankName,
    FIELD_14: receipt.recipientBankBik,
    FIELD_15: receipt.recipientBankAccountNumber,
    FIELD_16: receipt.recipient,
    FIELD_17: receipt.recipientAccountNumber,
    FIELD_22_ROLE: 'UIN',
    FIELD_24: `Уплата налогов, начислений, задолженностей НП НПД по квитанции №${receipt.documentIndex}`,
    FIELD_60: receipt.inn,
    FIELD_61: receipt.recipientInn,
    FIELD_101: receipt.code101,
    FIELD_103: receipt.recipientKpp,
    IS_BUDGET_PAYMENT: true,
    FIELD_104: receipt.kbk,
    FIELD_105: receipt.oktmo,
    FIELD_106: receipt.code106,
    FIELD_107: receipt.code107,
    FIELD_107_ROLE: 'TAX_PERIOD',
    FIELD_108: receipt.documentIndex,
    FIELD_109: parseDate(receipt.createTime)?.toISOString(),
  });
}
