/*
 * Turns a record of the platform's statement into a flat model for the item and its details. The
 * constructor copies the plain fields in one go, then converts the rest: texts into dates,
 * attribute maps into lists of pairs, and the transfer data into a `C2cDataModel` whose values are
 * repeated on the operation itself. The merchant category comes last, because its source depends
 * on the vendor account. `prepareData` does this for a whole reply, with one account currency and
 * one category dictionary for all its records.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { colorByNumber } from '@bank/core/utils/avatar-colors';
import { NameValue, pairsOf, withoutEmpty } from './details-table-row';
import { MccModel } from './mcc-model';
import { OperationStatus } from './operation-status';
import { isVendorServiceAccount } from './statement-kinds';

/** Attributes as the platform sends them: by name, under `Properties`. */
export interface AttributeMap {
  Properties?: Record<string, string>;
}

/** A payment by QR code. */
export interface QRData {
  MerchantName?: string;
  MerchantLegalName?: string;
  /** The purpose. */
  PaymentInformation?: string;
  ExternalTranId?: string;
  /** The merchant's bank as a member of the Faster Payments System. */
  MerchantMemberId?: string;
  /** That bank's name, which the item finds in the list of members. */
  bankName?: string;
}

/** The fields that a model takes from its record as they are. */
const plainFields = [
  'Amount',
  'Comment',
  'ApprovalCode',
  'Description',
  'Location',
  'MCCID',
  'OperCode',
  'Remain',
  'Title',
  'Status',
  'SourceTokenType',
  'SourceTokenId',
  'VendorAccount',
  'CustomerID',
  'IBTransactionType',
  'IssuerFee',
  'AcquirerFee',
  'TransactionAmount',
  'TransactionType',
  'QRData',
  'AccountNumber',
] as const;

/**
 * These arrive as text but are not copied as they are: the moments become dates, masks and
 * currencies fall back to '', and the category may be looked up elsewhere.
 */
type TextField =
  | 'BusinessDateTime'
  | 'ExecutionDateTime'
  | 'InitiatorDateTime'
  | 'MCC'
  | 'MCCTitle'
  | 'PANMasked'
  | 'CardPANMasked'
  | 'IBTransactionCurrency'
  | 'TransactionCurrency'
  | 'IssuerFeeCurrency'
  | 'AcquirerFeeCurrency';

/** One operation of the platform's statement. */
export interface PlatformStatementRecord {
  Pid?: { Id?: string; BackId?: string };
  /**
   * The plain fields take their types from the model, so a name added to `plainFields` must also
   * be a field of the class. Everything is optional, as the platform may omit it.
   */
  Properties?: Partial<
    Pick<StatementOperationModel, (typeof plainFields)[number]> &
      Record<TextField, string> &
      Record<'C2cServiceData' | 'VendorAttributes' | 'PaymentOrderAttributes', AttributeMap>
  >;
}

/**
 * A mask without a single digit. The comparison is exact, with non-breaking spaces, so ordinary
 * spaces here would let the empty mask through to the screen.
 */
const EMPTY_MASK = '\u00a0***\u00a0***\u00a0';

/**
 * A missing status is looked up as '' and gets an empty title, while a status not listed here gets
 * undefined.
 */
const statusTitles: Partial<Record<string, string>> = {
  '': '',
  [OperationStatus.approved]: 'Выполнен',
  [OperationStatus.reversed]: 'Не выполнен',
  [OperationStatus.declined]: 'Не завершен',
};

/** What the Faster Payments System knows of an operation. */
export class C2cDataModel {
  /** The phone number used. */
  readonly Alias?: string;
  readonly AliasType?: string;
  readonly ExternalTranId?: string;
  readonly MessageToPayee?: string;
  readonly IsOuter?: string;
  readonly PayeeBankId?: string;
  readonly PayeeBankTitle?: string;
  readonly PayeeName?: string;

  /**
   * The default stands in for missing `Properties`, which leaves every field undefined instead of
   * failing.
   */
  constructor({ Properties: from = {} }: AttributeMap) {
    this.Alias = from['Alias'];
    this.AliasType = from['AliasType'];
    this.ExternalTranId = from['ExternalTranId'];
    this.MessageToPayee = from['MessageToPayee'];
    this.IsOuter = from['IsOuter'];
    this.PayeeBankId = from['PayeeBankId'];
    this.PayeeBankTitle = from['PayeeBankTitle'];
    this.PayeeName = from['PayeeName'];
  }
}

