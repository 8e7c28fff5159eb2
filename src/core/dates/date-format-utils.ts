import { daysBetween, isValidDate } from './calendar';
import { parseByPattern, parseDate, patternParts } from './read-date';

export const MonthNames = [
  'Январь',
  'Февраль',
  'Март',
  'Апрель',
  'Май',
  'Июнь',
  'Июль',
  'Август',
  'Сентябрь',
  'Октябрь',
  'Ноябрь',
  'Декабрь',
] as const;

/** The names that follow the number of a day. */
export const MonthNamesGenitive = [
  'Января',
  'Февраля',
  'Марта',
  'Апреля',
  'Мая',
  'Июня',
  'Июля',
  'Августа',
  'Сентября',
  'Октября',
  'Ноября',
  'Декабря',
] as const;

type MaybeDate = Date | null | undefined;

const isDaysAhead = (count: number) => (date: Date, today: Date) =>
  daysBetween(today, date) === count;
const isWeeksAgo = (count: number) => (date: Date, today: Date) =>
  date.getFullYear() === today.getFullYear() && weekNumber(today) - weekNumber(date) === count;

/** Titles of days near today; the first one whose condition holds is taken. */
export const RelativeDayNames: readonly {
  title: string;
  holds: (date: Date, today: Date) => boolean;
}[] = [
  { title: 'Послезавтра', holds: isDaysAhead(2) },
  { title: 'Завтра', holds: isDaysAhead(1) },
  { title: 'Сегодня', holds: isDaysAhead(0) },
  { title: 'Вчера', holds: isDaysAhead(-1) },
  { title: 'Позавчера', holds: isDaysAhead(-2) },
  { title: 'На прошлой неделе', holds: isWeeksAgo(1) },
  { title: 'Две недели назад', holds: isWeeksAgo(2) },
];

/** Monday begins a week; the days of a year before its first Monday are week 0. */
function weekNumber(date: Date): number {
  const newYear = new Date(date.getFullYear(), 0, 1);
  const daysToSunday = (7 - newYear.getDay()) % 7;
  return Math.max(0, Math.ceil((daysBetween(newYear, date) - daysToSunday) / 7));
}

/** Writes a date by a pattern such as "DD.MM.YY HH:mm"; text in square brackets is copied. */
export function formatDate(date: MaybeDate, pattern = 'DD.MM.YYYY'): string {
  if (!isValidDate(date)) return '';
  const two = (value: number): string => String(value).padStart(2, '0');
  const year = String(date.getFullYear()).padStart(4, '0');
  const values: Record<string, string> = {
    YYYY: year,
    YY: year.slice(-2),
    MM: two(date.getMonth() + 1),
    DD: two(date.getDate()),
    HH: two(date.getHours()),
    mm: two(date.getMinutes()),
    ss: two(date.getSeconds()),
  };
  return pattern.replace(patternParts, (part) => values[part] ?? part.replace(/^\[(.*)\]$/, '$1'));
}

/** "Сегодня, 5 Марта"; the year follows when it is not the current one or is asked for. */
export function humanDate(date: MaybeDate, withDayWord = true, withYear = false): string {
  if (!isValidDate(date)) return '';
  const today = new Date();
  const word = withDayWord && RelativeDayNames.find(({ holds }) => holds(date, today))?.title;
  const day = `${date.getDate()} ${MonthNamesGenitive[date.getMonth()]}`;
  const year = withYear || date.getFullYear() !== today.getFullYear();
  return `${word ? `${word}, ` : ''}${day}${year ? ` ${date.getFullYear()}` : ''}`;
}

/** "Сегодня" for any time of the present local day, otherwise DD.MM.YYYY. */
export function dayWordOrDate(date: MaybeDate, withDayWord = true): string {
  const isToday = isValidDate(date) && daysBetween(new Date(), date) === 0;
  return withDayWord && isToday ? 'Сегодня' : formatDate(date);
}

/** 09:05; no value for a missing date. */
export function formatTime(date: MaybeDate): string | undefined {
  return isValidDate(date) ? formatDate(date, 'HH:mm') : undefined;
}

/** 05.03.2023, 09:05:07 of a date or the bank's text of one: when a transfer was made. */
export function formatMoment(moment: unknown): string {
  return formatDate(parseDate(moment), 'DD.MM.YYYY, HH:mm:ss');
}

/** 05-03-2023 09:05:07: the same of a payment, to a vendor or by bank details. */
export function formatPaymentMoment(moment: unknown): string {
  return formatDate(parseDate(moment), 'DD-MM-YYYY HH:mm:ss');
}

/** 09:05, 05 Марта 2023 */
export function formatTimeDate(date: MaybeDate): string {
  if (!isValidDate(date)) return '';
  return formatDate(date, `HH:mm, DD [${MonthNamesGenitive[date.getMonth()]}] YYYY`);
}

/** Март 2023 */
export function formatMonthYear(date: MaybeDate): string {
  return isValidDate(date) ? `${MonthNames[date.getMonth()]} ${date.getFullYear()}` : '';
}

/** 05.03.23 09:05 of a date or an ISO 8601 text. */
export function formatDateTimeShort(date: Date | string | null | undefined): string {
  return formatDate(parseDate(date), 'DD.MM.YY HH:mm');
}

export function formatDateDots(date: unknown, separator = '.'): string {
  return isValidDate(date) ? formatDate(date, `DD[${separator}]MM[${separator}]YYYY`) : '';
}

/** 03/23, as a card shows its last month. */
export function formatMonthYearShort(date: unknown): string {
  return isValidDate(date) ? formatDate(date, 'MM/YY') : '';
}

/** YYYY-MM-DD of the local calendar date, whatever the date is in UTC. */
export function toIsoDateLocal(date: MaybeDate): string {
  return formatDate(date, 'YYYY-MM-DD');
}

/** YYYYMMDD; fails when the value names no date. */
export function formatDateCompact(value: unknown): string {
  return formatDate(dateOf(value), 'YYYYMMDD');
}

/** YYYYMM; fails when the value names no date. */
export function formatMonthCompact(value: unknown): string {
  return formatDate(dateOf(value), 'YYYYMM');
}

/** YYYY-MM-DD; fails when the value names no date. */
export function formatIsoDate(value: unknown): string {
  return formatDate(dateOf(value), 'YYYY-MM-DD');
}

/** Turns a text written by a pattern into YYYY-MM-DDTHH:mm:ss; missing last parts count as zero. */
export function toIsoDateTime(
  text: string | null | undefined,
  pattern = 'DD.MM.YYYY HH:mm:ss',
): string {
  return formatDate(parseByPattern(text ?? '', pattern), 'YYYY-MM-DD[T]HH:mm:ss');
}

function dateOf(value: unknown): Date {
  const date = parseDate(value);
  if (!date) throw new Error('Параметр не является датой');
  return date;
}
