import { PaymentOrderRequisites } from '@bank/payments/engine/model/payment-order-request-model';
import { TemplateModel, TemplateRecord } from './template-model';

interface SavedRequisites extends PaymentOrderRequisites {
  /** For housing and utilities. */
  IS_JKH_PAYMENT?: boolean;
}

export type PaymentOrderTemplateRecord = TemplateRecord & SavedRequisites;

const isRequisite = /^(FIELD_\d+(_ROLE)?|NDS_\w+|IS_\w+_PAYMENT|PAYMENT_DIRECTION|RECIPIENT_TYPE)$/;

// The model has the requisites as its own members.
// eslint-disable-next-line @typescript-eslint/no-empty-object-type, @typescript-eslint/no-unsafe-declaration-merging
export interface PaymentOrderTemplateModel extends SavedRequisites {}

/** A payment order's template with its details. */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class PaymentOrderTemplateModel extends TemplateModel {
  constructor(record: PaymentOrderTemplateRecord) {
    super(record);
    const requisites = Object.entries(record).filter(([name]) => isRequisite.test(name));
    Object.assign(this, Object.fromEntries(requisites));
    this.Type = 'payment-order';
  }

  override isDetailedModel(): boolean {
    return true;
  }
}
