import { endOfMonth, startOfMonth, weekdayOf } from '@bank/core/dates/calendar';
import { formatMonthYear } from '@bank/core/dates/date-format-utils';

export const WeekdayTitles = ['Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб', 'Вс'] as const;

/** "март 2024": views give it its capital letter. */
export function monthTitle(month: Date): string {
  return formatMonthYear(month).toLowerCase();
}

/** How many weeks from Monday to Sunday the month touches: four to six. */
export function weekCount(month: Date): number {
  return Math.ceil((weekdayOf(startOfMonth(month)) + endOfMonth(month).getDate()) / 7);
}

/** The month's days at local midnight, week by week; days of the neighbouring months are gaps. */
export function monthWeeks(month: Date): (Date | undefined)[][] {
  const gaps = weekdayOf(startOfMonth(month));
  return Array.from({ length: weekCount(month) }, (_, week) =>
    WeekdayTitles.map((_title, weekday) => {
      const day = new Date(month.getFullYear(), month.getMonth(), week * 7 + weekday - gaps + 1);
      return day.getMonth() === month.getMonth() ? day : undefined;
    }),
  );
}
