/** The money on a product, in its currency. An amount that the bank doesn't tell is absent. */
export interface ProductBalance {
  /** The numeric currency code. */
  Currency: string;
  /** What can be spent. */
  Balance?: number;
  AvailableBalance?: number;
  /** With reserved sums and money that can't be spent yet. */
  LedgerBalance?: number;
}
