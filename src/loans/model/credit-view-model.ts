/*
 * Prepares a loan or a credit card for the screens in stages. The constructor copies the model's
 * figures, words the title and the time that is left, and wraps the account, schedule and linked
 * cards. Later `setCreditInfo` brings the details, and `setAccount` the account for repayment;
 * both build `Table` anew from the details and account known by then. The payment and remaining
 * time flags are worked out from the details together with the title made at construction.
 */
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { AccountViewModel } from '@bank/accounts-deposits/model/account-view-model';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import {
  addCalendarMonths,
  addDays,
  fullDaysBetween,
  fullMonthsBetween,
} from '@bank/core/dates/calendar';
import { countText } from '@bank/core/dates/plural-form';
import { BankAmount } from '@bank/core/money/bank-amount';
import { ProductType } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { isNil } from '@bank/core/utils/values';
import { ProductViewModel } from '@bank/products/model/product-view-model';
import { CreditDetailItems } from './credit-detail-items';
import { CreditDetailModel } from './credit-detail-model';
import { CreditModel } from './credit-model';
import { CreditScheduleItem, CreditScheduleRowViewModel } from './credit-schedule-models';

/** What stands before a programme's title that doesn't say what it is. */
const kindNames: Record<string, string | undefined> = {
  [ProductType.credit]: 'Кредит',
  [ProductType.card]: 'Кредитная карта',
};

/** A loan or a credit card as screens show it; its details and its schedule join it later. */
export class CreditViewModel extends ProductViewModel<CreditModel> {
  readonly NextPaymentAmount: number;
  readonly NextPaymentCurrency?: number;
  readonly CloseDate: Date | null;
  readonly CreateDate: Date | null;
  readonly ContractNo?: string;
  readonly Type?: string;
  readonly IsCard: boolean;
  readonly PayDate: Date | null;
  readonly FormattedNumber?: string;
  readonly TotalSum: number;
  readonly CurrentDebt: number;
  readonly CreditLimit: number;
  readonly IsClosed: boolean;
  readonly ParsedCreditId: string;
  readonly CreditId: string;
  readonly Summary?: BankAmount;
  readonly DirectionId?: string | number;
  readonly NotUseCreditLine?: BankAmount;
  /** "16.4%", or empty. */
  readonly InterestRate: string;
  readonly RateChange: string;
  /** "1 год 2 месяца 13 дней" */
  readonly RemainsTimeTitle?: string;
  /** The share of the term that has passed, at most "100". */
  RestPercent?: string;
  readonly LinkedCards?: CardViewModel[];
  Account?: AccountViewModel;

  @tracked accessor Schedule: CreditScheduleRowViewModel[] = [];
  @tracked accessor CreditDetailedInfo: CreditDetailModel | undefined;
  @tracked accessor Table: CreditDetailItems | undefined;
  /**
   * Becomes true for a loan once its details arrive; for a card it stays undefined.
   */
  @tracked accessor HasEarlyPay: boolean | undefined;
  @tracked accessor IsShowPayment: boolean | undefined;
  @tracked accessor IsShowRemainsTime: boolean | undefined;
  @tracked accessor IsShowAbout: boolean | undefined;

  constructor(model: CreditModel) {
    super(model);
    this.NextPaymentAmount = model.NextPaymentAmount;
    this.NextPaymentCurrency = model.NextPaymentCurrency;
    this.CloseDate = model.CloseDate;
    this.CreateDate = model.CreateDate;
    this.ContractNo = model.ContractNo;
    this.Type = model.Type;
    this.IsCard = model.Type === ProductType.card;
    this.PayDate = model.PayDate;
    this.FormattedNumber = model.FormattedNumber;
    this.TotalSum = model.TotalSum;
    this.CurrentDebt = model.CurrentDebt;
    this.CreditLimit = model.CreditLimit;
    this.IsClosed = model.IsClosed;
    this.ParsedCreditId = model.ParsedCreditId;
    this.CreditId = model.CreditId;
    this.Summary = model.Summary;
    this.AvailableBalance = model.AvailableBalance;
    this.DirectionId = model.DirectionId;
    this.Balance = model.Balance;
    this.NotUseCreditLine = model.NotUseCeditLine;
    // A rate of 0 is left empty here, while the next line shows a 0 as "0%" and leaves out only an
    // absent value.
    this.InterestRate = model.InterestRate ? `${model.InterestRate}%` : '';
    this.RateChange = isNil(model.RateChange) ? '' : `${model.RateChange}%`;
    // Must come after `IsClosed` is set, because the method reads it to choose its text.
    this.RemainsTimeTitle = this.getRemainsTimeTitle(model.CreateDate, model.TermDay);
    this.Account = model.Account && new AccountViewModel(model.Account);
    this.setSchedule(model.Schedule);

    // A type other than these two has no kind name, and the title stays as the base class left it.
    const kind = kindNames[model.Type ?? ''];
    if (kind) {
      const title = model.Title ?? '';
      // A loan titled "На ремонт" becomes "Кредит На ремонт", while "Потребительский кредит"
      // already says it and stays. An empty title stays empty, too.
      const saysIt = !title || title.toLowerCase().includes(kind.toLowerCase());
      this.Title = saysIt ? title : `${kind} ${title}`;
    }

    this.LinkedCards = CardViewModel.prepareData(model.LinkedCards?.filter((card) => !!card));
    for (const card of this.LinkedCards ?? []) {
      // The picture that came with the loan wins; without an address for it, the card keeps its
      // own.
      card.ImageSrc = bankAddress(model.LinkedCardsImage || undefined) ?? card.ImageSrc;
    }
  }

