import { clampDay, daysBetween, isSameDay, monthsBetween } from '@bank/core/dates/calendar';
import { tracked } from '@bank/core/reactive/tracked';
import { monthTitle, monthWeeks } from '../month-grid/month-weeks';

/** What the days of a grid are marked by: the period and the limits. */
export interface RangeGridOptions {
  from?: Date;
  to?: Date;
  min?: Date;
  max?: Date;
}

export class RangeDayModel {
  @tracked accessor Disabled = false;
  @tracked accessor StartDay = false;
  @tracked accessor EndDay = false;
  /** Between the two ends, both included. */
  @tracked accessor Active = false;

  /** Local midnight; none in the cells that pad the first and the last week. */
  constructor(readonly Day: Date | undefined) {}

  updateModel({ from, to, min, max }: RangeGridOptions): void {
    const day = this.Day;
    if (!day) return;
    this.Disabled = clampDay(day, min, max) !== day;
    this.StartDay = isSameDay(day, from);
    this.EndDay = isSameDay(day, to);
    this.Active = !!from && !!to && daysBetween(from, day) >= 0 && daysBetween(day, to) >= 0;
  }
}

export class RangeWeekModel {
  constructor(readonly Days: readonly RangeDayModel[]) {}
}

/** One month of a period picker. Its days are built when first read: most months are never seen. */
export class RangeMonthModel {
  readonly Title: string;
  /** No day of the month can be chosen. */
  @tracked accessor Disabled = false;

  private _options: RangeGridOptions = {};
  private _weeks?: readonly RangeWeekModel[];

  constructor(
    readonly Month: Date,
    options: RangeGridOptions = {},
  ) {
    this.Title = monthTitle(Month);
    this.updateModel(options);
  }

  get Weeks(): readonly RangeWeekModel[] {
    if (!this._weeks) {
      this._weeks = monthWeeks(this.Month).map(
        (week) => new RangeWeekModel(week.map((day) => new RangeDayModel(day))),
      );
      this._markDays();
    }
    return this._weeks;
  }

  updateModel(options: RangeGridOptions): void {
    this._options = options;
    this.Disabled = monthsBetween(this.Month, clampDay(this.Month, options.min, options.max)) !== 0;
    this._markDays();
  }

  private _markDays(): void {
    for (const { Days } of this._weeks ?? [])
      for (const day of Days) day.updateModel(this._options);
  }
}
