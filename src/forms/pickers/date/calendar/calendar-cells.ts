/*
 * Models the cells of a calendar as years that hold months, weeks and days, and works out how each
 * is marked for the picked dates. A selection enters at a year or a month, is stored there and
 * goes down to the children that already exist. Children are built when first read and then
 * receive the stored selection, so it makes no difference whether a branch is opened before or
 * after a pick. Limits are applied once, while a day or month is being built.
 */
import {
  clampDay,
  daysBetween,
  isSameDay,
  monthsBetween,
  startOfDay,
  weekdayOf,
} from '@bank/core/dates/calendar';
import { MonthNames } from '@bank/core/dates/date-format-utils';
import { tracked } from '@bank/core/reactive/tracked';
import { SelectedDatesModel } from '../../../model/selected-dates-model';
import { monthWeeks } from '../month-grid/month-weeks';
import { CalendarOptions } from './calendar-options';

export type Granularity = 'day' | 'month' | 'year';

/**
 * Callers use only zero and the sign. Seen from a cell of 2024, a date in 2026 is at 2 and one in
 * 2020 at -4.
 */
const distance: Record<Granularity, (from: Date, to: Date) => number> = {
  day: daysBetween,
  month: monthsBetween,
  year: (from, to) => to.getFullYear() - from.getFullYear(),
};

/** A day, a month or a year of a calendar. Start and end mean the order of picking, not of time. */
export class CalendarCellModel<Day extends Date | undefined = Date> {
  readonly title: string;
  @tracked accessor isActive = false;
  @tracked accessor isRange = false;
  @tracked accessor isStart = false;
  @tracked accessor isEnd = false;
  /**
   * Not tracked, unlike the marks above: here it is set only while a cell is being built.
   */
  isDisabled = false;

  constructor(
    readonly value: number,
    title: string,
    /** A date inside what the cell stands for. */
    readonly date: Day,
  ) {
    // This runs before a subclass has set its own fields, so an override of `getTitle` may rely on
    // its argument only.
    this.title = this.getTitle(title);
  }

  getStatusActive(selection: SelectedDatesModel, unit: Granularity): boolean {
    return this._distances(selection, unit).includes(0);
  }

  /** Strictly between the first two picked dates. */
  getStatusRange(selection: SelectedDatesModel, unit: Granularity): boolean {
    // The product is negative only if the dates lie on both sides. For picks 10 and 7, day 8 gives
    // 2 * -1 = -2, while day 10 gives 0 and stays outside. A missing date counts as 0, so a single
    // pick makes no range.
    const [first = 0, second = 0] = this._distances(selection, unit);
    return first * second < 0;
  }

  getStatusStart(selection: SelectedDatesModel, unit: Granularity): boolean {
    // A single pick is active but starts nothing until there is a second date.
    return selection.dates.length > 1 && this._distances(selection, unit)[0] === 0;
  }

  getStatusEnd(selection: SelectedDatesModel, unit: Granularity): boolean {
    return this._distances(selection, unit)[1] === 0;
  }

  protected getTitle(text: string): string {
    return text;
  }

  /**
   * `isActive` holds for any selection; the other three marks are cleared when the selection is
   * not double.
   */
  protected setStatuses(selection: SelectedDatesModel, unit: Granularity): void {
    const isDouble = selection.isDouble();
    this.isActive = this.getStatusActive(selection, unit);
    this.isRange = isDouble && this.getStatusRange(selection, unit);
    this.isStart = isDouble && this.getStatusStart(selection, unit);
    this.isEnd = isDouble && this.getStatusEnd(selection, unit);
  }

  private _distances({ dates }: SelectedDatesModel, unit: Granularity): number[] {
    const { date } = this;
    // A padding cell yields an empty list, which makes every status false.
    return date ? dates.map((picked) => distance[unit](date, picked)) : [];
  }
}

/** A cell of a month grid; one that pads the first or the last week has no date. */
export class CalendarDayModel extends CalendarCellModel<Date | undefined> {
  isToday = false;