  static override prepareData(models?: readonly CreditModel[] | null): CreditViewModel[] {
    return (models ?? []).map((model) => new CreditViewModel(model));
  }

  /**
   * Joins the details to the loan. The available balance goes into `detail` first, so that the
   * table is built from a detail that already has it. The short account and the programme are also
   * written back to the shared model.
   */
  setCreditInfo(detail: CreditDetailModel, phoneRows = false): void {
    const isLoan = this.Type === ProductType.credit;
    // Both kinds need a payment date. A loan then shows its payment whatever the amount, a card
    // only when there is something to pay.
    const showPayment =
      !!detail.PayDateString && (isLoan || (this.IsCard && detail.NextPaymentAmount > 0));
    // An empty or absent title hides the block; the text for a repaid loan is not empty, so it
    // shows.
    const showRemainsTime = isLoan && !!this.RemainsTimeTitle;
    detail.setAvailableBalance(this.AvailableBalance);
    this.Table = new CreditDetailItems(detail, phoneRows, this.Account);
    this.CreditDetailedInfo = detail;
    this.Model.AccountShort = detail.AccountShort;
    this.Model.CreditProgram = detail.CreditProgram;
    if (isLoan) this.HasEarlyPay = true;
    this.IsShowPayment = showPayment;
    this.IsShowRemainsTime = showRemainsTime;
    this.IsShowAbout = showPayment || showRemainsTime;
  }

  /** The account that repays it, which the table then leads to. */
  setAccount(account: AccountModel | undefined): void {
    // An undefined account clears the former one, and the table is rebuilt without it.
    this.Account = account && new AccountViewModel(account);
    this.Table = new CreditDetailItems(this.CreditDetailedInfo, true, this.Account);
  }

  /**
   * Row view models copy `Type` when they are made, so `markSchedule` has to run on the items
   * before this call; marking them later wouldn't reach the screen's rows.
   */
  setSchedule(rows?: readonly CreditScheduleItem[]): void {
    this.Schedule = CreditScheduleRowViewModel.prepareData(rows);
  }

  /** The term that is left by the calendar, its empty parts left out. Also sets `RestPercent`. */
  getRemainsTimeTitle(createDate?: Date | null, termDays?: number): string | undefined {
    // A term of 0 stops here as well, which keeps it out of the division below. `RestPercent`
    // isn't touched in this case.
    if (!createDate || !termDays) return undefined;
    const now = new Date();
    const end = addDays(createDate, termDays);
    const passed = (wholeDays(createDate, now) / termDays) * 100;
    // With 30 of 120 days gone this is "25". A negative term counts as fully passed.
    this.RestPercent = String(termDays < 0 ? 100 : Math.min(100, Math.round(passed)));
    // The end must be at least a whole day behind to get here; an end that passed within the last
    // day falls to the next check and gives an empty title.
    if (termDays < 0 || wholeDays(now, end) < 0) return this.IsClosed ? 'Кредит погашен' : '';
    if (end <= now) return '';

    // Each part is counted from where the previous one ended, since months differ in length. From
    // 10 March 2024 to the same hour on 23 May 2025 there are 14 full months, so 1 year; from 10
    // March 2025 there are 2 months, and from 10 May 2025 there are 13 days.
    const years = Math.floor(fullMonthsBetween(now, end) / 12);
    const afterYears = addCalendarMonths(now, 12 * years);
    const months = fullMonthsBetween(afterYears, end);
    const days = fullDaysBetween(addCalendarMonths(afterYears, months), end);
    // With less than a day left all three parts are 0 and the title is empty, which hides the
    // remaining time.
    return (
      (years ? `${countText(years, ['год', 'года', 'лет'])} ` : '') +
      (months ? `${countText(months, ['месяц', 'месяца', 'месяцев'])} ` : '') +
      (days ? countText(days, ['день', 'дня', 'дней']) : '')
    );
  }
}

/** Whole days in either direction, cut towards zero. */
function wholeDays(from: Date, to: Date): number {
  // The earlier date goes first in both branches, and the sign is put on afterwards. Half a day
  // back therefore gives a zero, which isn't below 0.
  return to < from ? -fullDaysBetween(to, from) : fullDaysBetween(from, to);
}
