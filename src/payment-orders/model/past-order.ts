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

const requisites = [
  'IS_BUDGET_PAYMENT',
  'FIELD_22',
  'FIELD_14',
  'FIELD_60',
  'FIELD_104',
  'FIELD_103',
  'NDS_AMOUNT',
  'FIELD_105',
  'FIELD_17',
  'FIELD_15',
  'FIELD_13',
  'FIELD_109',
  'FIELD_24',
  'FIELD_61',
  'FIELD_16',
  'FIELD_108',
  'FIELD_108_ROLE',
  'FIELD_106',
  'FIELD_101',
  'FIELD_107',
  'FIELD_107_ROLE',
  'NDS_PERCENTAGE',
  'RECIPIENT_TYPE',
  'PAYMENT_DIRECTION',
  'FIELD_482',
] as const satisfies (keyof PaymentOrderRequisites)[];

/** The order to fill a form with. */
export function requestOf(record: PastOrder): PaymentOrderRequestModel {
  const { Amount, Comment, Currency, SourceAccount } = record;
  return Object.assign(
    new PaymentOrderRequestModel(),
    { Amount: Amount?.toString(), Comment, Currency, SourceAccount },
    Object.fromEntries(requisites.map((name) => [name, record[name]])),
  );
}
