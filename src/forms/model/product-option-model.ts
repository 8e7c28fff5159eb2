/**
 * Turns product records into flat picker options, with a short form of the number worked out once,
 * at construction.
 */
export interface ProductRecord {
  Id: string;
  Title: string;
  Number?: string;
  FormattedNumber?: string;
  Balance?: number;
  Currency?: string;
  Info?: string;
}

/** A product as an option of a picker. */
export class ProductOptionModel {
  Id?: string;
  Name?: string;
  Number?: string;
  FormattedNumber?: string;
  /** The star and the last four digits. */
  SmallNumber?: string;
  Balance?: number;
  Currency?: string;
  Info?: string;

  constructor(product?: ProductRecord) {
    if (!product) return;
    this.Id = product.Id;
    this.Name = product.Title;
    this.Number = product.Number;
    this.FormattedNumber = product.FormattedNumber;
    // "12345678" gives "*5678" and "123" gives "*123"; a missing or empty number gives an empty
    // text, not a lone star.
    this.SmallNumber = product.Number ? `*${product.Number.slice(-4)}` : '';
    this.Balance = product.Balance;
    this.Currency = product.Currency;
    this.Info = product.Info;
  }

  /**
   * An absent list stays undefined, while an empty one gives an empty array.
   */
  static prepareBaseData(products?: readonly ProductRecord[]): ProductOptionModel[] | undefined {
    return products?.map((product) => new ProductOptionModel(product));
  }
}
