import {
  Component,
  computed,
  ElementRef,
  input,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { map, switchMap } from 'rxjs';
import { formatMonthYear } from '@bank/core/dates/date-format-utils';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CalendarView } from '../../../model/control-type';
import { injectDayFocus } from '../month-grid/day-keys';
import { CalendarCellModel, CalendarMonthModel, CalendarYearModel } from './calendar-cells';
import { CalendarModel } from './calendar-model';
import { CalendarMonthComponent } from './calendar-month';

/** What screen readers hear of the head's buttons. */
const headLabels: Record<CalendarView, { back: string; forward: string; up?: string }> = {
  [CalendarView.Days]: {
    back: 'Предыдущий месяц',
    forward: 'Следующий месяц',
    up: 'Выбрать месяц',
  },
  [CalendarView.Months]: { back: 'Предыдущий год', forward: 'Следующий год', up: 'Выбрать год' },
  [CalendarView.Years]: { back: 'Предыдущие годы', forward: 'Следующие годы' },
};

/** A calendar that pages through the days, months and years of its model. */
@Component({
  selector: 'tv-calendar',
  imports: [CalendarMonthComponent, SvgComponent],
  templateUrl: './calendar.html',
  styleUrl: './calendar.scss',
  host: { class: 'calendar' },
  encapsulation: ViewEncapsulation.None,
})
export class CalendarComponent {
  readonly model = input.required<CalendarModel>();
  /** The selection after each pick. */
  readonly dateSelected = outputFromObservable(
    toObservable(this.model).pipe(
      switchMap((model) => model.changeSelectedDate.pipe(map(() => model.currentDates))),
    ),
  );

  protected readonly View = CalendarView;
  protected readonly labels = computed(() => headLabels[this.model().activeView]);
  protected readonly cells = computed<readonly (CalendarMonthModel | CalendarYearModel)[]>(() => {
    const { activeView, currentYear, gridYears, indexActiveGridY } = this.model();
    if (activeView === CalendarView.Years) return gridYears[indexActiveGridY];
    return currentYear?.months ?? [];
  });

  private readonly _title = viewChild.required<ElementRef<HTMLElement>>('title');
  private readonly _focusDay = injectDayFocus();

  protected page(step: -1 | 1): void {
    const model = this.model();
    if (step < 0 ? model.canPrev : model.canNext) model.change(step);
  }

  protected moveTo(day: Date): void {
    this.model().showDay(day);
    this._focusDay(this.model().cursorDay);
  }

  /** The tapped cell leaves with its view, so the focus goes on to the next one. */
  protected open(cell: CalendarCellModel): void {
    const model = this.model();
    model.selectDate(cell);
    if (model.activeView === CalendarView.Days) this._focusDay(model.cursorDay);
    else this._title().nativeElement.focus();
  }

  protected nameOf(cell: CalendarCellModel): string {
    return cell instanceof CalendarMonthModel ? formatMonthYear(cell.date) : cell.title;
  }
}
