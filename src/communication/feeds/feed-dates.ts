import { addDays, isSameDay } from '@bank/core/dates/calendar';
import { MonthNamesGenitive } from '@bank/core/dates/date-format-utils';
import { PushHistoryMessage } from '../push/push-history';

// prettier-ignore
const shortMonths = [
  'янв.', 'февр.', 'марта', 'апр.', 'мая', 'июня', 'июля', 'авг.', 'сент.', 'окт.', 'нояб.', 'дек.',
];

/** The time for today, else "5 марта". */
export function rowDate(
  { date, time }: Pick<PushHistoryMessage, 'date' | 'time'>,
  now = new Date(),
): string {
  const day = localDay(date);
  if (!day) return '';
  if (isSameDay(day, now)) return clock(time);
  return `${day.getDate()} ${shortMonths[day.getMonth()]}`;
}

/** "15:01" of the bank's "15:01:43" */
export const clock = (time = ''): string => time.split(':', 2).join(':');

export function dayHeading(date: string, now = new Date()): string {
  const day = localDay(date);
  if (!day) return '';
  if (isSameDay(day, now)) return 'Сегодня';
  if (isSameDay(day, addDays(now, -1))) return 'Вчера';
  return `${day.getDate()} ${MonthNamesGenitive[day.getMonth()].toLowerCase()} ${day.getFullYear()}`;
}

/** By hand: `Date` would read the text as midnight in Greenwich. */
function localDay(date: string | undefined): Date | undefined {
  const [year, month, day] = (date ?? '').split('-').map(Number);
  return year && month && day ? new Date(year, month - 1, day) : undefined;
}
