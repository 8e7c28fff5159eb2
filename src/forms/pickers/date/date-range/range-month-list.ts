import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChildren,
  ViewEncapsulation,
} from '@angular/core';
import { clampDay, endOfMonth, monthsBetween } from '@bank/core/dates/calendar';
import { injectDayFocus } from '../month-grid/day-keys';
import { RangeMonthComponent } from './range-month';
import { RangeDayModel, RangeGridOptions, RangeMonthModel } from './range-month-model';

/** So many of the newest months are always drawn: the list opens on them. */
const newest = 3;

/** Months that scroll, the newest at the bottom. Only those near the screen have their days drawn. */
@Component({
  selector: 'range-month-list',
  imports: [RangeMonthComponent],
  template: `
    <div class="range-months__list">
      @for (month of months(); track month.Title) {
        @let hasCursor = $index === cursorIndex();
        <calendar-month
          [attr.data-month]="month.Title"
          [model]="month"
          [isDrawn]="hasCursor || $count - $index <= newest || near().has(month.Title)"
          [cursor]="hasCursor ? cursor() : undefined"
          [canSelectMonth]="canSelectMonth()"
          (hoverDay)="tap($event)"
          (selectDay)="selectDay.emit($event)"
          (selectMonth)="selectMonth.emit($event)"
          (moveTo)="moveTo($event)"
        />
      }
    </div>
  `,
  styleUrl: './range-month-list.scss',
  host: { class: 'range-months' },
  encapsulation: ViewEncapsulation.None,
})
export class RangeMonthList {
  /** Consecutive months, the oldest first. */
  readonly months = input.required<readonly RangeMonthModel[]>();
  /** The keys lead no further than these days. */
  readonly min = input<RangeGridOptions['min']>();
  readonly max = input<RangeGridOptions['max']>();
  readonly canSelectMonth = input(true);
  readonly hoverDay = output<RangeDayModel>();
  readonly selectDay = output<RangeDayModel>();
  readonly selectMonth = output<Date>();

  protected readonly newest = newest;
  /** The titles of the months within a screen of the visible ones. */
  protected readonly near = signal<ReadonlySet<string | undefined>>(new Set());
  protected readonly cursor = computed(() => {
    const [first, last] = [this.months().at(0), this.months().at(-1)];
    const allowed = clampDay(this._visited(), this.min(), this.max());
    return clampDay(allowed, first?.Month, last && endOfMonth(last.Month));
  });
  protected readonly cursorIndex = computed(() =>
    this.months().findIndex(({ Month }) => monthsBetween(Month, this.cursor()) === 0),
  );

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _elements = viewChildren(RangeMonthComponent, { read: ElementRef });
  private readonly _visited = signal(new Date());
  private readonly _focusDay = injectDayFocus();

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (typeof IntersectionObserver === 'undefined') return;
      const observer = new IntersectionObserver((entries) => this._follow(entries), {
        root: this._host,
        rootMargin: '150% 0px',
      });
      for (const { nativeElement } of this._elements()) observer.observe(nativeElement);
      onCleanup(() => observer.disconnect());
    });
  }

  /** The list is laid out from its end, so that is where its scrolling counts from. */
  scrollToBottom(): void {
    this._host.scrollTop = 0;
  }

  protected tap(cell: RangeDayModel): void {
    if (cell.Day) this._visited.set(cell.Day);
    this.hoverDay.emit(cell);
  }

  protected moveTo(day: Date): void {
    this._visited.set(day);
    this._focusDay(this.cursor());
  }

  private _follow(entries: readonly IntersectionObserverEntry[]): void {
    const near = new Set(this.near());
    for (const { target, isIntersecting } of entries) {
      const { month } = (target as HTMLElement).dataset;
      if (isIntersecting) near.add(month);
      else near.delete(month);
    }
    this.near.set(near);
  }
}
