import { PaymentOrderSelfFormModel } from './payment-order-self-form-model';
import { PaymentOrderTaxFormModel } from './payment-order-tax-form-model';

/** The forms behind a template, which behave as those of a payment. */
export class PaymentOrderSelfMobileFormModel extends PaymentOrderSelfFormModel {}
export class PaymentOrderTaxMobileFormModel extends PaymentOrderTaxFormModel {}
