import {
  addCalendarMonths,
  addDays,
  daysBetween,
  endOfDay,
  startOfDay,
  startOfMonth,
} from './calendar';
import { dayWordOrDate, formatDateCompact } from './date-format-utils';
import { parseDate } from './read-date';

export interface DateRangeOptions {
  from?: Date | string | null;
  to?: Date | string | null;
}

/** The period of a history, statement or report. A missing end leaves it open on that side. */
export class DateRange {
  From: Date | undefined;
  /** The last millisecond of the last day. */
  To: Date | undefined;
  /** A text that the holder of the range may show for it. */
  Value?: string;

  constructor({ from, to }: DateRangeOptions = {}) {
    this.From = parseDate(from) ?? undefined;
    const last = parseDate(to);
    this.To = last ? endOfDay(last) : undefined;
  }

  /** From today's day number in the previous month, or that month's last day, to today. */
  static getLastMonth(): DateRange {
    return DateRange.getLastCountMonths(1);
  }

  /** Today and the six days before. */
  static getLastWeek(): DateRange {
    return upToToday((today) => addDays(today, -6));
  }

  /** From this time yesterday to the end of today. */
  static getCurrentDay(): DateRange {
    const now = new Date();
    return new DateRange({ from: addDays(now, -1), to: now });
  }

  static getCurrentMonth(): DateRange {
    return upToToday(startOfMonth);
  }

  static getPrevMonth(): DateRange {
    const last = addDays(startOfMonth(new Date()), -1);
    return new DateRange({ from: startOfMonth(last), to: last });
  }

  static getLastYear(): DateRange {
    return upToToday((today) => addDays(today, -365));
  }

  static getLastCountMonths(count: number): DateRange {
    return upToToday((today) => addCalendarMonths(today, -count));
  }

  /** Whether both ranges begin on the same day and end on the same day; each needs both dates. */
  static compareDatesRenge(first: DateRange, second: DateRange): boolean {
    return (
      formatDateCompact(first.From) === formatDateCompact(second.From) &&
      formatDateCompact(first.To) === formatDateCompact(second.To)
    );
  }

  /** Whether a day, or every day of another range, lies in this one. */
  isInRange(dates: Date | DateRange): boolean {
    const [from, to] = dates instanceof DateRange ? [dates.From, dates.To] : [dates, dates];
    const begins = !this.From || (!!from && daysBetween(this.From, from) >= 0);
    const ends = !this.To || (!!to && daysBetween(to, this.To) >= 0);
    return begins && ends;
  }

  /** One range a day, in order; at least one. */
  getDailyRanges(): DateRange[] {
    const [from, to] = this._bounds();
    return Array.from({ length: Math.max(0, daysBetween(from, to)) + 1 }, (_, index) => {
      const day = addDays(from, index);
      return new DateRange({ from: day, to: day });
    });
  }

  /** Two ranges that meet at the date, which belongs to the second one unless told otherwise. */
  splitByDate(date: Date, dateInFirst = false): [DateRange, DateRange] {
    if (!this.isInRange(date)) throw new Error('Дата не входит в текущий диапазон');
    const second = startOfDay(dateInFirst ? addDays(date, 1) : date);
    return [
      new DateRange({ from: this.From, to: addDays(second, -1) }),
      new DateRange({ from: second, to: this.To }),
    ];
  }

  /**
   * Consecutive pieces, each ending the given number of days after its start. The next one starts
   * on the following day, or on that same day with `noGap`.
   */
  splitDateRange(days = 30, noGap = false): DateRange[] {
    const [from, to] = this._bounds();
    const pieces: DateRange[] = [];
    let start = from;
    let end = addDays(start, days);
    while (daysBetween(end, to) > 0) {
      pieces.push(new DateRange({ from: start, to: end }));
      start = startOfDay(noGap ? end : addDays(end, 1));
      end = addDays(start, days);
    }
    return [...pieces, new DateRange({ from: start, to })];
  }

  /** The days as YYYYMMDD, one after the other. */
  toString(): string {
    return [this.From, this.To].map((date) => (date ? formatDateCompact(date) : '')).join('');
  }

  /** "01.03.2024 - 31.03.2024", with "Сегодня" for today unless the day word is switched off. */
  toTitleString(withDayWord = true): string {
    const from = this.From ? dayWordOrDate(this.From, withDayWord) : '...';
    return this.To ? `${from} - ${dayWordOrDate(this.To, withDayWord)}` : `${from}- ...`;
  }

  private _bounds(): [Date, Date] {
    if (!this.From || !this.To) throw new Error('У периода нет начала или конца');
    return [this.From, this.To];
  }
}

function upToToday(start: (today: Date) => Date): DateRange {
  const today = startOfDay(new Date());
  return new DateRange({ from: start(today), to: today });
}