/** One operation of the platform's statement. A date that can't be read is an invalid date. */
export class StatementOperationModel {
  Id = '';
  BackId?: string;
  Color?: string;
  /** With its sign. */
  Amount?: number;
  Comment?: string;
  ApprovalCode?: string;
  Description?: string;
  Location?: string;
  MCCID?: string;
  OperCode?: number;
  Remain?: number;
  Title?: string;
  Status?: string;
  Statustitle?: string;
  /** "card" or "account". */
  SourceTokenType?: string;
  SourceTokenId?: string;
  VendorAccount?: string;
  CustomerID?: string;
  IBTransactionType?: string;
  IssuerFee?: number;
  AcquirerFee?: number;
  TransactionAmount?: number;
  TransactionType?: string | number;
  QRData?: QRData;
  AccountNumber?: string;
  BusinessDateTime?: Date;
  ExecutionDateTime?: Date;
  InitiatorDateTime?: Date;
  /** The moment of execution as the server wrote it. */
  Date?: string;
  /**
   * The very same object as `ExecutionDateTime`: changing one in place changes both.
   */
  DocDate?: Date;
  /**
   * The currency of the account, handed in by the caller. The currency of the operation itself is
   * `TransactionCurrency`.
   */
  Currency?: string;
  PANMasked = '';
  CardPANMasked = '';
  IBTransactionCurrency = '';
  TransactionCurrency = '';
  IssuerFeeCurrency = '';
  AcquirerFeeCurrency = '';
  VendorAttributes: NameValue[] = [];
  PaymentOrderAttributes: NameValue[] = [];
  /**
   * Null when the record had no transfer data. The eight fields below repeat its values, so they
   * are null then too.
   */
  C2cData: C2cDataModel | null = null;
  Alias: string | null = null;
  AliasType: string | null = null;
  ExternalTranId: string | null = null;
  MessageToPayee: string | null = null;
  IsOuter: string | null = null;
  PayeeBankId: string | null = null;
  PayeeBankTitle: string | null = null;
  PayeeName: string | null = null;
  MCC?: string;
  MCCTitle?: string;

  /**
   * A record without `Properties` leaves all the defaults, even an empty `Id` when `Pid` is there.
   */
  constructor(
    record?: PlatformStatementRecord | null,
    currency?: string,
    dictionary: readonly MccModel[] = [],
  ) {
    const from = record?.Properties;
    if (!from) return;
    this.Id = record.Pid?.Id ?? '';
    this.BackId = record.Pid?.BackId;
    // Derived from the identifier, so the same operation keeps its colour at every load. An empty
    // or non-numeric identifier passes NaN.
    this.Color = colorByNumber(Number.parseInt(this.Id, 10));
    // Writes every listed name, with undefined for those the record lacks, so a default given to a
    // plain field in the class would not survive this line.
    Object.assign(this, Object.fromEntries(plainFields.map((field) => [field, from[field]])));
    this.BusinessDateTime = momentOf(from.BusinessDateTime);
    this.ExecutionDateTime = momentOf(from.ExecutionDateTime);
    this.InitiatorDateTime = momentOf(from.InitiatorDateTime);
    // Kept beside the parsed date because an unreadable text would otherwise be lost in an invalid
    // date.
    this.Date = from.ExecutionDateTime;
    this.DocDate = this.ExecutionDateTime;
    // `||` rather than `??`, so an empty currency also becomes 810.
    this.Currency = currency || '810';
    this.Statustitle = statusTitles[from.Status ?? ''];
    this.PANMasked = from.PANMasked ?? '';
    this.CardPANMasked = from.CardPANMasked === EMPTY_MASK ? '' : (from.CardPANMasked ?? '');
    this.IBTransactionCurrency = from.IBTransactionCurrency ?? '';
    this.TransactionCurrency = from.TransactionCurrency ?? '';
    this.IssuerFeeCurrency = from.IssuerFeeCurrency ?? '';
    this.AcquirerFeeCurrency = from.AcquirerFeeCurrency ?? '';
    this.VendorAttributes = pairsOf(from.VendorAttributes?.Properties);
    this.PaymentOrderAttributes = pairsOf(from.PaymentOrderAttributes?.Properties);
    if (from.C2cServiceData) this._setC2cData(new C2cDataModel(from.C2cServiceData));

    if (isVendorServiceAccount(from.VendorAccount)) {
      // The account is the service's own: the category is among the payment's attributes.
      this.MCC = from.VendorAttributes?.Properties?.['MCC'];
      // Codes are compared as text: an attribute "4814" finds the entry made with the number 4814.
      // A code that the dictionary lacks leaves the title undefined.
      this.MCCTitle = dictionary.find(({ Code }) => Code === String(this.MCC))?.Title;
    } else {
      this.MCC = from.MCC;
      this.MCCTitle = withoutEmpty(from.MCCTitle);
    }
  }

  static prepareData(
    records: readonly PlatformStatementRecord[] | null | undefined,
    currency?: string,
    dictionary?: readonly MccModel[],
  ): StatementOperationModel[] | undefined {
    // Null records give undefined, not an empty list, so a caller can tell a missing reply from
    // one without operations. Order and length are kept, and records without `Properties` stay as
    // bare models.
    return records?.map((record) => new StatementOperationModel(record, currency, dictionary));
  }

  /**
   * Turns every missing value into null, so one check covers both an operation without transfer
   * data and data without that field. An empty text stays as it is.
   */
  private _setC2cData(data: C2cDataModel): void {
    this.C2cData = data;
    this.Alias = data.Alias ?? null;
    this.AliasType = data.AliasType ?? null;
    this.ExternalTranId = data.ExternalTranId ?? null;
    this.MessageToPayee = data.MessageToPayee ?? null;
    this.IsOuter = data.IsOuter ?? null;
    this.PayeeBankId = data.PayeeBankId ?? null;
    this.PayeeBankTitle = data.PayeeBankTitle ?? null;
    this.PayeeName = data.PayeeName ?? null;
  }
}

function momentOf(text: string | undefined): Date {
  // An invalid date is still an object and passes a truth check; readers have to test its time for
  // NaN.
  return parseDate(text) ?? new Date(Number.NaN);
}
