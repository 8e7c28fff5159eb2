import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { isSameDay } from '@bank/core/dates/calendar';
import { GridDay, MonthGrid } from '../month-grid/month-grid';
import { weekCount } from '../month-grid/month-weeks';
import { RangeDayModel, RangeMonthModel } from './range-month-model';

/** One month of a period picker under its title. */
@Component({
  selector: 'calendar-month',
  imports: [MonthGrid],
  template: `
    <div class="range-month__head">
      <button
        type="button"
        class="range-month__title"
        [title]="canSelectMonth() ? 'Выбрать весь месяц' : ''"
        [tabindex]="cursor() ? 0 : -1"
        [class.off]="model().Disabled"
        [disabled]="model().Disabled || !canSelectMonth()"
        (click)="selectMonth.emit(model().Month)"
      >
        {{ model().Title }}
      </button>
    </div>
    @if (isDrawn()) {
      <month-grid
        [label]="model().Title"
        [weeks]="weeks()"
        [cursor]="cursor()"
        (pick)="tap($event)"
        (moveTo)="moveTo.emit($event)"
      />
    }
  `,
  styleUrl: './range-month.scss',
  host: { class: 'range-month', '[class.is-drawn]': 'isDrawn()', '[style.--weeks]': 'weekCount()' },
  encapsulation: ViewEncapsulation.None,
})
export class RangeMonthComponent {
  readonly model = input.required<RangeMonthModel>();
  /** False keeps the room of the days without drawing them. */
  readonly isDrawn = input(true);
  readonly canSelectMonth = input(true);
  /** The day that the Tab key reaches; none in a month that it passes by. */
  readonly cursor = input<Date>();
  /** A tapped day, at once. */
  readonly hoverDay = output<RangeDayModel>();
  /** The same day, 10 ms later. */
  readonly selectDay = output<RangeDayModel>();
  readonly selectMonth = output<Date>();
  /** The day to which a key leads. */
  readonly moveTo = output<Date>();

  protected readonly weekCount = computed(() => weekCount(this.model().Month));
  protected readonly weeks = computed(() => this.model().Weeks.map(({ Days }) => Days.map(drawn)));

  private readonly _life = inject(DestroyRef);

  protected tap(date: Date): void {
    const days = this.model().Weeks.flatMap(({ Days }) => Days);
    const cell = days.find(({ Day }) => isSameDay(Day, date));
    if (!cell) return;
    this.hoverDay.emit(cell);
    setTimeout(() => {
      if (!this._life.destroyed) this.selectDay.emit(cell);
    }, 10);
  }
}

function drawn({ Day, Disabled, Active, StartDay, EndDay }: RangeDayModel): GridDay {
  return { date: Day, isDisabled: Disabled, isActive: Active, isStart: StartDay, isEnd: EndDay };
}
