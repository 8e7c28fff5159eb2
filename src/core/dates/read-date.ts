import { isValidDate, startOfDay } from './calendar';

/** The parts of a date pattern: its letters, texts in square brackets and single characters. */
export const patternParts = /\[[^\]]*\]|YYYY|YY|MM|DD|HH|mm|ss|./g;

const iso =
  /^(\d{4})-(\d{2})-(\d{2})(?:[T ](\d{2}):(\d{2})(?::(\d{2})(?:[.,](\d{1,3})\d*)?)?(Z|[+-]\d{2}:?\d{2}|[+-]\d{2})?)?$/i;

/**
 * The moment that a date text, a count of milliseconds or a date names; null when it names none.
 * A text without a UTC offset is local time, as the bank's texts are meant, or UTC with the flag on.
 */
export function parseDate(value: unknown, utc = false): Date | null {
  if (value instanceof Date || typeof value === 'number') {
    const date = new Date(value);
    return isValidDate(date) ? date : null;
  }
  if (typeof value !== 'string' || value === '') return null;
  return readIso(value, utc ? 'Z' : '') ?? parseByPattern(value, 'DD.MM.YYYY HH:mm:ss');
}

/** The very moment that the bank means, wherever the phone is: without an offset, a text is Moscow time. */
export function parseBankMoment(text: string | undefined): Date | null {
  return readIso(text ?? '', '+03:00');
}

/** The calendar date, at local midnight, of a text in one of the forms that people and services write; null otherwise. */
export function parseDateMulti(text: string | null | undefined): Date | null {
  if (!text) return null;
  const date =
    readIso(text) ??
    (text.length === 10
      ? ['DD.MM.YYYY', 'DD/MM/YYYY', 'DD-MM-YYYY', 'YYYY/MM/DD', 'YYYY.MM.DD']
          .map((pattern) => parseByPattern(text, pattern))
          .find((found) => found)
      : null);
  return date ? startOfDay(date) : null;
}

/** The local date of a text written by a pattern whose last parts may be missing; null when the text doesn't fit. */
export function parseByPattern(text: string, pattern: string): Date | null {
  const found: Record<string, number> = {};
  let rest = text;
  for (const part of pattern.match(patternParts) ?? []) {
    if (!rest) break;
    if (/^\w{2,4}$/.test(part)) {
      const digits = rest.slice(0, part.length);
      if (digits.length !== part.length || /\D/.test(digits)) return null;
      found[part] = Number(digits);
      rest = rest.slice(part.length);
    } else {
      const literal = part.replace(/^\[(.*)\]$/, '$1');
      if (!rest.startsWith(literal)) return null;
      rest = rest.slice(literal.length);
    }
  }
  const year = found['YYYY'] ?? 2000 + found['YY'];
  return rest
    ? null
    : localDate(year, found['MM'], found['DD'], found['HH'], found['mm'], found['ss']);
}

/**
 * The day that a client means by a text typed in the order of the pattern: day and month of one or
 * two digits, a year of two (1969 to 2068) or four (1900 to 2099). Parts left out at the end are today's.
 */
export function parseTypedDate(text: string, pattern = 'DD.MM.YYYY'): Date | null {
  if (!/^\d+([./-]\d+){0,2}[./-]?$/.test(text)) return null;
  const groups = text.match(/\d+/g) ?? [];
  const order: string[] = pattern.match(/DD|MM|YY(?!Y)/g) ?? [];
  const today = new Date();
  const [day, month, year] = [
    groups[order.indexOf('DD')] ?? `${today.getDate()}`,
    groups[order.indexOf('MM')] ?? `${today.getMonth() + 1}`,
    groups[order.indexOf('YY')] ?? `${today.getFullYear()}`,
  ];
  if (day.length > 2 || month.length > 2 || !/^(19|20)?\d\d$/.test(year)) return null;
  const century = year.length === 4 ? 0 : +year <= 68 ? 2000 : 1900;
  return localDate(century + +year, +month, +day);
}

function readIso(text: string, usualOffset = ''): Date | null {
  const match = iso.exec(text);
  if (!match) return null;
  const [, year, month, day, hours = '00', minutes = '00', seconds = '00', fraction = ''] = match;
  const milliseconds = fraction.padEnd(3, '0');
  const local = localDate(+year, +month, +day, +hours, +minutes, +seconds, +milliseconds);
  const offset = match[8] ?? usualOffset;
  if (!local || !offset) return local;
  const [, sign, offsetHours, offsetMinutes = '00'] = /^([+-])(..):?(..)?$/.exec(offset) ?? [];
  const zone = sign ? `${sign}${offsetHours}:${offsetMinutes}` : 'Z';
  return new Date(`${year}-${month}-${day}T${hours}:${minutes}:${seconds}.${milliseconds}${zone}`);
}

/** A moment on the local clock; null for a day or a time that no calendar or clock shows. */
function localDate(
  year: number,
  month: number,
  day: number,
  hours = 0,
  minutes = 0,
  seconds = 0,
  milliseconds = 0,
): Date | null {
  const date = new Date(2000, 0, 1, hours, minutes, seconds, milliseconds);
  // Written apart, since the constructor takes the years 0 to 99 for those of the last century.
  date.setFullYear(year, month - 1, day);
  const exists =
    date.getMonth() === month - 1 &&
    date.getDate() === day &&
    hours < 24 &&
    minutes < 60 &&
    seconds < 60;
  return exists ? date : null;
}
