/*
 * Turns the bank's list of vendors' templates into models. `prepareVXData` takes the usable
 * entries from `vendorEntriesOf`, reads their numbers, days and attribute values into plain types,
 * and passes the result to the constructor as one record. The constructor then splits it: the
 * common fields go to the base class, the schedule goes to `AutoPaymentInfo`, and the vendor's own
 * fields stay here.
 */
import { parseByPattern } from '@bank/core/dates/read-date';
import { toArray } from '@bank/core/utils/object-utils';
import { isEmpty } from '@bank/core/utils/values';
import { Verdict } from '@bank/payments/engine/model/payment-replies';
import { VENDOR_ACCOUNT, VendorAttribute } from '@bank/payments/engine/model/vendor-payment-model';
import { numberIn, Numeric } from '@bank/payments/engine/model/vendor-records';
import { AutoPaymentInfoModel } from './auto-payment-info-model';
import { TemplateModel, TemplateRecord } from './template-model';

/** An entry of the bank's list of vendors' templates. Days are "YYYYMMDD". */
export interface VendorTemplateEntry {
  ID: string;
  Name?: string;
  IsFavorite?: boolean;
  SourceAccount?: string;
  Amount?: number | string;
  Vendor?: string;
  PaymentType?: Numeric;
  PaymentPeriod?: Numeric;
  PaymentDay?: Numeric;
  MaxAmount?: Numeric;
  LastStatus?: string;
  ExpireDate?: string;
  NextPayment?: string;
  CreateDate?: string;
  /** A value that was saved as JSON text comes back parsed. */
  AttrValues?: { AttrValuesItem?: { AttrValuesKey: string; Value?: unknown }[] };
}

export interface VendorTemplateListReply extends Verdict {
  AGETPT?: { PaymentTemplates?: { PT?: VendorTemplateEntry[] } };
}

/**
 * Unlike an entry of the list, a record holds numbers and dates that have already been read.
 */
export interface VendorTemplateRecord extends TemplateRecord {
  VendorId?: string;
  VendorAccount?: string;
  VendorAttributes?: VendorAttribute[];
  PaymentType?: number;
  PaymentPeriod?: number;
  PaymentDay?: number;
  ExpireDate?: Date | null;
  NextPayment?: Date | null;
}

/** The template of a payment to a vendor. The list holds all of it. */
export class VendorTemplateModel extends TemplateModel {
  VendorId: string;
  VendorAccount?: string;
  /** The values of the vendor's fields. */
  VendorAttributes: VendorAttribute[];
  AutoPaymentInfo: AutoPaymentInfoModel;

  constructor(record: VendorTemplateRecord) {
    super(record);
    // Set after `super`, so whatever type the record names is replaced.
    this.Type = this.ImageType = 'payment';
    this.VendorId = record.VendorId ?? '';
    this.VendorAccount = record.VendorAccount;
    this.VendorAttributes = record.VendorAttributes ?? [];
    // The arguments go by position. Three numbers come first, then two days of the same type,
    // which the compiler can't tell apart if they are swapped.
    this.AutoPaymentInfo = new AutoPaymentInfoModel(
      record.PaymentType,
      record.PaymentPeriod,
      record.PaymentDay,
      record.ExpireDate,
      record.NextPayment,
      record.MaxAmount,
    );
  }

  /**
   * An entry's `Name` serves as both comment and CMS name, and `SourceAccount` as both account
   * fields. Entries carry no currency or vendor account, so these are constants.
   */
  static prepareVXData(reply: VendorTemplateListReply | null | undefined): VendorTemplateModel[] {
    return vendorEntriesOf(reply).map(
      (entry) =>
        new VendorTemplateModel({
          Id: entry.ID,
          Comment: entry.Name,
          CMSName: entry.Name,
          AccountNumber: entry.SourceAccount,
          SourceAccount: entry.SourceAccount,
          Amount: entry.Amount,
          VendorAccount: VENDOR_ACCOUNT,
          Currency: '810',
          PaymentType: numberIn(entry.PaymentType),
          PaymentPeriod: numberIn(entry.PaymentPeriod),
          PaymentDay: numberIn(entry.PaymentDay),
          MaxAmount: numberIn(entry.MaxAmount),
          LastStatus: entry.LastStatus,
          ExpireDate: localDay(entry.ExpireDate),
          NextPayment: localDay(entry.NextPayment),
          CreateDate: entry.CreateDate ?? '',
          VendorId: entry.Vendor,
          VendorAttributes: toArray(entry.AttrValues?.AttrValuesItem).map(
            ({ AttrValuesKey, Value }) => ({ Name: AttrValuesKey, Value: textOf(Value) }),
          ),
        }),
    );
  }

  override isDetailedModel(): boolean {
    return true;
  }
}

export function vendorEntriesOf(
  reply: VendorTemplateListReply | null | undefined,
): VendorTemplateEntry[] {
  // A missing reply, or one without the list, reaches `toArray` as undefined. Empty entries are
  // dropped before a model is made of them.
  return toArray(reply?.AGETPT?.PaymentTemplates?.PT).filter((entry) => !isEmpty(entry));
}

function localDay(text: string | undefined): Date | undefined {
  // A missing, empty or unreadable day becomes undefined.
  return (text && parseByPattern(String(text), 'YYYYMMDD')) || undefined;
}

function textOf(value: unknown): string {
  // Turns a parsed value back into text: {a: 1} gives '{"a":1}', 0 gives "0" and null gives "".
  // Plain `String` would make "[object Object]" of an object.
  return value && typeof value === 'object' ? JSON.stringify(value) : String(value ?? '');
}
