/** Whose rates they are, and for what kind of money. */
export enum RateGroupType {
  CentralBank = 0,
  /** The bank's, for exchange between accounts. */
  LUV = 9,
  /** The bank's, for exchange at a cash desk. */
  CashLUV = 17,
}

/** One direction of an exchange. */
export interface CurrencyRateItem {
  RateGroupId: number;
  /** Numeric codes; 810 for the rouble. */
  FromCurrency: number;
  ToCurrency: number;
  /** From the rouble: what one unit of the currency costs. */
  FromAmount: number;
  /** To the rouble: what one unit of the currency brings. */
  ToAmount: number;
}

/** A rate of the client's own. */
export interface IndividualRateItem {
  CURRENCYCODE: number | string;
  /** What the bank does. */
  OPERATION: 'BUY' | 'SALE';
  VAL: number | string;
}
