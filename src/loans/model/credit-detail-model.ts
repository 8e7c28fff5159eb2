/*
 * Converts the bank's record of one loan or credit card into fields with parsed dates, lowercased
 * codes and defaults for some missing sums. The constructor works in order, since later fields
 * read earlier ones: the shown number needs `Type`, the interest currency needs `Currency`, and
 * the percentages need the grace period dates. `gracePeriod` reads one numbered period at a time
 * from the record. Two things can change afterwards: `AvailableBalance`, which
 * `setAvailableBalance` fills from outside, and the grace period percentages, which depend on the
 * current time.
 */
import { CardModel } from '@bank/cards/model/card-model';
import { CardRecord } from '@bank/cards/model/card-records';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { compareAmounts } from '@bank/core/money/kopecks';
import { ProductType } from '@bank/core/products/product-enums';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';
import { elapsedPercent } from '@bank/products/model/elapsed-percent';
import { CreditDocumentModel } from './credit-document-model';
import { CreditDetailRecord, creditImage, GracePeriodNumber } from './credit-records';

/** All that the bank tells of one loan or credit card. */
export class CreditDetailModel {
  /** A credit card whose card is closed has none. */
  readonly Cards: CardRecord[];
  readonly LinkedCards: CardModel[];
  readonly ContractNo?: string;
  readonly CreditId?: string;
  /** The number that a client is shown: of a loan, the digits of its identifier. */
  readonly ParsedCreditId?: string;
  /** "credit" or "card". */
  readonly Type?: string;
  /**
   * Lowercased; an empty string when the bank names none.
   */
  readonly PaymentType: string;
  readonly Status?: string;
  readonly Title?: string;
  readonly CreateDate: Date | null;
  readonly CloseDate: Date | null;
  readonly TermDay?: number;
  readonly InterestRate?: number;
  /** The rate of a credit card's grace period; 0 also when the bank names none. */
  readonly RateChange: number;
  /**
   * Tells a named rate of 0 from no rate at all, which `RateChange` can't.
   */
  readonly HasRateChange: boolean;
  /** The loan account. */
  readonly CorrespondentAccount?: string;
  /** The account from which it is repaid. */
  readonly Number: string;
  readonly TotalSum: number;
  readonly TotalSumCur: string;
  readonly AccountShort?: string;
  readonly PayDate: Date | null;
  readonly PayDateString: string;
  /**
   * 0 also when the bank names no next payment; `NextPaymentCurrency` is then undefined.
   */
  readonly NextPaymentAmount: number;
  readonly NextPaymentCurrency?: number;
  /** The principal that is owed. */
  readonly CurrentDebt?: number;
  readonly CurrentDebtCur?: number;
  /** Everything that is owed. */
  readonly Summary?: BankAmount;
  readonly NotUseCreditLine?: BankAmount;
  /** `Summary` or, without one, the unused limit: never to be shown as a debt. */
  readonly Balance?: number;
  /**
   * The currency code of the sum behind `Balance`, as a string; empty when the bank gives neither
   * that debt nor the unused limit.
   */
  readonly Currency: string;
  readonly CreditLimit?: number;
  readonly CreditLimitCur: number;
  readonly CreditProgram?: string;
  readonly Image?: string;
  readonly Description?: string;
  /** Interest accrued. */
  readonly CurPerrcent?: number;
  readonly CurPerrcentCur: string;
  readonly DelayedDebt?: BankAmount;
  readonly DelayedPercent?: BankAmount;
  /** Overdue interest on the overdue principal. */
  readonly PenaltyDelDebt?: BankAmount;
  readonly Documents: CreditDocumentModel[];
  readonly EarlyPay?: CreditDetailRecord['EARLYPAY'];
  readonly CashFee?: number;
  readonly ServiceFee?: number;
  readonly PenaltyDel?: number;
  readonly GracePeriod?: number | string;
  readonly FeeSummary?: Partial<BankAmount>;
  readonly DirectionId?: string | number;
  /**
   * Undefined until `setAvailableBalance` is called; the constructor doesn't do it.
   */
  AvailableBalance?: Partial<BankAmount>;

