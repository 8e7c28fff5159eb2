import { DetailsTableRow } from './details-table-row';
import { AttributeMap } from './statement-operation-model';

export interface VendorAttributeDescription {
  Pid?: { Name?: string };
  Properties?: { Title?: string };
}

/** A vendor as the platform describes it. */
export interface VendorRecord {
  /** The vendor's account. */
  Acct?: string;
  Title?: string;
  /** The title of its group. */
  ParentTitle?: string;
  IconPath?: string;
  VendorAttributes?: VendorAttributeDescription[];
  PaymentOrderAttributes?: VendorAttributeDescription[];
}

/** What the vendor-payments service keeps of one payment. */
export interface VendorPaymentRecord {
  /** The operation's identifier in the platform's history. */
  Id?: string;
  Amount?: number;
  IssueFee?: number;
  Status?: string;
  VendorAttributes?: AttributeMap;
  /** The vendor's identifier in that service. */
  VendorAccountVX?: string;
}

/** A field of a vendor's form. */
export interface VendorFormField {
  Name?: string;
  Caption?: string;
  SelectListItems?: readonly { Name?: string; Value?: unknown }[] | null;
  /** The field stays off receipts. */
  DontTicket?: boolean;
}

/** What a statement reads of a vendor of the vendor-payments service. */
export interface StatementVendor {
  Title?: string;
  IconPath?: string;
  IsSupportRequestRSTEP?: boolean;
  VendorRequisites?: DetailsTableRow[];
  Fields?: readonly VendorFormField[];
}
