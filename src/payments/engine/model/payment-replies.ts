import { Rows } from '@bank/core/requests/reply-rows';
import { BillEntry } from '@bank/forms/model/sub-payment-control-model';
import { DirectoryAttributeRecord, QrData, VendorRecord } from './vendor-records';

/** How the vendor-payments service, and the bank in its name, say yes or no. */
export interface Verdict {
  /** "0" is a yes. */
  Error?: string;
  Message?: string;
  Messages?: string[];
}

export interface Bill {
  AddInfo?: Rows<BillEntry>;
}

export interface CheckReply extends Verdict {
  /** The payment's identifier for the requests that follow. */
  Id: string;
  AWTranId?: string;
  /** What the vendor knows about the account, by the names of the form's fields. */
  AddInfo?: Rows<BillEntry>;
  /** The bills of a multi-payment. */
  Data?: Rows<Bill>;
}

export interface FeeReply extends Verdict {
  /** Perhaps with a comma. */
  Commis?: string;
  /** What the execution of a bill sends as `ANYWAY_ID`. */
  Id: string;
}

export interface BankResult {
  Result?: string;
  TransactionId?: string;
}

export interface ExecutionReply {
  /** The vendor's verdict. `ReverseStatus` "Accepted": not confirmed yet; "Canceled" or null: refused. */
  responseVx?: { Status?: string; ReverseStatus?: string | null };
  responseIb?: BankResult;
}

export interface VendorSearchReply {
  /** The query as the service has read it. */
  Query?: string;
  VendorList?: Rows<VendorRecord>;
}

export interface QrVendorsReply extends Verdict {
  Id?: string;
  QRData?: QrData;
  Vendors?: Rows<VendorRecord>;
}

export interface QrVendorReply extends Verdict {
  QRData?: QrData;
  Vendor?: VendorRecord;
}

/** A vendor of the bank's own directory. */
export interface DirectoryVendorRecord {
  Title?: string;
  VendorAttributes?: Rows<DirectoryAttributeRecord>;
}

export interface AutoTemplateReply extends Verdict {
  /** Present when the bank has sent a code and waits for it. */
  Uuid?: string;
  Amount?: string;
  LifeTime?: string | number;
  AttemptNo?: string | number;
  AttemptLeft?: string | number;
  ATTEMPTLEFT?: string | number;
}

/** What the Faster Payments System knows about a merchant's code or link. */
export interface QrCodeInfo {
  /** "success" when the code could be read. */
  responseText?: string;
  /** -3: a till's link that the shop has not activated yet. */
  remoteCode?: number;
  /** 1 and 2: a payment; 5: the binding of an account. */
  qrcType?: number;
  success?: string;
  legalName?: string;
  brandName?: string;
  paymentPurpose?: string;
  amount?: number | string;
  currency?: string;
  /** The merchant's bank. */
  memberId?: string;
  tranId?: string | number;
  subscriptionPurpose?: string;
  redirectURL?: string;
}
