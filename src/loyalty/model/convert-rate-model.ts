import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface ConvertRateRecord {
  min_amount?: number;
  max_amount?: number;
  rate?: number;
}

const NO_BOUND = 999_999_999;

/** What a bonus is worth in roubles, for so many bonuses; both bounds belong to the band. */
export class ConvertRateModel {
  readonly MinAmount: number;
  readonly MaxAmount: number;
  readonly Rate: number;

  constructor({ min_amount, max_amount, rate }: ConvertRateRecord) {
    this.MinAmount = parseAmount(min_amount);
    this.MaxAmount = parseAmount(max_amount || NO_BOUND);
    this.Rate = Math.max(0, parseAmount(rate));
  }

  /** Nothing for a list that is missing or empty. */
  static prepareData(list: Rows<ConvertRateRecord>): ConvertRateModel[] | undefined {
    const records = rowsOf(list);
    return records.length ? records.map((record) => new ConvertRateModel(record)) : undefined;
  }
}

/** The bands of a conversion, in the order in which they are tried. */
export interface ConvertRateInfo {
  ConvertRate?: ConvertRateModel[];
  /** Markup. */
  Descr?: string;
}