  // Up to four grace periods of a credit card. The debt of each is determined on its "fix" date.
  readonly Gp1StartDate: Date | null;
  readonly Gp1EndDate: Date | null;
  readonly Gp1FixDate: Date | null;
  readonly Gp1Amount?: BankAmount;
  /**
   * True only when the period has its start, end and fix dates and an amount, which may be 0.
   */
  readonly isGp1Info: boolean;
  /**
   * Not readonly, unlike the dates, because it is recalculated as time passes.
   */
  Gp1Percent = '';
  readonly Gp2StartDate: Date | null;
  readonly Gp2EndDate: Date | null;
  readonly Gp2FixDate: Date | null;
  readonly Gp2Amount?: BankAmount;
  readonly isGp2Info: boolean;
  Gp2Percent = '';
  readonly Gp3StartDate: Date | null;
  readonly Gp3EndDate: Date | null;
  readonly Gp3FixDate: Date | null;
  readonly Gp3Amount?: BankAmount;
  readonly isGp3Info: boolean;
  Gp3Percent = '';
  readonly Gp4StartDate: Date | null;
  readonly Gp4EndDate: Date | null;
  readonly Gp4FixDate: Date | null;
  readonly Gp4Amount?: BankAmount;
  readonly isGp4Info: boolean;
  Gp4Percent = '';
  readonly isGpAnyInfo: boolean;

  constructor(record: CreditDetailRecord) {
    // The whole sum is chosen once, so the value and the currency taken from it below belong
    // together. A debt of 0 is still an object and wins over the unused limit.
    const balance = record.SUMMARY ?? record.NOTUSECREDITLINE;
    this.Cards = rowsOf(record.CARDS);
    this.LinkedCards = CardModel.prepareData(this.Cards);
    this.ContractNo = record.NO;
    this.CreditId = record.ID?.toLowerCase();
    this.Type = record.TYPE?.toLowerCase();
    // Reads `Type`, so it must follow it. For a loan the first run of digits is taken: `CR42`
    // gives `42`, and an identifier without digits gives undefined. Any other type keeps the whole
    // lowercased identifier.
    this.ParsedCreditId =
      this.Type === ProductType.credit ? record.ID?.match(/\d+/)?.[0] : this.CreditId;
    this.PaymentType = record.PAYMENTTYPE?.toLowerCase() ?? '';
    this.Status = record.STATUS;
    this.Title = record.PROGRAMTITLE;
    this.CreateDate = parseDate(record.CREATEDATE);
    this.CloseDate = parseDate(record.CLOSEDATE);
    this.TermDay = record.TERMDAY;
    this.InterestRate = record.RATE;
    this.RateChange = record.RATECHANGE ?? 0;
    this.HasRateChange = !isNil(record.RATECHANGE);
    this.CorrespondentAccount = record.ACCOUNTNO;
    this.Number = record.CUSTACCOUNT ?? '';
    this.TotalSum = record.TOTALSUM?.VALUE ?? 0;
    this.TotalSumCur = String(record.TOTALSUM?.CURRENCY ?? '');
    this.AccountShort = record.ACCOUNTSHORT;
    this.PayDate = parseDate(record.PAYDATE);
    this.PayDateString = formatDateDots(this.PayDate);
    this.NextPaymentAmount = record.PAYSUM?.VALUE ?? 0;
    this.NextPaymentCurrency = record.PAYSUM?.CURRENCY;
    this.CurrentDebt = record.CURDEBT?.VALUE;
    this.CurrentDebtCur = record.CURDEBT?.CURRENCY;
    this.Summary = record.SUMMARY;
    this.NotUseCreditLine = record.NOTUSECREDITLINE;
    this.Balance = balance?.VALUE;
    this.Currency = String(balance?.CURRENCY ?? '');
    this.CreditLimit = record.CREDITLIMIT?.VALUE;
    this.CreditLimitCur = record.CREDITLIMIT?.CURRENCY ?? 810;
    this.CreditProgram = record.CREDITPROGRAM;
    this.Image = creditImage(record);
    this.Description = record.DESCR;
    this.CurPerrcent = record.CURPRC?.VALUE;
    // Interest without a currency of its own takes that of the balance, so `Currency` has to be
    // set before this line.
    this.CurPerrcentCur = String(record.CURPRC?.CURRENCY ?? this.Currency);
    this.DelayedDebt = record.DELAYEDDEBT;
    this.DelayedPercent = record.DELAYEDPRC;
    this.PenaltyDelDebt = record.PENALTYDELDEBT;
    this.Documents = CreditDocumentModel.prepareData(record.DOCUMENTS);
    this.EarlyPay = record.EARLYPAY;
    // `||` makes a fee of 0 undefined, so that it counts as no fee. The penalty and the grace
    // period below are treated alike.
    this.CashFee = record.CASHFEE?.VALUE || undefined;
    this.ServiceFee = record.SERVICEFEE?.VALUE || undefined;
    this.PenaltyDel = record.PENALTYDEL?.VALUE || undefined;
    this.GracePeriod = record.GRACEPERIOD || undefined;
    this.FeeSummary = record.FEESUMMARY;
    this.DirectionId = record.DIRECTIONID;

    // The order must match the tuple that `gracePeriod` returns. The three dates have the same
    // type, so the compiler would not notice if two of them were swapped.
    [this.Gp1StartDate, this.Gp1EndDate, this.Gp1FixDate, this.Gp1Amount, this.isGp1Info] =
      gracePeriod(record, 1);
    [this.Gp2StartDate, this.Gp2EndDate, this.Gp2FixDate, this.Gp2Amount, this.isGp2Info] =
      gracePeriod(record, 2);
    [this.Gp3StartDate, this.Gp3EndDate, this.Gp3FixDate, this.Gp3Amount, this.isGp3Info] =
      gracePeriod(record, 3);
    [this.Gp4StartDate, this.Gp4EndDate, this.Gp4FixDate, this.Gp4Amount, this.isGp4Info] =
      gracePeriod(record, 4);
    this.isGpAnyInfo = this.isGp1Info || this.isGp2Info || this.isGp3Info || this.isGp4Info;
    // Comes last because it reads the start and end dates set just above.
    this.calculateFreePeriodPercents();
  }

