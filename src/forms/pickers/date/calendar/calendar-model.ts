import { Subject } from 'rxjs';
import { addCalendarMonths, clampDay, monthsBetween } from '@bank/core/dates/calendar';
import { tracked } from '@bank/core/reactive/tracked';
import { CalendarView } from '../../../model/control-type';
import { SelectedDatesModel } from '../../../model/selected-dates-model';
import { monthTitle } from '../month-grid/month-weeks';
import { CalendarCellModel, CalendarMonthModel, CalendarYearModel } from './calendar-cells';
import { CalendarOptions } from './calendar-options';

/** One opening of a calendar: what is picked, and which days, months or years are on show. */
export class CalendarModel {
  /** What is picked now; `selectDates` stays as it was given. */
  currentDates: SelectedDatesModel;
  /** Rows of ten years, each between the year before it and the year after it, both disabled. */
  readonly gridYears: readonly (readonly CalendarYearModel[])[];
  /** Its month or its year is on show. */
  @tracked accessor previewDate = new Date();
  @tracked accessor activeView = CalendarView.Days;
  @tracked accessor indexActiveGridY = 0;
  @tracked accessor currentYear: CalendarYearModel | undefined;
  @tracked accessor currentMonth: CalendarMonthModel | undefined;
  @tracked accessor canPrev = false;
  @tracked accessor canNext = false;

  readonly changeSelectedDate = new Subject<void>();
  /** The range that a pick of the date under the pointer would give. */
  readonly changeHoverDates = new Subject<SelectedDatesModel>();
  readonly monthChanged = new Subject<void>();

  constructor(
    public selectDates: SelectedDatesModel,
    readonly initDate: Date,
    readonly options: CalendarOptions,
  ) {
    this.activeView = options.initialView;
    this.previewDate = new Date(initDate);
    this.currentDates = SelectedDatesModel.recreateModel(selectDates);
    this.gridYears = yearRows(options.minDate.getFullYear(), options.maxDate.getFullYear());
    this.initialize();
  }

  get title(): string {
    if (this.activeView === CalendarView.Days) return monthTitle(this.previewDate);
    if (this.activeView === CalendarView.Months) return `${this.previewDate.getFullYear()}`;
    const row = this.gridYears[this.indexActiveGridY];
    return `${row[1].title} - ${row[10].title}`;
  }

  /** The first allowed day nearest to `previewDate`: where the keyboard enters the days. */
  get cursorDay(): Date {
    return clampDay(this.previewDate, this.options.minDate, this.options.maxDate);
  }

  /** Prepares the view on show for `previewDate`. */
  initialize(): void {
    const year = this.previewDate.getFullYear();
    if (this.activeView === CalendarView.Years) {
      const row = this.gridYears.findIndex((cells) => cells[10].value >= year);
      this.indexActiveGridY = row < 0 ? this.gridYears.length - 1 : row;
    } else if (this.activeView === CalendarView.Months) {
      this.currentYear = new CalendarYearModel(this.previewDate, this.options);
    } else {
      const { months } = new CalendarYearModel(this.previewDate, this.options);
      this.currentMonth = months[this.previewDate.getMonth()];
      this.monthChanged.next();
    }
    this._refresh();
  }

  /** Pages the view on show back (-1) or forward (1). */
  change(step: number): void {
    if (this.activeView !== CalendarView.Years) {
      this._show(this.activeView, this.activeView === CalendarView.Days ? step : 12 * step);
    } else if (this.gridYears[this.indexActiveGridY + step]) {
      this.indexActiveGridY += step;
      this._refresh();
    }
  }

  /** One view up: from days to months, from months to years. */
  changeView(): void {
    if (this.activeView !== CalendarView.Years) this._show(this.activeView + 1);
  }

  /** Opens the month of this day, or of the limit that it has passed. */
  showDay(day: Date): void {
    const former = this.previewDate;
    this.previewDate = clampDay(day, this.options.minDate, this.options.maxDate);
    if (monthsBetween(former, this.previewDate)) this.initialize();
  }

  /** A tap on a year or a month. */
  selectDate({ value, date }: CalendarCellModel): void {
    if (this.activeView === CalendarView.Years) {
      this._show(CalendarView.Months, 12 * (value - this.previewDate.getFullYear()));
    } else if (this.activeView === CalendarView.Months) {
      if (this.options.maxView === CalendarView.Months) this.selectDayInCalendar(date);
      else this._show(CalendarView.Days, value - this.previewDate.getMonth());
    }
  }

  /** Picks a date; after a complete selection it begins a new one. */
  selectDayInCalendar(date: Date): void {
    const { dates, countDate } = this.currentDates;
    this.currentDates.dates = dates.length >= countDate ? [date] : [...dates, date];
    this.updateCalendar(this.currentDates);
    this.changeSelectedDate.next();
  }

  /** The pointer is over this date; without one it has left the days. */
  hoverDay(date?: Date): void {
    if (!date) {
      this.updateCalendar(this.currentDates);
    } else if (this.currentDates.isDouble() && this.currentDates.dates.length === 1) {
      const preview = SelectedDatesModel.recreateModel(this.currentDates);
      preview.dates.push(date);
      preview.sortDateMoment();
      this.changeHoverDates.next(preview);
    }
  }

  /** Marks the cells on show by a selection. */
  updateCalendar(selection: SelectedDatesModel): void {
    if (this.activeView === CalendarView.Days) this.currentMonth?.updateModel(selection);
    else if (this.activeView === CalendarView.Months) this.currentYear?.update(selection);
    else for (const year of this.gridYears[this.indexActiveGridY]) year.update(selection);
  }

  /** Works out `canPrev` and `canNext`. */
  checkToggle(): void {
    const { previewDate, options } = this;
    if (this.activeView === CalendarView.Days) {
      this.canPrev = monthsBetween(options.minDate, previewDate) > 0;
      this.canNext = monthsBetween(previewDate, options.maxDate) > 0;
    } else if (this.activeView === CalendarView.Months) {
      this.canPrev = previewDate.getFullYear() > options.minDate.getFullYear();
      this.canNext = previewDate.getFullYear() < options.maxDate.getFullYear();
    } else {
      this.canPrev = this.indexActiveGridY > 0;
      this.canNext = this.indexActiveGridY < this.gridYears.length - 1;
    }
  }

  private _show(view: CalendarView, monthsLater = 0): void {
    this.previewDate = addCalendarMonths(this.previewDate, monthsLater);
    this.activeView = view;
    this.initialize();
  }

  private _refresh(): void {
    this.updateCalendar(this.currentDates);
    this.checkToggle();
  }
}

function yearRows(first: number, last: number): CalendarYearModel[][] {
  // Limits that have crossed leave nothing to pick, but still a row to show.
  const length = Math.floor(Math.max(0, last - first) / 10) + 1;
  return Array.from({ length }, (_, row) =>
    Array.from({ length: 12 }, (_cell, place) => {
      const year = new CalendarYearModel(new Date(first + 10 * row + place - 1, 0, 1));
      year.isDisabled = place === 0 || place === 11 || year.value > last;
      return year;
    }),
  );
}
