/*
 * Checks how ranges are built from presets and texts, then split, compared and written out. Most
 * expectations use `toString`, which joins the two days as YYYYMMDD, so a single text such as
 * 2025022820250228 covers both ends. Times within the day need separate checks on `From` and `To`.
 */
import { DateRange } from './date-range';

const today = (date: string): void => {
  vi.useFakeTimers({ now: new Date(`${date}T12:30`), toFake: ['Date'] });
};
const range = (from: string, to: string): DateRange => new DateRange({ from, to });

describe('DateRange', () => {
  afterEach(() => vi.useRealTimers());

  // Month ends are the hard cases. On 31 March, one month back first lands on 3 March, as February
  // has no 31st, and is then set to 28 February; in 2024 it is the 29th. The last week is today
  // and six days before: 27 February to 5 March.
  it.each([
    ['2025-01-15', 'getLastMonth', '20241215', '20250115'],
    ['2025-03-31', 'getLastMonth', '20250228', '20250331'],
    ['2024-03-30', 'getLastMonth', '20240229', '20240330'],
    ['2025-03-05', 'getLastWeek', '20250227', '20250305'],
    ['2025-03-05', 'getCurrentDay', '20250304', '20250305'],
    ['2025-03-05', 'getCurrentMonth', '20250301', '20250305'],
    ['2025-03-31', 'getPrevMonth', '20250201', '20250228'],
    ['2025-01-31', 'getPrevMonth', '20241201', '20241231'],
    ['2025-03-05', 'getLastYear', '20240305', '20250305'],
  ] as const)('on %s %s covers %s to %s', (date, preset, from, to) => {
    // Must precede the preset, which reads the clock when called.
    today(date);
    const period = DateRange[preset]();
    expect(period.toString()).toBe(from + to);
    // Built from the day of `To` itself, so this checks the time alone; the day is checked above.
    expect(period.To).toEqual(
      new Date(
        period.To?.getFullYear() ?? 0,
        period.To?.getMonth() ?? 0,
        period.To?.getDate(),
        23,
        59,
        59,
        999,
      ),
    );
  });

  it('ends three months back on the last day of a shorter month', () => {
    today('2025-05-31');
    expect(DateRange.getLastCountMonths(3).From).toEqual(new Date('2025-02-28T00:00'));
  });

  it('keeps the time of its start and takes the whole last day', () => {
    const period = range('2025-03-05T08:15', '2025-03-05T08:15');
    expect(period.From).toEqual(new Date('2025-03-05T08:15'));
    expect(period.To).toEqual(new Date('2025-03-05T23:59:59.999'));
    // Midnight lies before the 08:15 start but on the same day, and the range compares days.
    expect(period.isInRange(new Date('2025-03-05T00:00'))).toBe(true);
    expect(period.isInRange(new Date('2025-03-06T00:00'))).toBe(false);
    expect(DateRange.compareDatesRenge(period, range('2025-03-05', '2025-03-05'))).toBe(true);
  });

  it('splits into pieces without losing an hour between them', () => {
    const period = range('2025-01-01T10:00', '2025-03-15');
    const pieces = period.splitDateRange();
    // 1 January plus 30 days is 31 January, so a full piece covers 31 days. The third would run to
    // 3 April and is cut at the end of the period.
    expect(pieces.map(String)).toEqual([
      '2025010120250131',
      '2025020120250303',
      '2025030420250315',
    ]);
    // Only the first piece keeps the 10:00 start; later ones begin at midnight, so no hours are
    // lost.
    expect(pieces[1].From).toEqual(new Date('2025-02-01T00:00'));
    // With `noGap` neighbours share a day: 31 January ends one piece and starts the next.
    expect(period.splitDateRange(30, true).map(String)).toEqual([
      '2025010120250131',
      '2025013120250302',
      '2025030220250315',
    ]);
  });

  it('splits at a date', () => {
    const period = range('2025-01-01', '2025-01-31');
    const date = new Date('2025-01-10T15:00');
    // The 10th opens the second range by default, and closes the first one when the flag is set.
    expect(period.splitByDate(date).map(String)).toEqual(['2025010120250109', '2025011020250131']);
    expect(period.splitByDate(date, true).map(String)).toEqual([
      '2025010120250110',
      '2025011120250131',
    ]);
    expect(() => period.splitByDate(new Date('2025-02-01T00:00'))).toThrow(
      'Дата не входит в текущий диапазон',
    );
  });

  it('gives one range a day', () => {
    expect(range('2025-02-28', '2025-03-01').getDailyRanges().map(String)).toEqual([
      '2025022820250228',
      '2025030120250301',
    ]);
    // An end before the start counts as zero days apart, which still yields one range.
    expect(range('2025-03-02', '2025-03-01').getDailyRanges()).toHaveLength(1);
  });

  it.each([
    [{ from: '2024-03-01', to: '2024-03-31' }, true, '01.03.2024 - 31.03.2024'],
    [{ from: '2024-03-01' }, true, '01.03.2024- ...'],
    [{ to: '2024-03-31' }, true, '... - 31.03.2024'],
    [{ from: '2025-03-05', to: '2025-03-31' }, true, 'Сегодня - 31.03.2025'],
    [{ from: '2025-03-05', to: '2025-03-31' }, false, '05.03.2025 - 31.03.2025'],
  ])('writes %o, day word %s, as %s', (options, withDayWord, title) => {
    // Fixes which day gets the day word; the rows of 2024 keep their dates.
    today('2025-03-05');
    expect(new DateRange(options).toTitleString(withDayWord)).toBe(title);
  });
});
