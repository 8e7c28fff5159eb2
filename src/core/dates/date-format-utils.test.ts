/*
 * Checks the writing and reading of dates and the calendar arithmetic under a frozen clock. The
 * main block runs once per time zone, so a result that leans on UTC or on the zone of the machine
 * fails in at least one of them. The last test stands outside the block, as its invalid values
 * depend on no zone.
 */
import { addMonths, addYears, daysBetween } from './calendar';
import {
  dayWordOrDate,
  formatDate,
  formatDateDots,
  formatDateTimeShort,
  formatIsoDate,
  formatTimeDate,
  humanDate,
  toIsoDateLocal,
  toIsoDateTime,
} from './date-format-utils';
import { parseDate, parseDateMulti } from './read-date';

/**
 * `Date` reads a text with a time but no offset as local, whereas a bare date would be UTC. Hence
 * the tables spell out even midnight.
 */
const at = (text: string): Date => new Date(text);

// The bank is in Moscow, its clients are everywhere between Kaliningrad and Kamchatka, and abroad.
describe.each(['Europe/Kaliningrad', 'Asia/Kamchatka', 'America/New_York'])('in %s', (zone) => {
  beforeEach(() => {
    // The zone comes first: the next line builds 12:30 on Wednesday, 5 March, from local parts,
    // and must do so in the stubbed zone.
    vi.stubEnv('TZ', zone);
    vi.useFakeTimers({ now: new Date(2025, 2, 5, 12, 30), toFake: ['Date'] });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });

  // Rows sit on the borders between titles. Weeks begin on Monday: 5 March is in week 9, 24
  // February to 2 March in week 8, 17 February in week 7, and 16 February in week 6, too far back
  // for a title. 3 March is in the current week but matches the title for two days ago.
  it.each([
    ['2025-03-07T23:59', 'Послезавтра, 7 Марта'],
    ['2025-03-06T00:00', 'Завтра, 6 Марта'],
    ['2025-03-05T00:00', 'Сегодня, 5 Марта'],
    ['2025-03-04T23:59', 'Вчера, 4 Марта'],
    ['2025-03-03T00:00', 'Позавчера, 3 Марта'],
    ['2025-03-02T23:59', 'На прошлой неделе, 2 Марта'],
    ['2025-02-24T00:00', 'На прошлой неделе, 24 Февраля'],
    ['2025-02-17T00:00', 'Две недели назад, 17 Февраля'],
    ['2025-02-16T23:59', '16 Февраля'],
    ['2024-03-04T12:00', '4 Марта 2024'],
  ])('humanDate of %s is %s', (date, text) => {
    expect(humanDate(at(date))).toBe(text);
  });

  it('leaves out or adds what humanDate is asked for', () => {
    expect(humanDate(new Date(), false)).toBe('5 Марта');
    expect(humanDate(new Date(), true, true)).toBe('Сегодня, 5 Марта 2025');
  });

  // Calendar days decide, not hours: 23:59 on 4 March is under 13 hours before the frozen time and
  // still gets a plain date.
  it.each([
    ['2025-03-05T00:00', 'Сегодня'],
    ['2025-03-05T23:59', 'Сегодня'],
    ['2025-03-04T23:59', '04.03.2025'],
    ['2025-03-06T00:00', '06.03.2025'],
  ])('dayWordOrDate of %s is %s', (date, text) => {
    expect(dayWordOrDate(at(date))).toBe(text);
    expect(dayWordOrDate(at(date), false)).not.toBe('Сегодня');
  });

  // Digits past the milliseconds are cut, and an offset is applied: 10:00+0300 is 07:00 UTC. A day
  // or hour that does not exist gives null and does not roll over.
  it.each([
    ['2025-03-05', '2025-03-05T00:00:00.000'],
    ['2025-03-05T00:00:00', '2025-03-05T00:00:00.000'],
    ['2025-03-05 23:59:59.1234567', '2025-03-05T23:59:59.123'],
    ['0001-01-01T00:00:00', '0001-01-01T00:00:00.000'],
    ['01.01.1937', '1937-01-01T00:00:00.000'],
    ['2025-03-05T10:00:00+0300', '2025-03-05T07:00:00.000Z'],
    ['2025-03-05T10:00:00Z', '2025-03-05T10:00:00.000Z'],
    ['2025-02-29', null],
    ['2025-03-05T25:00', null],
    ['5 марта', null],
    ['', null],
    [null, null],
  ])('parseDate of %s is %s', (text, date) => {
    // The `&&` passes an expected null through, so that `at` never sees it.
    expect(parseDate(text)).toEqual(date && at(date));
  });

  it('reads a text without an offset as UTC when told so', () => {
    expect(parseDate('2025-03-05T10:00', true)).toEqual(at('2025-03-05T10:00Z'));
    // An offset in the text outranks the flag.
    expect(parseDate('2025-03-05T10:00+03:00', true)).toEqual(at('2025-03-05T07:00Z'));
  });

  // The time is dropped, so 15:30 becomes midnight. One-digit parts, mixed separators and a
  // trailing space are refused.
  it.each([
    ['01.02.2023', '2023-02-01T00:00'],
    ['2023/02/01', '2023-02-01T00:00'],
    ['2023-02-01T15:30', '2023-02-01T00:00'],
    ['1.2.2023', null],
    ['31.02.2023', null],
    ['01.02.2023 ', null],
    ['01.02-2023', null],
  ])('parseDateMulti of %s is %s', (text, date) => {
    expect(parseDateMulti(text)).toEqual(date && at(date));
  });

  it('writes the calendar date that the client sees', () => {
    // Five past midnight is still 4 March in UTC for the two zones east of it, which would expose
    // a writer that uses UTC.
    const night = at('2025-03-05T00:05:09');
    expect(toIsoDateLocal(night)).toBe('2025-03-05');
    expect(formatIsoDate('2025-03-05')).toBe('2025-03-05');
    expect(formatDateDots(night, '-')).toBe('05-03-2025');
    expect(formatTimeDate(night)).toBe('00:05, 05 Марта 2025');
    expect(formatDateTimeShort('2025-03-05T00:05')).toBe('05.03.25 00:05');
    expect(formatDate(night, 'HH:mm:ss DD.MM.YYYY')).toBe('00:05:09 05.03.2025');
    expect(toIsoDateTime('05.03.2025 09:15')).toBe('2025-03-05T09:15:00');
  });

  it('moves months and years on the local calendar', () => {
    // 31 February 2025 runs three days past the 28th, to 3 March; in the leap year below it is two
    // days, to 2 March.
    expect(addMonths(at('2025-01-31T00:00'), 1)).toEqual(at('2025-03-03T00:00'));
    expect(addMonths(at('2024-01-31T00:00'), 1)).toEqual(at('2024-03-02T00:00'));
    expect(addYears(at('2025-01-01T00:00'), 1)).toEqual(at('2026-01-01T00:00'));
  });

  it('counts a day of 23 or 25 hours as one day', () => {
    // New York skips an hour on 9 March 2025 and repeats one on 2 November, so both spans cross a
    // change of clocks there. The times of day do not count, and an earlier second date gives a
    // negative number.
    expect(daysBetween(at('2025-03-08T12:00'), at('2025-03-10T00:00'))).toBe(2);
    expect(daysBetween(at('2025-11-03T00:00'), at('2025-11-01T23:00'))).toBe(-2);
  });
});

it('says that a value is no date instead of writing one', () => {
  for (const value of ['abc', undefined, new Date(Number.NaN)]) {
    expect(() => formatIsoDate(value)).toThrow('Параметр не является датой');
  }
  expect(toIsoDateLocal(new Date(Number.NaN))).toBe('');
  expect(formatDate(null)).toBe('');
});
