import { OperationModelBase } from '@bank/operations/operation-model';

/** The bank books every payment through the vendor-payments service under this vendor account. */
export const VENDOR_ACCOUNT = '26727';

export interface VendorAttribute {
  Name: string;
  Value: string;
}

/** The bank's half of a payment to a vendor. `Amount` is what is debited: the payment and its fee. */
export class VendorPaymentModel extends OperationModelBase {
  VendorAttributes: VendorAttribute[] = [];
  MCC?: string;
  /** The vendor-payments service's identifier of the payment. */
  ANYWAY_ID?: string;
  AccountFieldName?: string;
  VendorName?: string;
  VendorAccount?: string;
  /** The template that a save replaces. */
  TemplateId?: string;
  /** Of one bill among several. */
  AmountWithoutCommis?: number;
  /** Refused. With none of the three marks, a payment that was sent has been executed. */
  Failed?: boolean;
  /** The bank's words, where it has refused one bill among several. */
  Refusal?: string;
  /** The vendor has not confirmed it yet. */
  Waiting?: boolean;
  /** The bank's answer was lost. */
  OutcomeUnknown?: boolean;
}

export interface VendorFieldValue {
  /** The position from "1"; "0" for a bill in a template. */
  FIELDID: string;
  FIELDNAME: string;
  FIELDVALUE: string;
}

/** The vendor-payments service's half of a payment. */
export interface VendorPaymentRequest {
  vendorId: string;
  sum: string;
  commis: string;
  fields: VendorFieldValue[];
  isAutoPayment: boolean;
  isMultiPayment: boolean;
  /** 0 for a payment; of an autopayment, 1 for a fixed sum and 2 for the debt. */
  PaymentType: number;
  MaxAmount?: number | null;
  PaymentPeriod?: number | null;
  PaymentDay?: number | null;
  ExpireDate?: Date | null;
  /** Of a form in steps: the payment being built, and the step to ask for. */
  PaymentId?: string;
  NextStep?: string;
}

/** Names and values as the service's list of fields. */
export function numberedFields(attributes: readonly VendorAttribute[]): VendorFieldValue[] {
  return attributes.map(({ Name, Value }, index) => ({
    FIELDID: String(index + 1),
    FIELDNAME: Name,
    FIELDVALUE: Value,
  }));
}

export function fieldValueOf<Value>(
  fields: readonly { FIELDNAME: string; FIELDVALUE: Value }[],
  name: string | undefined,
): Value | undefined {
  return fields.find(({ FIELDNAME }) => FIELDNAME === name)?.FIELDVALUE;
}
