/*
 * Models one entry of the client's list of loans and credit cards on top of `ProductModel`. The
 * constructor hands the common fields to the base class first, then fills its own from the record,
 * with dates parsed and several missing sums set to 0. The available balance and the identifiers
 * of the linked cards come from the nested `__HostData__` block. Cards, schedule, operations and
 * account are not filled here: they stay undefined until they are attached later.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { CardModel } from '@bank/cards/model/card-model';
import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { readAmount } from '@bank/core/money/kopecks';
import { ProductGroup, ProductType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CreditOperationRecord } from './credit-operation-models';
import { CreditHostProperties, creditImage, CreditRecord } from './credit-records';
import { CreditScheduleItem } from './credit-schedule-models';

/**
 * A loan or a credit card of the client's list. What is owed is `Summary`: without one, `Balance`
 * holds the unused limit.
 */
export class CreditModel extends ProductModel {
  /**
   * `declare` gives the type without creating a field. A plain field could be initialised to
   * undefined after `super` returns and wipe out the value set there.
   */
  declare Id: string;
  /** The key of its details. */
  readonly CreditId: string;
  /**
   * The same as `CreditId` here, whereas the details of a loan keep only the digits under this
   * name.
   */
  readonly ParsedCreditId: string;
  /** The key of its schedule and its operations. */
  readonly ContractNo?: string;
  readonly PayDate: Date | null;
  readonly TermDay?: number;
  readonly CreditLimit: number;
  readonly CreditLimitCur: number;
  readonly TotalSum: number;
  /** The loan account; `Number` is the account from which it is repaid. */
  readonly CorrespondentAccount?: string;
  readonly NotUseCeditLine?: BankAmount;
  readonly InterestRate?: number;
  /** Of a credit card: the rate of the grace period. */
  readonly RateChange?: number;
  readonly CloseDate: Date | null;
  readonly CreateDate: Date | null;
  readonly NextPaymentAmount: number;
  readonly NextPaymentCurrency?: number;
  readonly PaySum?: BankAmount;
  /** The principal that is owed. */
  readonly CurrentDebt: number;
  readonly Summary?: BankAmount;
  readonly DalayedDebt?: BankAmount;
  /**
   * True only for the status `close`, in any letter case; `closed` doesn't count.
   */
  readonly IsClosed: boolean;
  readonly LinkedCardsImage: string;
  readonly LinkedCardsId?: string[];
  /** A code of `CreditDirection`. */
  readonly DirectionId?: string | number;

  /** In the order of `LinkedCardsId`, with an empty place for a card that the client's list lacks. */
  LinkedCards?: (CardModel | undefined)[];
  /**
   * Undefined means that no schedule has been set yet, which differs from an empty one.
   */
  Schedule?: CreditScheduleItem[];
  Operation?: CreditOperationRecord[];
  Account?: AccountModel;
  AccountShort?: string;
  CreditProgram?: string;

  constructor(record: CreditRecord) {
    // `||` falls back to the contract number for an empty identifier as well as a missing one;
    // records with neither all get an empty `id`. The balance and the currency are chosen by the
    // same expression, so they come from the same sum and must be changed together.
    super({
      id: (record.ID || record.NO)?.toLowerCase() ?? '',
      title: record.PROGRAMTITLE,
      info: record.PROGRAMTITLE,
      number: record.CUSTACCOUNT,
      formattedNumber: record.CUSTACCOUNT ? `*${record.CUSTACCOUNT}` : '',
      balance: (record.SUMMARY ?? record.NOTUSECREDITLINE)?.VALUE,
      currency: (record.SUMMARY ?? record.NOTUSECREDITLINE)?.CURRENCY,
      status: record.STATUS?.toLowerCase() ?? null,
      group: ProductGroup.credit,
      imageUrl: creditImage(record),
    });
    const host = record.__HostData__?.Properties;
    // Takes the identifier that was passed to `super`, so it too may be the contract number.
    this.CreditId = this.ParsedCreditId = this.Id;
    this.ContractNo = record.NO;
    this.PayDate = parseDate(record.PAYDATE);
    this.TermDay = record.TERMDAY;
    this.CreditLimit = record.CREDITLIMIT?.VALUE ?? 0;
    this.CreditLimitCur = record.CREDITLIMIT?.CURRENCY ?? 810;
    this.TotalSum = record.TOTALSUM?.VALUE ?? 0;
    this.CorrespondentAccount = record.ACCOUNTNO;
    this.NotUseCeditLine = record.NOTUSECREDITLINE;
    this.InterestRate = record.RATE;
    this.RateChange = record.RATECHANGE;
    this.CloseDate = parseDate(record.CLOSEDATE);
    this.CreateDate = parseDate(record.CREATEDATE);
    this.Type = record.TYPE?.toLowerCase();
    // Must follow the line that sets `Type`. A credit card gets a group name of its own instead of
    // the plain card type; other types keep theirs.
    this.GroupName = this.Type === ProductType.card ? ProductType.creditCard : this.Type;
    this.NextPaymentAmount = record.PAYSUM?.VALUE ?? 0;
    this.NextPaymentCurrency = record.PAYSUM?.CURRENCY;
    this.PaySum = record.PAYSUM;
    this.CurrentDebt = record.CURDEBT?.VALUE ?? 0;
    this.Summary = record.SUMMARY;
    this.DalayedDebt = record.DELAYEDDEBT;
    this.IsClosed = this.Status === 'close';
    // The picture of the first card stands for all; without cards, or without a picture on the
    // first, it is an empty string.
    this.LinkedCardsImage = rowsOf(record.CARDS)[0]?.IMAGE?.URL ?? '';
    // The amount is read from text, such as `70.5`. A result of null becomes undefined, while 0 is
    // kept.
    this.AvailableBalance = readAmount(host?.AvailableBalance?.toString()) ?? undefined;
    this.LinkedCardsId = this.getLinkedCardsId(host);
    this.DirectionId = record.DIRECTIONID;
  }

  static prepareData(records: Rows<CreditRecord>): CreditModel[] {
    return rowsOf(records).map((record) => new CreditModel(record));
  }

  getLinkedCardsId(properties?: CreditHostProperties): string[] | undefined {
    // A card without a `PAN` is skipped, so the result can be shorter than the host's list.
    const ids = rowsOf(properties?.LinkedCards).flatMap((card) => card.Pid?.PAN ?? []);
    // Undefined rather than an empty array, so callers can test for linked cards by truthiness.
    return ids.length ? ids : undefined;
  }

  setSchedule(rows: CreditScheduleItem[]): void {
    // The array is stored as it is, not copied, so later changes to its items are seen here too.
    this.Schedule = rows;
  }

  setOperation(rows: CreditOperationRecord[]): void {
    this.Operation = rows;
  }

  /**
   * Passing undefined detaches the account.
   */
  setAccount(account: AccountModel | undefined): void {
    this.Account = account;
  }
}
