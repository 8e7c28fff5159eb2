import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** How the bank classifies a payment by bank details. */
export enum PaymentDirection {
  Individual = 'INDIVIDUAL',
  IndividualEntrepreneur = 'INDIVIDUAL_ENTREPRENEUR',
  Legal = 'LEGAL',
  /** To an account in this bank. */
  Intrabank = 'INTRABANK_TRANSFERS',
  /** To a budget organisation. */
  Governance2 = 'GOVERNANCE2',
  TaxCustom = 'TAX_CUSTOM',
  /** The older code of a budget organisation. */
  Governance = 'GOVERNANCE',
  /** Never the bank's: what decides the direction has changed, and the bank has not been asked yet. */
  None = 'NO_DIRECTION',
}

/** A mark of a field may come as a text. */
export type Flag = boolean | 'true' | 'false';

export const isOn = (flag: Flag | null | undefined): boolean => flag === true || flag === 'true';

/** One field of the form, as the bank describes it. */
export interface PaymentOrderFieldAttribute {
  id: string;
  name?: string;
  /** The placeholder. */
  filled?: string;
  hint?: string;
  regexp?: string;
  defaultvalue?: string | null;
  visible?: Flag;
  required?: Flag;
  /** Its value decides the direction of the payment. */
  direction?: Flag;
  /** Its value goes back with the next question about the fields. */
  important?: Flag;
  recipient_details?: Flag;
  /** What the bank has against the value that was sent last. */
  error?: string | null;
  options?: Rows<FieldOption>;
  /** The kind of the control. */
  keyboard?: string;
  /** The controls that a switch shows inside itself. */
  depended_fields?: string[] | null;
}

export interface FieldOption {
  Value: string;
  Name: string;
  Description?: string;
  IsDisabled?: Flag;
  Visible?: Flag;
}

/** The value of a field, as it goes back to the bank. */
export interface FieldValue {
  id: string;
  value: unknown;
}

export interface PaymentOrderFieldsReply {
  paymentDirection?: string;
  paymentHeader?: string;
  paymentAttributesOut?: Rows<PaymentOrderFieldAttribute>;
  free?: unknown;
}

/** The bank's answer to what has been entered so far: the direction of the payment, and its fields. */
export class PaymentOrderFieldsModel {
  readonly paymentDirection: string;
  readonly paymentHeader: string;
  readonly paymentAttributesOut: PaymentOrderFieldAttribute[];
  /** A payment to a company without a fee. */
  readonly free: boolean;

  constructor(reply: PaymentOrderFieldsReply) {
    this.paymentDirection = reply.paymentDirection ?? '';
    this.paymentHeader = reply.paymentHeader ?? '';
    this.paymentAttributesOut = rowsOf(reply.paymentAttributesOut);
    this.free = reply.free === 'true';
  }
}
