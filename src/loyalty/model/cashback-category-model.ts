import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { cssUrl } from '@bank/core/utils/css-url';

export interface CashbackCategoryRecord {
  option_id: string | number;
  option_title?: string;
  option_logo?: string;
  option_rate?: number;
  option_descr?: string;
}

/** A category of increased cashback that an account may take. */
export class CashbackCategoryModel {
  readonly CategoryId: string | number;
  readonly Label: string;
  readonly Logo?: string;
  /** In percent. */
  readonly Rate?: number;
  /** The logo, ready for a style. */
  readonly picturePath?: string;
  /** Markup. */
  readonly CategoryDescription?: string;

  constructor(record: CashbackCategoryRecord) {
    this.CategoryId = record.option_id;
    this.Label = record.option_title ?? '';
    this.Logo = record.option_logo;
    this.picturePath = cssUrl(record.option_logo) ?? undefined;
    this.Rate = record.option_rate;
    this.CategoryDescription = record.option_descr;
  }

  /** Nothing for a list that is missing or empty. */
  static prepareData(list: Rows<CashbackCategoryRecord>): CashbackCategoryModel[] | undefined {
    const records = rowsOf(list);
    return records.length ? records.map((record) => new CashbackCategoryModel(record)) : undefined;
  }
}
