import { isSameDay } from '@bank/core/dates/calendar';
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';

/** "Сегодня", "Только 05.03.24" or both dates around the dash; empty for a period without ends. */
export function periodText({ From, To }: DateRange, format: string, dash: string): string {
  if (!From && !To) return '';
  if (isSameDay(From, To)) {
    return isSameDay(From, new Date()) ? 'Сегодня' : `Только ${formatDate(From, format)}`;
  }
  return [From, To].map((date) => formatDate(date, format) || '...').join(` ${dash} `);
}
