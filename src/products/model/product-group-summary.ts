/*
 * Sums up a group of products for its heading: how many there are and what they hold in each
 * currency. The count is fixed at construction, while the totals are worked out then and again on
 * request, since balances may arrive later.
 */
import { countText, NounForms } from '@bank/core/dates/plural-form';
import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { Money } from '@bank/core/money/money';
import { ProductGroup } from '@bank/core/products/product-enums';
import { tracked } from '@bank/core/reactive/tracked';
import { Group, groupConsecutive } from '@bank/core/utils/lists';

/**
 * The forms for 1, 2 and 5 items, in that order.
 */
export const ProductNouns: Readonly<Record<ProductGroup, NounForms>> = {
  [ProductGroup.account]: ['счет', 'счета', 'счетов'],
  [ProductGroup.card]: ['карта', 'карты', 'карт'],
  [ProductGroup.deposit]: ['вклад', 'вклада', 'вкладов'],
  [ProductGroup.credit]: ['кредит', 'кредита', 'кредитов'],
};

export interface SummedProduct {
  Currency: string;
  Balance?: number | string | null;
}

/** One group of products with what they hold together. */
export class ProductGroupSummary<Item extends SummedProduct = SummedProduct> {
  /** One total a currency, roubles first. A balance that is not known adds nothing. */
  @tracked accessor Balances: Money[] = [];
  readonly Show: boolean;
  /** "2 счета на ", for the balances to follow. */
  readonly ItemsCount?: string;

  constructor(
    readonly Items: Item[],
    group?: ProductGroup,
  ) {
    // Only a group of accounts that isn't empty is marked to be shown; other groups still get
    // their count.
    this.Show = group === ProductGroup.account && Items.length > 0;
    if (group && Items.length) {
      this.ItemsCount = `${countText(Items.length, ProductNouns[group])} на `;
    }
    this.recalculate();
  }

  /** For when balances have arrived. */
  recalculate(): void {
    // Changing an item's balance doesn't update the totals by itself. A new array is assigned,
    // which is what the tracked field notices.
    this.Balances = this.calculate();
  }

  calculate(): Money[] {
    return this.setRurAtBegin(groupConsecutive(this.Items, (item) => item.Currency)).map(
      ({ Key, Values }) =>
        new Money(addAmounts(...Values.map((item) => parseAmount(item.Balance))), Key),
    );
  }

  /**
   * Other currencies keep their order: 840, 810, 978 becomes 810, 840, 978.
   */
  setRurAtBegin(groups: readonly Group<Item, string>[]): Group<Item, string>[] {
    return [
      ...groups.filter(({ Key }) => Key === '810'),
      ...groups.filter(({ Key }) => Key !== '810'),
    ];
  }
}
