/*
 * Checks the month names and short day texts against fixed Russian wording, including empty
 * results for a missing or invalid date.
 */
import { formatDayMonth, formatDayMonthShort, monthNamePrepositional } from './month-names';

it('names every month after "в"', () => {
  // Day 1 exists in every month, so no month rolls over.
  const names = Array.from({ length: 12 }, (_, month) =>
    monthNamePrepositional(new Date(2026, month, 1)),
  );
  expect(names.join(' ')).toBe(
    'январе феврале марте апреле мае июне июле августе сентябре октябре ноябре декабре',
  );
});

it('writes a day with its month, and nothing for no date', () => {
  const day = new Date(2026, 2, 5);
  expect([formatDayMonth(day), formatDayMonthShort(day)]).toEqual(['5 марта', '5.03']);
  expect([formatDayMonth(null), formatDayMonthShort(new Date('none'))]).toEqual(['', '']);
});
