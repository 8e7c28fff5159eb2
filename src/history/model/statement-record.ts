/*
 * Holds one row of the bank's own statement under readable names. The constructor reads the row
 * once: texts are trimmed of empty values, the amount is split into size and direction, and the
 * source account is worked out from the request that fetched the row. The rest is filled in later
 * by others: bonus, vendor data and details are written to the mutable fields, the details only
 * once those data are in place. `isSet` reads the bank's flags, which come in several forms.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { parseAmount } from '@bank/core/money/kopecks';
import { ProductType } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';
import { BonusOperationModel } from '@bank/loyalty/model/bonus-operation-model';
import { ActionButtonEntry } from '@bank/ui-kit/result/action-button-entry';
import { DetailsTableRow, NameValue, withoutEmpty } from './details-table-row';
import { IBTransactionKind } from './statement-kinds';
import { AttributeMap } from './statement-operation-model';
import { StatementRequest } from './statement-request-model';
import { PaymentRequisite, StatementRow } from './statement-row';
import { VendorFormField } from './vendor-records';

/** What the details of a record show and its receipt prints. */
export interface RecordDetails {
  /**
   * All tables are optional: a record starts with an empty object here, so readers must allow for
   * a missing table or list of actions.
   */
  ParamsTable?: DetailsTableRow[];
  AcquirerRequisitesTable?: DetailsTableRow[];
  PaymentOrderAttributes?: NameValue[];
  VendorRequisites?: DetailsTableRow[];
  Actions?: ActionButtonEntry[];
}

/** One operation of the bank's own statement. What arrives after its row is drawn is tracked. */
export class StatementRecord {
  readonly AccountNumber?: string;
  readonly AcctDescr?: string;
  readonly AcctFrom?: string;
  readonly AcctFromDescr?: string;
  readonly AcctTo?: string;
  readonly AcctToDescr?: string;
  readonly AccnoIn?: string;
  readonly AccnoOut?: string;
  /** Without its sign: `Sign` alone gives the direction. */
  readonly Amount?: number;
  /** By it the vendor-payments service knows the payment. */
  readonly AnywayId?: string;
  readonly ApprovalCode?: string;
  readonly BackId?: string;
  /** The row's own identifier in the platform, which the vendor's data leave as it is. */
  readonly FrontId?: string;
  readonly BusinessDateTime?: Date;
  readonly DocDate?: Date;
  readonly ExecutionDateTime?: Date;
  readonly CardPANMasked?: string;
  readonly Clickable: boolean = true;
  readonly Currency?: string;
  readonly Description?: string;
  readonly IBTransactionType?: string;
  readonly IsBudgetPayment?: boolean;
  /**
   * Three states: undefined when the bank says nothing, true when it allows a repeat, false when
   * it forbids it.
   */
  readonly IsRepeat?: boolean;
  readonly IsTemplate?: boolean;
  readonly IssuerFee?: number;
  readonly LegalName?: string;
  readonly Location?: string;
  readonly MCC?: string;
  readonly MCCDescr?: string;
  readonly MCCTitle?: string;
  readonly MessageToPayee?: string;
  readonly OperType?: string;
  readonly PanFrom?: string;
  readonly PanTo?: string;
  readonly PayeeBankId?: string;
  readonly PayeeBankTitle?: string;
  readonly PayeeName?: string;
  readonly PayeePhone?: string;
  readonly PayerBankTitle?: string;
  readonly PayerName?: string;
  readonly PayerInn?: string;
  readonly PayerFio?: string;
  readonly PayerPhone?: string;
  readonly PaymentRequisites: PaymentRequisite[];
  /** "+" for money in, "-" for money out. */
  readonly Sign: string;
  /** Always an account, also in a card's statement: a repeat pays from it. */
  readonly SourceAccount?: string;
  readonly SourceTokenType?: string;
  readonly Status?: string;
  readonly StatusName?: string;
  readonly TermOwner?: string;
  readonly TranId?: string;
  readonly RepeatType?: string;

  /**
   * Starts equal to `FrontId` but may be replaced by the vendor's data, so matching against other
   * services should use `FrontId`.
   */
  Id?: string;
  /** The kind by which it is repeated, once an action has asked. */
  Type?: string;
  @tracked accessor Title: string | undefined;
  @tracked accessor IconPath = '';
  @tracked accessor CashbackInfo: BonusOperationModel | undefined;
  /** Filled when the operation is opened. */
  @tracked accessor StatementDetails: RecordDetails = {};

  /**
   * Plain, like the requisites and the form's fields below: a write here is not tracked, while one
   * to `OverLoad` is.
   */
  VendorAttributes?: AttributeMap;
  VendorRequisites?: DetailsTableRow[];
  IsSupportRequestRSTEP?: boolean;
  /** The fields of the vendor's form. */
  VxData?: readonly VendorFormField[];
  /** The vendor's data have come; false when they have failed. */
  @tracked accessor OverLoad: boolean | undefined;

