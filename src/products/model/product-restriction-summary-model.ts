/*
 * Copies an account's restrictions into fields that are not reassigned, and works out their total
 * once, in the constructor.
 */
import { addAmounts } from '@bank/core/money/kopecks';
import {
  ProductRestrictionItem,
  ProductRestrictionsModel,
} from '@bank/core/products/product-restrictions-model';

/** The sums reserved on an account, with their total. */
export class ProductRestrictionSummaryModel {
  readonly Currency?: string;
  /** Spending above the balance. */
  readonly Debt_sum?: number;
  readonly Qualityresult: { State?: string };
  readonly Restrictions: ProductRestrictionItem[];
  readonly RestrictionsSum: number;

  constructor(source: ProductRestrictionsModel) {
    this.Currency = source.Currency;
    this.Debt_sum = source.Debt_sum;
    this.Qualityresult = { State: source.Qualityresult.State };
    // A copy, so that rows added to the source later cannot make this list disagree with the total
    // below.
    this.Restrictions = [...source.Restrictions];
    // An item without a Value counts as 0.
    this.RestrictionsSum = addAmounts(...this.Restrictions.map(({ Value }) => Value ?? 0));
  }
}
