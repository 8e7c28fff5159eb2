import { endOfDay, startOfDay } from '@bank/core/dates/calendar';
import { DateRange } from '@bank/core/dates/date-range';
import { SelfEmployedIncomeRequest } from './records';

/** Asks for the receipts of a period. */
export class SelfEmployedIncomeRequestModel {
  dateRange = DateRange.getLastMonth();
  /** The titles of the preset periods on offer. */
  ranges: string[] = [];
  search = '';

  constructor(readonly inn: string) {}

  /** Widens the period to whole days, in the range itself: whoever goes on using that gives a copy. */
  toDto(): SelfEmployedIncomeRequest {
    const range = this.dateRange;
    range.From = startOfDay(range.From ?? new Date());
    range.To = endOfDay(range.To ?? new Date());
    return { inn: this.inn, from: range.From.toISOString(), to: range.To.toISOString() };
  }
}
