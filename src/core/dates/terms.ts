import { fullDaysBetween } from './calendar';
import { countText, NounForms, pluralForm } from './plural-form';
import { parseDate } from './read-date';

/** How long something still lasts: the verb for the leading count, and the term in words. */
export interface Term {
  Title: string;
  Time: string;
}

const remained: NounForms = ['Остался', 'Осталось', 'Осталось'];
const years: NounForms = ['год', 'года', 'лет'];
const yearsGenitive: NounForms = ['года', 'лет', 'лет'];
const months: NounForms = ['месяц', 'месяца', 'месяцев'];
const days: NounForms = ['день', 'дня', 'дней'];

interface Split {
  years: number;
  months: number;
  days: number;
}

/** Splits by the calendar's average month: 400 years hold 146,097 days and 4,800 months. */
function splitByCalendar(count: number): Split {
  const full = Math.floor((count * 4800) / 146_097);
  return {
    years: Math.floor(full / 12),
    months: full % 12,
    days: count - Math.ceil((full * 146_097) / 4800),
  };
}

/** Splits by months of 31 days, as the loan agreements do; a term below a year stays a count of days. */
function splitBy31Days(count: number): Split {
  const full = Math.floor(count / 31);
  return full < 12
    ? { years: 0, months: 0, days: count }
    : { years: Math.floor(full / 12), months: full % 12, days: count % 31 };
}

/** The term left of a loan. */
export function remainingTermFromDays(count: number): Term {
  const left = splitBy31Days(count);
  return left.years
    ? { Title: pluralForm(left.years, remained), Time: allParts(left) }
    : { Title: pluralForm(count, remained), Time: countText(count, days) };
}

/** The term left of a loan between two dates; null when the end has come. */
export function remainingTermBetween(start: Date, end: Date): Term | null {
  if (end <= start) return null;
  const left = splitBy31Days(fullDaysBetween(start, end));
  const parts = [
    left.years && countText(left.years, years),
    left.months && countText(left.months, months),
    countText(left.days, days),
  ];
  return {
    Title: pluralForm(left.years || left.days, remained),
    Time: parts.filter(Boolean).join(' '),
  };
}

/** The term left, its empty parts left out; a text without days ends in a blank. */
export function remainingTermText(count: number | null | undefined): Term {
  if (!count) return { Title: '', Time: '' };
  const left = splitByCalendar(count);
  const Time =
    (left.years ? `${countText(left.years, years)} ` : '') +
    (left.months ? `${countText(left.months, months)} ` : '') +
    (left.days ? countText(left.days, days) : '');
  return { Title: pluralForm(left.years || left.months || left.days, remained), Time };
}

/** The term between two dates, from its largest part down to the days; null when a date is missing. */
export function termBetween(
  start: Date | string | null | undefined,
  end: Date | string | null | undefined,
): Term | null {
  const [from, to] = [parseDate(start), parseDate(end)];
  if (!from || !to) return null;
  const left = splitByCalendar(Math.max(0, fullDaysBetween(from, to)));
  const Title = pluralForm(left.years || left.months || left.days, remained);
  if (left.years) return { Title, Time: allParts(left) };
  const monthPart = left.months ? `${countText(left.months, months)} ` : '';
  return { Title, Time: monthPart + countText(left.days, days) };
}

/** The term of a product in years and "мес.", half a month counting as one, even as the twelfth. */
export function termTextFromDays(count: number | null | undefined, genitive = false): string {
  if (!count) return '';
  const { years: full, months: rest, days: left } = splitByCalendar(count);
  const rounded = rest + (left >= 15 ? 1 : 0);
  if (!full) return `${rounded} мес.`;
  const yearText = countText(full, genitive ? yearsGenitive : years);
  return `${yearText} ${rounded ? `${rounded} мес.` : ''}`;
}

export function termTextFromMonths(count: number | null | undefined, genitive = false): string {
  if (!count) return '';
  const [fullYears, rest] = [Math.floor(count / 12), count % 12];
  const parts = [
    fullYears && countText(fullYears, genitive ? yearsGenitive : years),
    rest && `${rest} мес.`,
  ];
  return parts.filter(Boolean).join(' ');
}

function allParts(term: Split): string {
  return [
    countText(term.years, years),
    countText(term.months, months),
    countText(term.days, days),
  ].join(' ');
}
