import { Rows } from '@bank/core/requests/reply-rows';
import { nullSafeCompare } from '@bank/core/utils/lists';
import { isNil } from '@bank/core/utils/values';
import { MaskOptions } from '@bank/ui-kit/masks/mask-options';

/** The vendor-payments service writes a number as a number or as a text. */
export type Numeric = number | string | null;

export interface VendorGroupRecord {
  Pid: { Id: string };
  Properties: { Name_RU: string; IconPathDirect?: string | null; Order?: Numeric; Rang?: Numeric };
}

export interface VendorRecord extends VendorGroupRecord {
  Properties: VendorGroupRecord['Properties'] & {
    /** The vendor's group. */
    Senior?: string;
    SeniorName_RU?: string;
    /** The check answers with several bills. */
    MrList?: boolean;
    IsMultiStep?: boolean;
    MCC?: string;
    MinSumma?: Numeric;
    MaxSumma?: Numeric;
  };
  /** `DictStatus` 1: an autopayment may follow the debt. */
  ExtraInfo?: { DictStatus?: Numeric };
  ExtraProperties?: Rows<VendorExtraProperty>;
  VendorAttributes?: VendorRequisitesRecord;
  FormConstructor?: Rows<VendorFieldRecord>;
}

export interface VendorExtraProperty {
  Code: string;
  Name?: string;
  Value: string;
}

export interface VendorRequisitesRecord {
  Legal_SName?: string;
  Bank?: string | string[];
  BIK?: string;
  /** The correspondent account. */
  KC?: string;
  Pay_Acc?: string;
  INN?: string;
  KPP?: string;
  Address?: string;
  ExtraInfo?: string;
  Phone?: string;
}

export interface VendorFieldRecord {
  Pid: { Name: string };
  Properties: {
    Title?: string;
    /** The hint. */
    Comment?: string;
    /** The placeholder, whatever its name says. */
    Comment_EN?: string;
    /** The place in the form. */
    NPP?: Numeric;
    Type?: string | null;
    /** "1": the vendor fills it. */
    Direction?: string;
    Required?: boolean;
    DontShow?: boolean;
    DontTicket?: boolean;
    MaxLength?: number | null;
    RegularExpression?: string | null;
    MaskOptions?: MaskOptions | null;
    ValuesToSelect?: Rows<{ label: string; value: string }>;
    QRValue?: string | null;
    InterfaceType?: string;
    /** "1": a vendor of several bills asks for it beside them. */
    ParamGroup?: string;
  };
}

export interface StepFieldRecord {
  /** The name under which the value is sent. */
  ID: string;
  /** The caption. */
  Name?: string;
  Value?: string | null;
  Type?: string;
  /** Of a list: "kind;name=value;name=value". */
  DataType?: string;
  Order?: Numeric;
  Note?: string;
  Mask?: MaskOptions | null;
  RegExp?: string | null;
  /** Bounds of the length; for the sum to pay, of the amount. */
  Min?: string;
  Max?: string;
  Sum?: unknown;
  RightNum?: unknown;
  Print?: boolean;
  ReadOnly?: boolean;
  Req?: boolean;
  Visible?: boolean;
  Templete?: boolean;
}

export interface StepReply {
  Id: string;
  /** "1", "2" … or "Final". */
  Step: string;
  /** The amount, when the service has fixed it. */
  PayInfo?: { Summa?: Numeric };
  FormConstructor?: Rows<StepFieldRecord>;
}

/** A field of a vendor in the bank's own directory. */
export interface DirectoryAttributeRecord {
  Pid: { Name: string };
  Properties: { Title?: string; Hint?: string; Order?: Numeric };
}

/** The content of a payment code, by the names of its parts. */
export type QrData = Record<string, string | undefined>;

export function numberIn(value: Numeric | undefined): number | undefined {
  const number = isNil(value) || value === '' ? NaN : Number(value);
  return Number.isNaN(number) ? undefined : number;
}

interface Placed {
  Order?: Numeric;
  Rang?: Numeric;
}

/** Whatever has no place comes last. */
export function byOrder(first: Placed, second: Placed): number {
  return compare(first.Order, second.Order);
}

export function byOrderAndRang(first: Placed, second: Placed): number {
  return byOrder(first, second) || compare(first.Rang, second.Rang);
}

function compare(first: Numeric | undefined, second: Numeric | undefined): number {
  return nullSafeCompare(numberIn(first) ?? null, numberIn(second) ?? null);
}
