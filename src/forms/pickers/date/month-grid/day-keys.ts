import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';
import { addCalendarMonths, addDays, weekdayOf } from '@bank/core/dates/calendar';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';

/** The day to which a key leads from this one; none for a key that moves nothing. */
export function dayAfterKey(day: Date, { key, shiftKey }: KeyboardEvent): Date | undefined {
  const days: Partial<Record<string, number>> = {
    ArrowLeft: -1,
    ArrowRight: 1,
    ArrowUp: -7,
    ArrowDown: 7,
    Home: -weekdayOf(day),
    End: 6 - weekdayOf(day),
  };
  const step = days[key];
  if (step !== undefined) return addDays(day, step);
  const page = shiftKey ? 12 : 1;
  if (key === 'PageUp') return addCalendarMonths(day, -page);
  return key === 'PageDown' ? addCalendarMonths(day, page) : undefined;
}

/** Gives a component the means to focus a day of its month grids, once that day is drawn. */
export function injectDayFocus(): (day: Date) => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  return (day) =>
    afterNextRender(
      () => host.querySelector<HTMLElement>(`[data-day="${toIsoDateLocal(day)}"]`)?.focus(),
      { injector },
    );
}