  /** Takes what the list says can be spent, unless the card is overdrawn. Nothing can be spent of a loan. */
  setAvailableBalance(amount: number | null | undefined): void {
    // Missing sums count as 0. With a limit of 100, a debt of 100 is not overdrawn and the given
    // amount is used; at 100.01 the bank's unused limit is used instead.
    const overdrawn = compareAmounts(this.Summary?.VALUE ?? 0, this.CreditLimit ?? 0) > 0;
    const ofCard = overdrawn ? this.NotUseCreditLine?.VALUE : (amount ?? undefined);
    // An empty `Currency` becomes the number 0, which `||` turns into undefined rather than
    // passing it on as a code.
    this.AvailableBalance = {
      VALUE: this.Type === ProductType.card ? ofCard : 0,
      CURRENCY: Number(this.Currency) || undefined,
    };
  }

  /**
   * The result depends on the clock: call it again to refresh the percentages of a model that is
   * kept for long.
   */
  calculateFreePeriodPercents(): void {
    this.Gp1Percent = elapsedPercent(this.Gp1StartDate, this.Gp1EndDate);
    this.Gp2Percent = elapsedPercent(this.Gp2StartDate, this.Gp2EndDate);
    this.Gp3Percent = elapsedPercent(this.Gp3StartDate, this.Gp3EndDate);
    this.Gp4Percent = elapsedPercent(this.Gp4StartDate, this.Gp4EndDate);
  }
}

function gracePeriod(record: CreditDetailRecord, number: GracePeriodNumber) {
  // Builds keys such as `GP2STARTDATE`. Only the first ten characters are parsed, so
  // `2024-03-01T23:00:00Z` is read as 1 March and its time and zone can't move it to the next day.
  const [start, end, fix] = (['START', 'END', 'FIX'] as const).map((name) =>
    parseDate(record[`GP${number}${name}DATE`]?.slice(0, 10)),
  );
  const amount = record[`GP${number}AMOUNT`];
  // Tests the amount for absence and not for zero, since a period with nothing to pay is still
  // complete.
  const isComplete = !!(start && end && fix) && !isNil(amount?.VALUE);
  // `as const` keeps this a tuple, so that each position has its own type when the constructor
  // takes it apart.
  return [start, end, fix, amount, isComplete] as const;
}
