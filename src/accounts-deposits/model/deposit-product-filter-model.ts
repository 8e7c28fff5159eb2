/*
 * Decides which of the offered deposits fit the client's filter and puts an income on each of
 * them. A run of `applyFilter` happens on construction and after each pause in the form's changes:
 * it marks and estimates all the products at once, publishes the matching ones and then asks the
 * calculator, if there is one, about those alone. The products are shared mutable objects, so
 * estimates and later answers land in the same instances that both lists hold. `stop` has to be
 * called at the end, as it drops the form subscription and the requests under way.
 */
import { catchError, debounceTime, EMPTY, filter, Subscription, tap } from 'rxjs';
import { addAmounts, compareAmounts, roundAmount } from '@bank/core/money/kopecks';
import { tracked } from '@bank/core/reactive/tracked';
import { isNil } from '@bank/core/utils/values';
import {
  DepositFilter,
  DepositFilterOptions,
  DepositProductFilterFormModel,
} from './deposit-product-filter-form-model';
import { DepositProductModel, IncomeCalculator } from './deposit-product-model';

/** For so many ms after the client's last change nothing is calculated. */
export const CALCULATION_DELAY = 500;

/** The bank's whole offer, and those of its products that match the client's filter, each with its income. */
export class DepositProductFilterModel {
  readonly AllItems: DepositProductModel[];
  readonly Filter: DepositProductFilterFormModel;
  /** The smallest opening amount in the filter's currency. */
  readonly minRemainMinVal: { value?: number; currency?: number };
  @tracked accessor FilteredItems: DepositProductModel[] = [];

  private readonly _changes: Subscription;
  private _calculations = new Subscription();

  /** Without a calculator the incomes stay estimates. */
  constructor(
    products: DepositProductModel[],
    private readonly _calculator?: IncomeCalculator,
  ) {
    const options = DepositProductFilterModel.calculateFilterOptions(products);
    this.AllItems = products;
    this.Filter = new DepositProductFilterFormModel(options);
    this.minRemainMinVal = { value: options.minAmount, currency: options.currencies.at(0) };
    this._changes = this.Filter.Form.valueChanges
      .pipe(debounceTime(CALCULATION_DELAY))
      .subscribe(() => this.applyFilter());
    // `valueChanges` is silent until something changes, so the first run is made by hand; without
    // it the list would stay empty until the client touched the form.
    this.applyFilter();
  }

  /**
   * An empty field counts as 0, so the estimates always have a number to work with.
   */
  get filterAmount(): number {
    return this.Filter.getFormValue<number>('Amount') || 0;
  }

  static calculateFilterOptions(products: readonly DepositProductModel[]): DepositFilterOptions {
    // Products without a currency add nothing here. The set keeps the order of first appearance,
    // which makes the first entry the currency that the form starts with and that the minimum
    // below is taken from.
    const currencies = [...new Set(products.flatMap((product) => product.Currency || []))];
    const minimums = products
      .filter((product) => product.Currency === currencies.at(0))
      .flatMap((product) => product.MinRemain ?? []);
    // `Math.min` of nothing is Infinity, hence the check for an empty list. A minimum of 0 counts
    // as a real one, while a term of 0 days was already dropped like a missing one.
    return {
      minAmount: minimums.length ? Math.min(...minimums) : undefined,
      terms: [...new Set(products.flatMap((product) => product.Duration || []))].sort(
        (first, second) => second - first,
      ),
      currencies,
    };
  }

