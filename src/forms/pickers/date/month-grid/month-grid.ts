import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { MonthNamesGenitive, toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { dayAfterKey } from './day-keys';

/** How a day is drawn. A single picked day is both start and end. */
export interface GridDay {
  /** None in the gaps of the first and the last week. */
  date: Date | undefined;
  isDisabled: boolean;
  /** The day belongs to what is chosen. */
  isActive: boolean;
  isStart: boolean;
  isEnd: boolean;
}

const weekdays = [
  'понедельник',
  'вторник',
  'среда',
  'четверг',
  'пятница',
  'суббота',
  'воскресенье',
];

/**
 * The days of one month, as every calendar draws them: one tab stop, the arrow keys inside. Months
 * are drawn while a list of them scrolls, so a day is one element and the grid listens for all.
 */
@Component({
  selector: 'month-grid',
  template: `
    @for (week of rows(); track $index) {
      <div class="month-grid__week" role="row">
        @for (day of week; track $index) {
          <div
            role="gridcell"
            [attr.class]="day.marks"
            [attr.tabindex]="day.key && (day.key === cursorKey() ? 0 : -1)"
            [attr.data-day]="day.key"
            [attr.aria-label]="day.label"
            [attr.aria-selected]="day.isSelected"
            [attr.aria-current]="day.isToday ? 'date' : null"
            [attr.aria-disabled]="day.isDisabled || null"
            [textContent]="day.date?.getDate()"
          ></div>
        }
      </div>
    }
  `,
  styleUrl: './month-grid.scss',
  host: {
    class: 'month-grid',
    role: 'grid',
    '[attr.aria-label]': 'label()',
    '(click)': 'tap($event)',
    '(keydown)': 'onKey($event)',
  },
  encapsulation: ViewEncapsulation.None,
})
export class MonthGrid {
  readonly label = input.required<string>();
  readonly weeks = input.required<readonly (readonly GridDay[])[]>();
  /** The day that the Tab key reaches, when it lies in this month. */
  readonly cursor = input<Date>();
  /** A tap on a day that can be picked. */
  readonly pick = output<Date>();
  /** The day to which a key leads; it may lie in another month or beyond the limits. */
  readonly moveTo = output<Date>();

  protected readonly cursorKey = computed(() => toIsoDateLocal(this.cursor()));
  protected readonly rows = computed(() => {
    const today = toIsoDateLocal(new Date());
    return this.weeks().map((week) =>
      week.map((day, weekday) => {
        const { date, isDisabled } = day;
        const key = date && toIsoDateLocal(date);
        return {
          date,
          key,
          isDisabled,
          isToday: key === today,
          isSelected: date && (day.isActive || day.isStart || day.isEnd),
          label: date && `${dayName(date)}, ${weekdays[weekday]}${endName(day)}`,
          marks: marksOf(week, weekday),
        };
      }),
    );
  });

  protected tap(event: Event): void {
    const day = this._dayOf(event);
    if (day?.date && !day.isDisabled) this.pick.emit(day.date);
  }

  protected onKey(event: KeyboardEvent): void {
    const date = this._dayOf(event)?.date;
    if (!date || event.altKey || event.ctrlKey || event.metaKey) return;
    const next = dayAfterKey(date, event);
    if (!next && event.key !== 'Enter' && event.key !== ' ') return;
    event.preventDefault();
    if (next) this.moveTo.emit(next);
    else if (!event.repeat) this.tap(event);
  }

  private _dayOf({ target }: Event): Pick<GridDay, 'date' | 'isDisabled'> | undefined {
    const { day } = (target as HTMLElement).dataset;
    return this.rows()
      .flat()
      .find(({ key }) => key === day);
  }
}

function marksOf(week: readonly GridDay[], weekday: number): string {
  const { date, isActive, isDisabled, isStart, isEnd } = week[weekday];
  if (!date) return 'month-grid__day empty';
  return [
    'month-grid__day',
    isActive && 'is-active',
    isDisabled && 'off',
    isStart && 'start',
    isEnd && 'end',
    isActive && !week[weekday - 1]?.date && 'is-first',
    isActive && !week[weekday + 1]?.date && 'is-last',
  ]
    .filter(Boolean)
    .join(' ');
}

function dayName(date: Date): string {
  const month = MonthNamesGenitive[date.getMonth()].toLowerCase();
  return `${date.getDate()} ${month} ${date.getFullYear()}`;
}

function endName({ isStart, isEnd }: GridDay): string {
  if (isStart === isEnd) return isStart ? ', выбрано' : '';
  return isStart ? ', начало периода' : ', конец периода';
}
