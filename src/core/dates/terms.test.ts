import { pluralForm } from './plural-form';
import {
  remainingTermBetween,
  remainingTermFromDays,
  remainingTermText,
  termBetween,
  termTextFromDays,
  termTextFromMonths,
} from './terms';

it.each([
  [1, 'день'],
  [21, 'день'],
  [101, 'день'],
  [2, 'дня'],
  [4, 'дня'],
  [22, 'дня'],
  [0, 'дней'],
  [5, 'дней'],
  [11, 'дней'],
  [12, 'дней'],
  [14, 'дней'],
  [25, 'дней'],
  [111, 'дней'],
  [112, 'дней'],
])('%i takes "%s"', (count, form) => {
  expect(pluralForm(count, ['день', 'дня', 'дней'])).toBe(form);
});

it.each([
  [2, 'Осталось', '2 дня'],
  [30, 'Осталось', '30 дней'],
  [31, 'Остался', '1 месяц '],
  [60, 'Остался', '1 месяц 29 дней'],
  [365, 'Осталось', '11 месяцев 30 дней'],
  [366, 'Остался', '1 год '],
  [400, 'Остался', '1 год 1 месяц 4 дня'],
  [0, '', ''],
])('%i days left: %s %s', (count, Title, Time) => {
  expect(remainingTermText(count)).toEqual({ Title, Time });
});

it.each([
  [1, 'Остался', '1 день'],
  [100, 'Осталось', '100 дней'],
  [371, 'Остался', '371 день'],
  [372, 'Остался', '1 год 0 месяцев 0 дней'],
  [3650, 'Осталось', '9 лет 9 месяцев 23 дня'],
])('a loan with %i days left: %s %s', (count, Title, Time) => {
  expect(remainingTermFromDays(count)).toEqual({ Title, Time });
});

it.each([
  ['2025-01-01', '2025-01-01', null],
  ['2025-01-02', '2025-01-01', null],
  ['2025-01-01', '2025-01-11', '10 дней'],
  ['2025-01-01', '2026-01-08', '1 год 0 дней'],
  ['2025-01-01', '2026-02-09', '1 год 1 месяц 1 день'],
])('a loan from %s to %s: %s', (start, end, time) => {
  expect(remainingTermBetween(new Date(start), new Date(end))?.Time ?? null).toBe(time);
});

it('writes the term between two dates from its largest part down to the days', () => {
  expect(termBetween('2025-01-01', '2025-01-06')?.Time).toBe('5 дней');
  expect(termBetween('2025-01-01', '2025-02-01')?.Time).toBe('1 месяц 0 дней');
  expect(termBetween('2025-01-01', '2026-01-02')?.Time).toBe('1 год 0 месяцев 0 дней');
  expect(termBetween(null, '2026-01-02')).toBeNull();
});

it.each([
  [10, '0 мес.'],
  [45, '1 мес.'],
  [60, '2 мес.'],
  [365, '12 мес.'],
  [366, '1 год '],
  [730, '1 год 12 мес.'],
  [0, ''],
])('a deposit of %i days: %s', (count, text) => {
  expect(termTextFromDays(count)).toBe(text);
});

it('writes product terms in months and in the genitive', () => {
  expect(termTextFromDays(400, true)).toBe('1 года 1 мес.');
  expect([6, 12, 30, 60].map((count) => termTextFromMonths(count))).toEqual([
    '6 мес.',
    '1 год',
    '2 года 6 мес.',
    '5 лет',
  ]);
});