  constructor(date: Date | undefined) {
    super(date?.getDate() ?? 0, `${date?.getDate() ?? ''}`, date);
  }

  init({ minDate, maxDate, disableWeekends }: CalendarOptions): void {
    const { date } = this;
    if (!date) return;
    this.isToday = isSameDay(date, new Date());
    // Weekdays count from Monday as 0, so 5 and 6 are the weekend. The limits are compared by
    // identity: `clampDay` has to return the same object for a day within them, as a copy would
    // disable the day.
    this.isDisabled =
      (!!disableWeekends && weekdayOf(date) > 4) || clampDay(date, minDate, maxDate) !== date;
  }

  update(selection: SelectedDatesModel): void {
    this.setStatuses(selection, 'day');
  }
}

export class CalendarWeekModel {
  constructor(readonly days: readonly CalendarDayModel[]) {}
}

export class CalendarMonthModel extends CalendarCellModel {
  readonly isCurrent: boolean;
  /** The range was picked from its later end. */
  @tracked accessor isReversed = false;

  private _weeks?: readonly CalendarWeekModel[];
  /**
   * Kept for the days that are built after the last update.
   */
  private _selection?: SelectedDatesModel;

  constructor(
    date: Date,
    private readonly _options?: CalendarOptions,
  ) {
    super(date.getMonth(), MonthNames[date.getMonth()], date);
    this.isCurrent = monthsBetween(date, new Date()) === 0;
  }

  /** Built when first read. */
  get weeks(): readonly CalendarWeekModel[] {
    return (this._weeks ??= monthWeeks(this.date).map(
      (week) => new CalendarWeekModel(week.map((date) => this._buildDay(date))),
    ));
  }

  updateModel(selection: SelectedDatesModel): void {
    this._selection = selection;
    this.setStatuses(selection, 'month');
    // With fewer than two dates this compares with undefined and gives false.
    this.isReversed = selection.dates[0] > selection.dates[1];
    // Reads the private field, because the getter would build the weeks of months that nobody has
    // opened.
    for (const { days } of this._weeks ?? []) for (const day of days) day.update(selection);
  }

  protected override getTitle(text: string): string {
    return text.slice(0, 3).toLowerCase();
  }

  private _buildDay(date: Date | undefined): CalendarDayModel {
    const day = new CalendarDayModel(date);
    // Without options no day is disabled and none is marked as today.
    if (this._options) day.init(this._options);
    if (this._selection) day.update(this._selection);
    return day;
  }
}

export class CalendarYearModel extends CalendarCellModel {
  readonly isCurrent: boolean;

  private _months?: readonly CalendarMonthModel[];
  private _selection?: SelectedDatesModel;

  constructor(
    date: Date,
    private readonly _options?: CalendarOptions,
  ) {
    // The copy keeps the cell's date apart from the caller's object.
    super(date.getFullYear(), `${date.getFullYear()}`, new Date(date));
    this.isCurrent = this.value === new Date().getFullYear();
  }

  /** Built when first read. A month's date is its first day that the limits allow. */
  get months(): readonly CalendarMonthModel[] {
    return (this._months ??= MonthNames.map((_, index) => this._buildMonth(index)));
  }

  update(selection: SelectedDatesModel): void {
    this._selection = selection;
    this.setStatuses(selection, 'year');
    for (const month of this._months ?? []) month.updateModel(selection);
  }

  private _buildMonth(index: number): CalendarMonthModel {
    const first = new Date(this.value, index, 1);
    // With a minimum of 20 March, 18:00, March moves from the 1st to the 20th at midnight and
    // stays enabled. February is moved into March too, which is another month, so it is disabled
    // and keeps its own 1st.
    const allowed = startOfDay(clampDay(first, this._options?.minDate, this._options?.maxDate));
    const isDisabled = monthsBetween(first, allowed) !== 0;
    const month = new CalendarMonthModel(isDisabled ? first : allowed, this._options);
    month.isDisabled = isDisabled;
    if (this._selection) month.updateModel(this._selection);
    return month;
  }
}