  constructor(row: StatementRow, request: StatementRequest = {}) {
    // A missing amount stays undefined, so it can't be taken for a real zero.
    const amount = isNil(row.AMOUNT) ? undefined : parseAmount(row.AMOUNT);
    this.AccountNumber = text(row.ACCT20);
    this.AcctDescr = text(row.ACCTDESCR);
    this.AcctFrom = text(row.ACCTFROM);
    this.AcctFromDescr = text(row.ACCTFROMDESCR);
    this.AcctTo = text(row.ACCTTO);
    this.AcctToDescr = text(row.ACCTTODESCR);
    this.AccnoIn = text(row.ACCNO_IN);
    this.AccnoOut = text(row.ACCNO_OUT);
    // The check lets undefined and 0 through unchanged; "-1500.5" becomes 1500.5.
    this.Amount = amount && Math.abs(amount);
    // The bank's own sign wins, so SIGN "+" with an amount of -1 is money in. Without it the
    // amount decides: -1500.5 gives "-", and a zero or missing amount gives ''.
    this.Sign = text(row.SIGN) ?? (amount ? (amount < 0 ? '-' : '+') : '');
    this.Id = this.FrontId = text(row.FRONTID);
    this.BackId = text(row.BACKID);
    this.IBTransactionType = text(row.IBTRANSACTIONTYPE);
    const isVendorPayment = this.IBTransactionType === IBTransactionKind.paymentVX;
    // A vendor payment without its own service identifier is known by its front identifier. For
    // other kinds the field stays undefined.
    this.AnywayId = text(row.ANYWAYID) ?? (isVendorPayment ? this.FrontId : undefined);
    this.ApprovalCode = text(row.APPROVAL);
    // An unreadable date becomes undefined here, unlike in `StatementOperationModel`, which keeps
    // an invalid date.
    this.DocDate = parseDate(row.VALUEDATE) ?? undefined;
    // The row has a single date, so all three fields share one object.
    this.BusinessDateTime = this.ExecutionDateTime = this.DocDate;
    this.CardPANMasked = text(row.PAN);
    this.Currency = text(row.CURRENCY);
    this.Description = text(row.NOMINATION);
    const icon = text(row.ICONURL);
    // The first character of the icon's path is dropped before joining, so "/img/a.png" adds
    // "img/a.png" to the base path. Without an icon the path is '', not the bare base.
    this.IconPath = icon ? EndpointConfig.BasePathWithoutJson + icon.slice(1) : '';
    this.IsBudgetPayment = row.IS_BUDGET_PAYMENT;
    // One flag of the bank's rules both repeating and saving as a template. The check for null
    // comes first, because `isSet` alone would turn silence into a refusal.
    this.IsRepeat = this.IsTemplate = isNil(row.ISREPEAT) ? undefined : isSet(row.ISREPEAT);
    // A fee of 0 stays 0 and a missing one stays undefined. The sign is kept, unlike that of
    // `Amount`.
    this.IssuerFee = isNil(row.FEE) ? undefined : parseAmount(row.FEE);
    this.LegalName = text(row.LEGALNAME);
    this.Location = text(row.TERMLOCATION);
    this.MCC = text(row.MCC);
    this.MCCDescr = text(row.MCCDESCR);
    this.MCCTitle = text(row.ADDINFO);
    this.MessageToPayee = text(row.MESSAGE);
    this.OperType = text(row.OPERTYPE);
    this.PanFrom = text(row.PANFROM);
    this.PanTo = text(row.PANTO);
    this.PayeeBankId = text(row.RECIPIENTBANKID);
    this.PayeeBankTitle = text(row.RECIPIENTBANKTITLE);
    this.PayeeName = text(row.RECIPIENTFIO);
    this.PayeePhone = text(row.RECIPIENTPHONE);
    this.PayerBankTitle = text(row.PAYERBANKTITLE);
    this.PayerName = text(row.PAYERNAME);
    this.PayerInn = text(row.PAYERINN);
    this.PayerFio = text(row.PAYERFIO);
    this.PayerPhone = text(row.PAYERPHONE);
    this.PaymentRequisites = rowsOf(row.PAYMENTREQUISITS);
    // For a card `AccountId` is a hashed number, from which nothing can be paid, so its account is
    // taken instead. A credit card's request already comes as an account and takes the second
    // branch.
    this.SourceAccount =
      request.TokenType === ProductType.card ? request.PrimaryAccountNumber : request.AccountId;
    this.SourceTokenType = request.TokenType;
    this.Status = text(row.STATUS);
    this.StatusName = text(row.STATUSRU);
    this.TermOwner = text(row.TERMOWNER);
    this.Title = text(row.TITLE);
    this.TranId = text(row.TRANID);
    this.RepeatType = text(row.REPEATTYPE);
  }
}

/** Whether a flag of the bank's is on; it writes them as truth values, numbers and texts. */
export function isSet(flag: boolean | number | string | null | undefined): boolean {
  // The texts "0" and "false" are truthy in JavaScript, so they are excluded by name; 0, '' and
  // null fail the first check. The comparison is exact: "FALSE" would count as on.
  return !!flag && flag !== '0' && flag !== 'false';
}

/**
 * Null is replaced before `String`, which would otherwise give the word "null". Numbers become
 * their digits, as 810 becomes "810", and an empty result becomes undefined, so that the `??`
 * fallbacks for the sign and the service identifier also work for empty columns.
 */
function text(value: string | number | null | undefined): string | undefined {
  return withoutEmpty(String(value ?? '')) || undefined;
}
