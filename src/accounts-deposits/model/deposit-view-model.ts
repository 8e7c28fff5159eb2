/*
 * Prepares an opened deposit for display: it copies the model's fields, adds texts derived from
 * them and works out the rate to show. Most values are fixed when the object is built, so a
 * changed model needs a new view model. The texts about conditions come from the product and are
 * undefined until `addData` is called. For a deposit with separate rates on old and new money,
 * `getRate` relies on `getEffectiveRate` to blend the two.
 */
import { countText } from '@bank/core/dates/plural-form';
import { termBetween } from '@bank/core/dates/terms';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import { elapsedPercent } from '@bank/products/model/elapsed-percent';
import { ProductViewModel } from '@bank/products/model/product-view-model';
import { DepositModel } from './deposit-model';
import { DepositOperationModel } from './deposit-operation-model';
import { DepositProductDescription } from './deposit-product-description';
import { NewMoneyTerms, RateStep } from './deposit-records';
import { DepositAmount } from './deposit-volatile-info-model';

export class DepositViewModel extends ProductViewModel<DepositModel> {
  readonly ProfitAmount: number | null;
  readonly Percent?: number;
  readonly Duration?: number;
  /** "367 дней" */
  readonly DurationTitle: string;
  readonly Operation?: DepositOperationModel[];
  /** The share of the term that has passed, unbounded. */
  readonly RestPercent: string;
  readonly CreateDate: Date | null;
  readonly CloseDate: Date | null;
  readonly ExpDate: Date | null;
  /** "1 год 1 месяц 4 дня"; "0 дней" once the day has come. */
  readonly LeftToCloseDate: string;
  readonly ContractNo?: string;
  readonly ContractId: string;
  readonly AccountNo: string;
  readonly PercentHistory: RateStep[];
  readonly ReplenishEndDate: Date | null;
  readonly UrlContract?: string;
  readonly ContractType?: string;
  readonly DepositType?: string;
  /**
   * Unlike the readonly fields around it, this one can be written after construction, and being
   * tracked it tells its readers; the model is not changed with it.
   */
  @tracked accessor LegerBalance: number | null | undefined;
  readonly NewMoneys?: NewMoneyTerms;
  readonly ReplenishSum: DepositAmount;
  readonly PercentSum: DepositAmount;
  readonly TransactionType: TransactionTypeModel;
  /** Money can be taken from it before its end. */
  readonly ShowAvailableBalance: boolean;

  /**
   * These six stay undefined until `addData` has run.
   */
  PartialConsumptionDescription?: string;
  EarlyDissolutionDescription?: string;
  ReplenishDescription?: string;
  ConversionoperDescription?: string;
  ProlongationDescription?: string;
  PercentPaymentDescription?: string;

  constructor(model: DepositModel) {
    super(model);
    const { Duration, CreateDate, CloseDate, TransactonType } = model;
    this.Balance = model.Balance;
    this.ProfitAmount = model.ProfitAmount;
    this.Percent = model.Percent;
    this.Duration = Duration;
    this.DurationTitle = Duration ? countText(Duration, ['день', 'дня', 'дней']) : '';
    this.Operation = model.Operation;
    this.RestPercent = elapsedPercent(CreateDate, CloseDate);
    this.CreateDate = CreateDate;
    // Both names share one Date object, so changing it in place would show under either.
    this.CloseDate = this.ExpDate = CloseDate;
    // Measured from the moment of construction and not renewed afterwards; when `termBetween`
    // gives no result the text is empty.
    this.LeftToCloseDate = termBetween(new Date(), CloseDate)?.Time ?? '';
    this.ContractNo = model.ContractNo;
    this.ContractId = model.ContractId;
    this.AccountNo = model.AccountNo;
    this.PercentHistory = model.PercentHistory;
    this.ReplenishEndDate = model.ReplenishEndDate;
    this.UrlContract = model.UrlContract;
    this.ContractType = model.ContractType;
    this.DepositType = model.DepositType;
    this.AvailableBalance = model.AvailableBalance;
    this.LegerBalance = model.LegerBalance;
    this.NewMoneys = model.NewMoneys;
    // These are copies, so a change to them does not reach the model, and a missing sum becomes an
    // empty object that can be read without a check. `Operation` and `PercentHistory` above are
    // the model's own arrays.
    this.ReplenishSum = { ...model.ReplenishSum };
    this.PercentSum = { ...model.PercentSum };
    this.TransactionType = TransactonType;
    this.ShowAvailableBalance = TransactonType.Outgoing || TransactonType.Payment;
  }

  static override prepareData(models?: readonly DepositModel[] | null): DepositViewModel[] {
    return (models ?? []).map((model) => new DepositViewModel(model));
  }

  /** Takes the texts about its conditions from its product. */
  addData(product: DepositProductDescription): void {
    // Each text is replaced, so a product that lacks one clears what was there before.
    this.PartialConsumptionDescription = product.PartialConsumptionDescription;
    this.EarlyDissolutionDescription = product.EarlyDissolutionDescription;
    this.ReplenishDescription = product.ReplenishDescription;
    this.ConversionoperDescription = product.ConversionoperDescription;
    this.ProlongationDescription = product.ProlongationDescription;
    // The names differ here: the text about interest comes from the product's rate history
    // description.
    this.PercentPaymentDescription = product.PercentHistoryDescription;
  }

  /**
   * Only the presence of the record counts: with `NEWMONEY` at 0 this is still true.
   */
  hasNewMoneys(): boolean {
    return !!this.NewMoneys;
  }

  /** "11.5%"; empty when the bank names no rate. */
  getRate(): string {
    const { BASEPERSENT, NEWMONEYPERSENT } = this.NewMoneys ?? {};
    // Two rates that are both above 0 are blended. Otherwise a base rate other than 0 wins, then
    // the rate on new money, even if it is 0, and last the deposit's own `Percent`. With a base of
    // 10 and no new rate the result is "10%".
    const rate =
      BASEPERSENT && NEWMONEYPERSENT
        ? this.getEffectiveRate()
        : BASEPERSENT || (NEWMONEYPERSENT ?? this.Percent);
    // A rate of 0 is a known rate and gives "0%"; only a missing one gives an empty text.
    return isNil(rate) ? '' : `${rate}%`;
  }

  /** The average rate of old and new money, cut to hundredths; without any money, the rate on old money. */
  getEffectiveRate(): string {
    const {
      NEWMONEY = 0,
      OLDMONEY = 0,
      BASEPERSENT = 0,
      NEWMONEYPERSENT = 0,
    } = this.NewMoneys ?? {};
    const all = NEWMONEY + OLDMONEY;
    // Dividing 0 by 0 below would give NaN. The base rate is returned as it is, without being
    // brought to two decimals.
    if (!all) return String(BASEPERSENT);
    // The order of the steps decides the last digit, which has to be the bank's.
    const income = all * (BASEPERSENT / 100) + NEWMONEY * ((NEWMONEYPERSENT - BASEPERSENT) / 100);
    const rate = (income / all) * 100;
    // With 200 000 old at 10 and 100 000 new at 12, the income is 30 000 + 2 000 = 32 000 and the
    // rate 10.666…, which gives "10.66" where rounding would give "10.67".
    return (Math.floor(rate * 100) / 100).toFixed(2);
  }
}
