import { Observable } from 'rxjs';
import { countText } from '@bank/core/dates/plural-form';
import { addAmounts, roundAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { bankAddress } from '@bank/core/requests/bank-address';
import { CoreConstants } from '@bank/core/requests/core-constants';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { isNil } from '@bank/core/utils/values';
import { AccountModel } from './account-model';
import { DepositProductDescription } from './deposit-product-description';
import { DepositAllMoney, DepositIncome, RateStep } from './deposit-records';

/** The bank's forecast for an amount of the product with this code. */
export type IncomeCalculator = (amount: number, contractType: string) => Observable<DepositIncome>;

export interface MoneyPart {
  amount: number;
  /** Without kopecks, and so that the parts still add up to the amount. */
  whole: number;
  percent?: number;
  income: number;
}

// The description's fields are copied onto the model as they are.
const Described = class {} as new () => Omit<
  DepositProductDescription,
  'ShrtDescription' | 'PercentHistory'
>;

/** A deposit that the bank offers, with the income that the amount chosen last would bring. */
export class DepositProductModel extends Described {
  readonly Id: string;
  readonly ShortDescription?: string;
  readonly PercentHistory: RateStep[];
  /** Is in the filter's currency. */
  Enabled = true;
  /** Matches the rest of the filter. */
  Active = false;
  /** The bank is calculating the income. */
  @tracked accessor loading = false;
  /** By rate period. */
  @tracked accessor Income: number[] = [];
  @tracked accessor OldMoneyAmount = 0;
  @tracked accessor NewMoney = 0;
  @tracked accessor OldMoneyIncome = 0;
  @tracked accessor NewMoneyIncome = 0;
  @tracked accessor TotalIncome = 0;

  constructor({
    ShrtDescription,
    PercentHistory,
    ...fields
  }: Partial<DepositProductDescription> = {}) {
    super();
    Object.assign(this, fields);
    this.Id = fields.ContractType ?? '';
    this.ShortDescription = ShrtDescription;
    this.PercentHistory = rowsOf(PercentHistory);
    this.Logo = bankAddress(fields.Logo);
    this.LogoSmall = bankAddress(fields.LogoSmall);
    this.URL_DEFAULT = bankAddress(fields.URL_DEFAULT);
    this.URL_DEFAULT_S = bankAddress(fields.URL_DEFAULT_S);
  }

  static prepareData(
    descriptions?: readonly DepositProductDescription[] | null,
  ): DepositProductModel[] {
    return (descriptions ?? []).map((description) => new DepositProductModel(description));
  }

  /** The rate on money that is new to the bank. */
  get NewMoneyPercent(): number {
    return Number((Number(this.Percent ?? 0) + Number(this.PercentNewMoney ?? 0)).toFixed(2));
  }

  /** "367 дней" */
  get DurationTitle(): string {
    return this.Duration ? countText(this.Duration, ['день', 'дня', 'дней']) : '';
  }

  /** The old and the new part of the amount; an empty one is left out. */
  get moneyParts(): MoneyPart[] {
    const [old, fresh] = [this.OldMoneyAmount, this.NewMoney];
    const wholeFresh = Math.trunc(fresh);
    const wholeOld = Math.trunc(addAmounts(old, fresh)) - wholeFresh;
    return [
      { amount: old, whole: wholeOld, percent: this.Percent, income: this.OldMoneyIncome },
      {
        amount: fresh,
        whole: wholeFresh,
        percent: this.NewMoneyPercent,
        income: this.NewMoneyIncome,
      },
    ].filter(({ amount }) => amount);
  }

  /** New money earns more than old; `OldMoney` 0 says so, too. */
  hasOldMoney(): boolean {
    return !isNil(this.OldMoney);
  }

  /** Whether this account is in the deposit's currency. The rouble has two codes. */
  isInCurrencyOf(account: AccountModel): boolean {
    const nameOf = (code: string | number = 810): string =>
      CoreConstants.NameByCode[code] ?? String(code);
    return nameOf(account.Currency) === nameOf(this.Currency);
  }

  lastDayOf(period: RateStep): number {
    return period.TO ?? this.Duration ?? 0;
  }

  setClientMoney({ ALLMONEY, OLDMONEY }: DepositAllMoney): void {
    this.AllMoney = ALLMONEY ?? 0;
    this.OldMoney = OLDMONEY ?? 0;
  }

  /** As much of the amount counts as new as the client has brought to the bank. */
  split(amount: number): void {
    if (!this.hasOldMoney()) return;
    const brought = Math.max(0, addAmounts(this.AllMoney ?? 0, -(this.OldMoney ?? 0)));
    const fresh = roundAmount(Math.min(amount, brought));
    this.NewMoney = fresh;
    this.OldMoneyAmount = addAmounts(amount, -fresh);
  }

  /** Takes the bank's figures; an entry that it leaves out is 0. */
  setIncome({ PRCRANGE, PRCSUM }: DepositIncome): void {
    const sumAt = (index: number): number => rowsOf(PRCRANGE).at(index)?.SUM ?? 0;
    if (this.hasOldMoney()) [this.OldMoneyIncome, this.NewMoneyIncome] = [sumAt(0), sumAt(1)];
    else this.Income = this.PercentHistory.map((_, index) => sumAt(index));
    this.TotalIncome = PRCSUM ?? 0;
  }
}
