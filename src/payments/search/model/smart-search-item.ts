import { VendorItemModel } from '../../engine/model/vendor-item-models';
import { VendorRecord } from '../../engine/model/vendor-records';

/** What a screen may ask to be searched, in the query parameter `searchSubjects`. */
export enum SmartSearchSubjectType {
  Vendor = 'payment',
  VendorChild = 'child',
  QRVendorList = 'qrPayment',
  Transfer = 'transfer',
  PaymentOrder = 'payment-order',
  Templates = 'templates',
}

export const TEMPLATE_KEY = 'template';

export interface SmartSearchItem {
  Title?: string;
  /** That of its group; a scanned code's vendors have none. */
  Key?: string;
  Image?: string;
  /** The address that it opens. */
  Value?: string;
  /** Found by its first digits. */
  AccountNumber?: string;
  QrVendor?: VendorItemModel;
  /** How well it fitted the last query that found it. */
  Similarity?: number;

  Amount?: number | string;
  SourceAccount?: string;
  Comment?: string;
  Currency?: string;
  MainAttribute?: string;
  TransferType?: string;
  ImageType?: string;
  Type?: string;
  Vendor?: { Title?: string; ParentTitle?: string };
  isAuto?: boolean;
}

export interface SmartSearchGroup {
  Title: string;
  Key?: string;
  Image?: string;
  Items: SmartSearchItem[];
}

export interface VendorSearchGroup {
  Title: string;
  Image: string;
  Items: VendorRecord[];
}

/** The form of a vendor, to pay it or to make a template for it. */
export function vendorFormAddress(
  groupId: string | undefined,
  vendorId: string,
  templateMode = false,
): string {
  const area = templateMode ? '/cabinet/template/create/payment' : '/cabinet/payment/create';
  return `${area}/${groupId || 'other'}/${vendorId}`;
}
