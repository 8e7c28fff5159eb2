import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { GridDay, MonthGrid } from '../month-grid/month-grid';
import { monthTitle, WeekdayTitles } from '../month-grid/month-weeks';
import { CalendarDayModel, CalendarMonthModel } from './calendar-cells';

/** The days of a calendar's month under the names of the weekdays. */
@Component({
  selector: 'tv-calendar-month',
  imports: [MonthGrid],
  template: `
    @if (model(); as model) {
      <div class="calendar-days__weekdays" aria-hidden="true">
        @for (title of dayTitles; track title) {
          <span>{{ title }}</span>
        }
      </div>
      <month-grid
        [label]="monthTitle(model.date)"
        [weeks]="weeks()"
        [cursor]="cursor() ?? model.date"
        (pick)="selectDay.emit($event)"
        (moveTo)="moveTo.emit($event)"
        (mouseleave)="hoverDay.emit(undefined)"
      />
    }
  `,
  styleUrl: './calendar-month.scss',
  host: { class: 'calendar-days', '[class.calendar-days_single]': 'singleMode()' },
  encapsulation: ViewEncapsulation.None,
})
export class CalendarMonthComponent {
  readonly model = input<CalendarMonthModel>();
  /** The month stands alone and is no higher than its weeks. */
  readonly singleMode = input(false);
  /** The day that the Tab key reaches. */
  readonly cursor = input<Date>();
  readonly selectDay = output<Date>();
  readonly selectMonth = output();
  readonly hoverDay = output<Date | undefined>();
  /** The day to which a key leads. */
  readonly moveTo = output<Date>();

  protected readonly dayTitles = WeekdayTitles.map((title) => title.toLowerCase());
  protected readonly monthTitle = monthTitle;
  protected readonly weeks = computed(() => {
    const month = this.model();
    return month?.weeks.map(({ days }) => days.map((day) => drawn(day, month.isReversed))) ?? [];
  });

  onMonthTitleClick(): void {
    this.selectMonth.emit();
  }
}

function drawn(day: CalendarDayModel, isReversed: boolean): GridDay {
  const isAlone = day.isActive && !day.isStart && !day.isEnd;
  return {
    date: day.date,
    isDisabled: day.isDisabled,
    isActive: day.isActive || day.isRange,
    isStart: isAlone || (isReversed ? day.isEnd : day.isStart),
    isEnd: isAlone || (isReversed ? day.isStart : day.isEnd),
  };
}
