import { PaymentOrderFields } from '@bank/history/model/history-records';
import {
  PaymentOrderRequestModel,
  PaymentOrderRequisites,
} from '@bank/payments/engine/model/payment-order-request-model';

/** An order of the history, or a template: both hold the requisites as they were sent. */
export type PastOrder = PaymentOrderRequisites & {
  Amount?: number | string;
  Comment?: string | null;
  Currency?: string;
  SourceAccount?: string;
};

/** The order to fill a form with. */
export function requestOf(record: PastOrder): PaymentOrderRequestModel {
  const { Amount, Comment, SourceAccount, IS_BUDGET_PAYMENT } = record;
  return Object.assign(
    new PaymentOrderRequestModel(),
    { Amount: Amount?.toString(), Comment, SourceAccount, IS_BUDGET_PAYMENT },
    { Currency: asSent(record.Currency) },
    Object.fromEntries(PaymentOrderFields.map((name) => [name, asSent(record[name])])),
  );
}

/**
 * The bank may keep as a number what it was sent as a text, such as a document's number. An account
 * or a budget code has lost its last digits then, and the client enters it anew.
 */
function asSent(value: unknown): unknown {
  if (typeof value !== 'number') return value;
  return value <= Number.MAX_SAFE_INTEGER ? String(value) : undefined;
}
