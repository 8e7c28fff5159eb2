import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { PaymentOrderFields } from '@bank/history/model/history-records';
import {
  PaymentOrderRequestModel,
  PaymentOrderRequisites,
} from '@bank/payments/engine/model/payment-order-request-model';

/** The budget takes no longer number of a document. */
const LONGEST_NUMBER = 15;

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
  const request = Object.assign(
    new PaymentOrderRequestModel(),
    { Amount: Amount?.toString(), Comment, SourceAccount, IS_BUDGET_PAYMENT },
    { Currency: asSent(record.Currency) },
    Object.fromEntries(PaymentOrderFields.map((name) => [name, asSent(record[name])])),
  );
  // A tax receipt was paid with its moment and its index in the place of a document's day and number.
  const [number = ''] = request.FIELD_108?.split(';').reverse() ?? [];
  if (number.length > LONGEST_NUMBER) request.FIELD_108 = undefined;
  const day = parseDate(request.FIELD_109);
  if (day) request.FIELD_109 = formatDateDots(day);
  return request;
}

/**
 * The bank may keep as a number what it was sent as a text, such as a document's number. An account
 * or a budget code has lost its last digits then, and the client enters it anew.
 */
function asSent(value: unknown): unknown {
  if (typeof value !== 'number') return value;
  return value <= Number.MAX_SAFE_INTEGER ? String(value) : undefined;
}