  /** An estimate; it also leaves the income of each rate period in the product. */
  static calculateDepositTotalIncome(
    product: DepositProductModel,
    amount: number,
    isNewMoney = false,
  ): number {
    const newMoneyRate = product.PercentNewMoney ? product.NewMoneyPercent : 0;
    const incomes = product.PercentHistory.map((period, index, periods) => {
      // `lastDayOf` counts from the start of the term, so the end of the former period is
      // subtracted: periods ending on days 91 and 367 last 91 and 276 days. This relies on the
      // periods being in order.
      const days = product.lastDayOf(period) - (index ? product.lastDayOf(periods[index - 1]) : 0);
      // With capitalization the days become begun months of 31 days: 100 000 at 12% for 91 days
      // gives 3 months and 100 000 × 1.01³ − 100 000 = 3030.10. Without it, 100 000 at 10% for 91
      // days gives 2493.15. Each period is rounded before the sum, so the parts shown add up to
      // the total.
      return roundAmount(
        product.DepCapital
          ? amount * (1 + (0.01 * period.VALUE) / 12) ** Math.ceil(days / 31) - amount
          : ((amount * (isNewMoney ? newMoneyRate : period.VALUE) * days) / 365) * 0.01,
      );
    });
    product.Income = incomes;
    return addAmounts(...incomes);
  }

  /** The bank's answers to a former run count no more. */
  applyFilter(): void {
    // This has to precede the new requests: unsubscribing runs the `finalize` of the old ones,
    // which sets `loading` to false and would otherwise clear the mark of the new run. A closed
    // subscription also cancels whatever is added to it, so a fresh one is needed.
    this._calculations.unsubscribe();
    this._calculations = new Subscription();
    const wanted = this.Filter.toModel();
    for (const product of this.AllItems) {
      product.Enabled = product.Currency === wanted.Currency;
      product.Active = matches(product, wanted);
      estimate(product, this.filterAmount);
    }
    this.FilteredItems = this.AllItems.filter((product) => product.Enabled && product.Active);
    // The requests start only after the estimates are in place, because an answer overwrites them.
    for (const product of this.FilteredItems) this._calculate(product);
  }

  stop(): void {
    this._changes.unsubscribe();
    this._calculations.unsubscribe();
  }

  /** Where the bank gives no figures, the estimate stands. */
  private _calculate(product: DepositProductModel): void {
    if (!this._calculator) return;
    // Set before subscribing: a calculator that answers at once runs `finalize` during the
    // subscription, and setting the mark afterwards would leave it on. Completion, failure and
    // cancelling all switch it off.
    product.loading = true;
    this._calculations.add(
      this._calculator(this.filterAmount, product.Id)
        .pipe(
          filter((income) => !isNil(income?.PRCSUM)),
          catchError(() => EMPTY),
          tap({ finalize: () => (product.loading = false) }),
        )
        .subscribe((income) => product.setIncome(income)),
    );
  }
}

function matches(product: DepositProductModel, wanted: DepositFilter): boolean {
  const days = product.Duration ?? 0;
  // Without an amount, or with 0, no product matches at all, whereas an empty term or an unticked
  // box restricts nothing. Both ends of the range are inclusive: from 181 to 367 days takes in a
  // deposit of 367 days and leaves out one of 91. A product without a term counts as 0 days.
  return (
    !!wanted.Amount &&
    compareAmounts(product.MinRemain ?? 0, wanted.Amount) <= 0 &&
    (!wanted.TermTo || days <= wanted.TermTo) &&
    (!wanted.TermFrom || days >= wanted.TermFrom) &&
    (!wanted.Replenish || product.Replenish) &&
    (!wanted.Partialconsumption || product.PartialConsumption)
  );
}

function estimate(product: DepositProductModel, amount: number): void {
  const incomeOf = (part: number, isNew = false): number =>
    DepositProductFilterModel.calculateDepositTotalIncome(product, part, isNew);
  if (!product.hasOldMoney()) {
    product.TotalIncome = incomeOf(amount);
    return;
  }
  // The split comes first, as the next two lines read the parts that it stores. For an amount of
  // 500 000, with 300 000 at the bank of which 100 000 is old, 200 000 counts as new and 300 000
  // as old.
  product.split(amount);
  product.OldMoneyIncome = incomeOf(product.OldMoneyAmount);
  product.NewMoneyIncome = incomeOf(product.NewMoney, true);
  product.TotalIncome = addAmounts(product.OldMoneyIncome, product.NewMoneyIncome);
}
