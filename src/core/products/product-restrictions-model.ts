import { toArrayIfObject } from '../utils/object-utils';

/** The bank's answer about the money on an account that can't be spent. */
export interface ProductRestrictionsRecord {
  CURRENCY?: string;
  DEBT_SUM?: number;
  QUALITYRESULT?: { STATE?: string };
  RESTRICTIONS?: ProductRestrictionRecord[] | ProductRestrictionRecord;
}

export interface ProductRestrictionRecord {
  DESC?: string;
  TYPE?: string;
  VALUE?: number;
}

/** One reserved sum. */
export class ProductRestrictionItem {
  constructor(
    readonly Desc?: string,
    readonly Type?: string,
    readonly Value?: number,
  ) {}

  static prepareData(records: readonly ProductRestrictionRecord[]): ProductRestrictionItem[] {
    return records.map(({ DESC, TYPE, VALUE }) => new ProductRestrictionItem(DESC, TYPE, VALUE));
  }
}

export class ProductRestrictionsModel {
  readonly Currency?: string;
  /** Spending above the balance. */
  readonly Debt_sum?: number;
  readonly Qualityresult: { State?: string };
  readonly Restrictions: ProductRestrictionItem[];

  constructor(record: ProductRestrictionsRecord) {
    this.Currency = record.CURRENCY;
    this.Debt_sum = record.DEBT_SUM;
    this.Qualityresult = { State: record.QUALITYRESULT?.STATE };
    // A single one may come without its list.
    this.Restrictions = ProductRestrictionItem.prepareData(toArrayIfObject(record.RESTRICTIONS));
  }
}
