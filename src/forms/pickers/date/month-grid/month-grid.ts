import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { isSameDay } from '@bank/core/dates/calendar';
import { humanDate, toIsoDateLocal } from '@bank/core/dates/date-format-utils';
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

/** The days of one month, as every calendar draws them: one tab stop, the arrow keys inside. */
@Component({
  selector: 'month-grid',
  template: `
    @for (week of rows(); track $index) {
      <div class="month-grid__week" role="row">
        @for (day of week; track $index) {
          @if (day.date; as date) {
            <div
              class="month-grid__cell"
              role="gridcell"
              [class.is-active]="day.isActive"
              [class.off]="day.isDisabled"
              [class.start]="day.isStart"
              [class.end]="day.isEnd"
              [attr.aria-selected]="day.isActive || day.isStart || day.isEnd"
            >
              <button
                type="button"
                class="month-grid__day"
                [tabindex]="day.key === cursorKey() ? 0 : -1"
                [attr.data-day]="day.key"
                [attr.aria-label]="day.label"
                [attr.aria-current]="day.isToday ? 'date' : null"
                [attr.aria-disabled]="day.isDisabled || null"
                [textContent]="date.getDate()"
                (click)="tap(date, day.isDisabled)"
                (keydown)="onKey(date, $event)"
              ></button>
            </div>
          } @else {
            <div class="month-grid__cell empty" role="gridcell"></div>
          }
        }
      </div>
    }
  `,
  styleUrl: './month-grid.scss',
  host: { class: 'month-grid', role: 'grid', '[attr.aria-label]': 'label()' },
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
    const today = new Date();
    return this.weeks().map((week) =>
      week.map((day, weekday) => ({
        ...day,
        key: toIsoDateLocal(day.date),
        label: `${humanDate(day.date, false, true).toLowerCase()}, ${weekdays[weekday]}${endName(day)}`,
        isToday: isSameDay(day.date, today),
      })),
    );
  });

  protected tap(date: Date, isDisabled: boolean): void {
    if (!isDisabled) this.pick.emit(date);
  }

  protected onKey(date: Date, event: KeyboardEvent): void {
    const isShortcut = event.altKey || event.ctrlKey || event.metaKey;
    const next = !isShortcut && dayAfterKey(date, event);
    if (!next) return;
    event.preventDefault();
    this.moveTo.emit(next);
  }
}

function endName({ isStart, isEnd }: GridDay): string {
  if (isStart === isEnd) return isStart ? ', выбрано' : '';
  return isStart ? ', начало периода' : ', конец периода';
}
