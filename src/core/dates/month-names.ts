/*
 * Builds lower-case Russian month names and short day texts from the shared name lists.
 */
import { isValidDate } from './calendar';
import { formatDate, MonthNames, MonthNamesGenitive } from './date-format-utils';

type MaybeDate = Date | null | undefined;

/** "январь" */
export function monthName(date: Date): string {
  return MonthNames[date.getMonth()].toLowerCase();
}

/** "январе", "мае", "марте": what follows "в". */
export function monthNamePrepositional(date: Date): string {
  // A final "ь" or "й" is replaced, as in "май" to "мае"; after any other letter the pattern
  // matches the empty end, so "март" gains the letter.
  return monthName(date).replace(/[ьй]?$/, 'е');
}

/** "15 февраля" */
export function formatDayMonth(date: MaybeDate): string {
  if (!isValidDate(date)) return '';
  return `${date.getDate()} ${MonthNamesGenitive[date.getMonth()].toLowerCase()}`;
}

/** "5.03" */
export function formatDayMonthShort(date: MaybeDate): string {
  // Only the month is padded to two digits.
  return isValidDate(date) ? `${date.getDate()}.${formatDate(date, 'MM')}` : '';
}
