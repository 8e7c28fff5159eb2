/*
 * Copies a month's sums from the record and derives a title from `date`.
 */
import { MonthNames } from '@bank/core/dates/date-format-utils';
import { SelfEmployedIncomeForPeriodRecord } from './records';

/** The income of one month. */
export class SelfEmployedIncomeForPeriodModel {
  readonly currency = '810';
  readonly totalAmount: number;
  readonly tax: number;
  readonly canceledTotalAmount: number;
  /** Доход за март */
  readonly dateTitle: string;

  constructor(
    record: SelfEmployedIncomeForPeriodRecord,
    readonly date: Date,
  ) {
    this.totalAmount = record.totalAmount;
    this.tax = record.tax;
    this.canceledTotalAmount = record.canceledTotalAmount;
    // `getMonth()` counts from 0, as the list of names does: 2 gives «март», in lower case inside
    // the phrase.
    this.dateTitle = `Доход за ${MonthNames[date.getMonth()].toLowerCase()}`;
  }
}
