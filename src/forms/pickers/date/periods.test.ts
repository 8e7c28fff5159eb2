/*
 * Checks the date arithmetic behind the period pickers: preset limits, the month grid, typed dates
 * and the names a model gives to periods. Each case fixes the current moment, and the cases that
 * depend on the phone's zone also set `TZ`, then compare results as local time text. Expected
 * values are written out by hand, so month ends, leap years and clock changes are not computed by
 * the code under test.
 */
import { formatDate } from '@bank/core/dates/date-format-utils';
import { DateRange } from '@bank/core/dates/date-range';
import { parseTypedDate } from '@bank/core/dates/read-date';
import { DateRangeControlModel } from './date-range-control-model';
import { DateRangePresetName, presetOf } from './date-range-presets';
import { monthWeeks } from './month-grid/month-weeks';

type Preset = keyof typeof DateRangePresetName;

/**
 * Only `Date` is faked; timers keep running for real. A moment without an offset is read in the
 * current zone, so `TZ` has to be stubbed before this is called.
 */
const setNow = (moment: string): void => {
  vi.useFakeTimers({ now: new Date(moment), toFake: ['Date'] });
};
/**
 * Shows local time down to the second, which exposes a day that is right but starts at the wrong
 * hour. No date gives an empty text.
 */
const clock = (date: Date | null | undefined): string => formatDate(date, 'YYYY-MM-DD HH:mm:ss');
const range = (from?: string, to?: string): DateRange => new DateRange({ from, to });

// Clock and zone are global to the process, and a leftover of either would shift the days in the
// next test.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

// Berlin moves its clocks in the night to 31 March 2024.
describe.each(['Europe/Moscow', 'Asia/Kamchatka', 'America/Los_Angeles', 'Europe/Berlin'])(
  'on a phone in %s',
  (zone) => {
    beforeEach(() => void vi.stubEnv('TZ', zone));

    // Presets counted back from today step back by whole months, stop at the last day of a shorter
    // month, then start one day earlier: from 31 March 2024 a month back is 29 February, so the
    // period starts on the 28th. The `last_` presets are whole calendar units before the current
    // one: on 31 March the last quarter is still October to December.
    it.each<[string, Preset, string, string]>([
      ['2024-03-01', 'yesterday', '2024-02-29', '2024-02-29'],
      ['2023-03-01', 'yesterday', '2023-02-28', '2023-02-28'],
      ['2024-04-01', 'yesterday', '2024-03-31', '2024-03-31'],
      ['2025-01-01', 'two_days', '2024-12-31', '2025-01-01'],
      ['2025-01-03', 'week', '2024-12-28', '2025-01-03'],
      ['2024-03-15', 'month', '2024-02-14', '2024-03-15'],
      ['2024-03-31', 'month', '2024-02-28', '2024-03-31'],
      ['2023-03-31', 'month', '2023-02-27', '2023-03-31'],
      ['2025-01-01', 'month', '2024-11-30', '2025-01-01'],
      ['2024-05-31', 'quarter', '2024-02-28', '2024-05-31'],
      ['2024-03-15', 'half_year', '2023-09-14', '2024-03-15'],
      ['2024-02-29', 'year', '2023-02-27', '2024-02-29'],
      ['2025-03-01', 'year', '2024-02-29', '2025-03-01'],
      ['2024-03-31', 'last_month', '2024-02-01', '2024-02-29'],
      ['2025-01-31', 'last_month', '2024-12-01', '2024-12-31'],
      ['2024-03-31', 'last_quarter', '2023-10-01', '2023-12-31'],
      ['2024-04-01', 'last_quarter', '2024-01-01', '2024-03-31'],
      ['2024-06-30', 'last_half_year', '2023-07-01', '2023-12-31'],
      ['2024-07-01', 'last_half_year', '2024-01-01', '2024-06-30'],
      ['2024-12-31', 'last_half_year', '2024-01-01', '2024-06-30'],
      ['2024-12-31', 'last_year', '2023-01-01', '2023-12-31'],
      ['2025-01-01', 'last_year', '2024-01-01', '2024-12-31'],
    ])('on %s the preset %s runs from %s to %s', (today, preset, first, last) => {
      // The first and the last millisecond of the day must give the same period.
      for (const time of ['00:00:00.000', '23:59:59.999']) {
        setNow(`${today}T${time}`);
        const { start, end } = presetOf(DateRangePresetName[preset]).value;
        expect([clock(start), clock(end)]).toEqual([`${first} 00:00:00`, `${last} 23:59:59`]);
      }
    });

    // The weeks are gaps plus days, divided by seven and rounded up: September 2024 has 6 + 30 =
    // 36 cells to fill, so six weeks, while February 2021 fills exactly four.
    it.each([
      ['2021-02', 4, 0, 28],
      ['2024-02', 5, 3, 29],
      ['2100-02', 4, 0, 28],
      ['2024-03', 5, 4, 31],
      ['2024-09', 6, 6, 30],
      ['2024-12', 6, 6, 31],
      ['2025-01', 5, 2, 31],
    ])('%s has %i weeks, %i gaps before its first day and %i days', (month, count, gaps, days) => {
      // A late hour in the middle of the month shows that only the year and the month of the
      // argument count.
      const weeks = monthWeeks(new Date(`${month}-15T23:30`));
      expect(weeks.map(({ length }) => length)).toEqual(Array(count).fill(7));
      // Gaps are undefined, so the index of the first real day equals the number of gaps before
      // it.
      expect(weeks[0].findIndex(Boolean)).toBe(gaps);
      // Comparing the full list catches a skipped or doubled day, and a day not at midnight, as
      // could happen where the clocks change.
      expect(weeks.flat().filter(Boolean).map(clock)).toEqual(
        Array.from({ length: days }, (_, n) => `${month}-${`${n + 1}`.padStart(2, '0')} 00:00:00`),
      );
    });
  },
);

describe('around midnight in Moscow', () => {
  // Days follow the phone's own zone. At 21:00 UTC on 31 December it is already 1 January in
  // Moscow but 23:00 in Kaliningrad, so there the two days end on the 31st.
  it.each<[string, string, Preset, string, string]>([
    ['Europe/Moscow', '2024-02-29T20:59:59.999Z', 'week', '2024-02-23', '2024-02-29'],
    ['Europe/Moscow', '2024-02-29T21:00:00.000Z', 'week', '2024-02-24', '2024-03-01'],
    ['Europe/Moscow', '2024-02-29T23:59:59.999Z', 'yesterday', '2024-02-29', '2024-02-29'],
    ['Europe/Moscow', '2024-12-31T20:59:59.999Z', 'last_year', '2023-01-01', '2023-12-31'],
    ['Europe/Moscow', '2024-12-31T21:00:00.000Z', 'last_year', '2024-01-01', '2024-12-31'],
    ['Europe/Kaliningrad', '2024-12-31T21:00:00.000Z', 'two_days', '2024-12-30', '2024-12-31'],
    ['Asia/Vladivostok', '2024-12-31T20:59:59.999Z', 'two_days', '2024-12-31', '2025-01-01'],
  ])('a phone in %s at %s counts %s from %s to %s', (zone, moment, preset, first, last) => {
    vi.stubEnv('TZ', zone);
    setNow(moment);
    const { start, end } = presetOf(DateRangePresetName[preset]).value;
    expect([clock(start), clock(end)]).toEqual([`${first} 00:00:00`, `${last} 23:59:59`]);
  });

  it("a field built the day before names today's periods", () => {
    vi.stubEnv('TZ', 'Europe/Moscow');
    setNow('2024-03-15T20:59:59Z');
    const model = new DateRangeControlModel('Period', null, { format: 'DD.MM.YY' });
    model.setRanges(['Вчера', 'Неделя']);
    const names = (): string[] =>
      [range('2024-03-15', '2024-03-15'), range('2024-03-09', '2024-03-15')].map((period) =>
        model.getRangeName(period),
      );
    expect(names()).toEqual(['Сегодня', 'Неделя']);
    // One second later it is 16 March in Moscow. The same model must now call the 15th yesterday,
    // and 9–15 March no longer matches the week, which has become 10–16 March. Preset days kept
    // from `setRanges` would fail here.
    setNow('2024-03-15T21:00:00Z');
    expect(names()).toEqual(['Вчера', '09.03.24 – 15.03.24']);
  });
});

// Missing parts come from the current date, so "05." is 5 April 2024, and "31" is refused because
// April has 30 days. Two-digit years up to 68 fall in the 2000s, from 69 in the 1900s.
it.each([
  ['05.03.2023', '2023-03-05'],
  ['5.3.23', '2023-03-05'],
  ['31.12.68', '2068-12-31'],
  ['01.01.69', '1969-01-01'],
  ['29.02', '2024-02-29'],
  ['05.', '2024-04-05'],
  ['31', ''],
  ['29.02.2023', ''],
  ['05.13.24', ''],
  ['05.03.202', ''],
  ['15.01.1126', ''],
  ['05.03.2', ''],
  ['05..03', ''],
  ['', ''],
])('in April 2024 the typed "%s" means "%s"', (text, day) => {
  setNow('2024-04-15T12:00');
  // An empty `day` stays empty through `&&` and so matches the text of no date.
  expect(clock(parseTypedDate(text))).toBe(day && `${day} 00:00:00`);
});

describe('DateRangeControlModel', () => {
  beforeEach(() => setNow('2024-03-15T12:00'));

  // A preset's name needs an exact match: a start at 10:00 instead of midnight falls back to the
  // dates. The leading space belongs to the expected name.
  it.each([
    ['2023-09-14', '2024-03-15', ' 6 мес'],
    ['2023-09-14T10:00', '2024-03-15', '14.09.2023 – 15.03.2024'],
    ['2024-03-14', '2024-03-14', 'Только 14.03.2024'],
    ['2024-03-05', undefined, '05.03.2024 – ...'],
    [undefined, undefined, ''],
  ])('names %s to %s "%s"', (from, to, name) => {
    const model = new DateRangeControlModel('Period', null, {});
    model.setRanges([DateRangePresetName.half_year]);
    model.setValue(range(from, to));
    expect(model.rangeName).toBe(name);
  });

  it('follows what is written into its control once it has presets, and tells the calendar only of setValue', () => {
    const initial = range('2024-03-01', '2024-03-02');
    const model = new DateRangeControlModel('Period', initial, { required: true });
    const told: unknown[] = [];
    model.UpdateCalendar.subscribe((value) => told.push(value));
    expect([model.CurrentValue, model.isTouched]).toEqual([initial, false]);

    model.Control.setValue(presetOf(DateRangePresetName.year).value);
    // As text a period is its two days in digits, run together. The name is still empty because no
    // presets are set yet.
    expect([`${model.CurrentValue}`, model.rangeName]).toEqual(['2023031420240315', '']);
    model.setRanges(['Год', 'Квартал', 'Неделя']);
    expect(model.Options.preDefinedRanges?.map(({ name }) => name)).toEqual(['Неделя', 'Год']);
    // Setting the presets renames the present period without a new value being written.
    expect(model.rangeName).toBe('Год');
    model.Control.setValue(null);
    expect([model.rangeName, model.Control.valid]).toEqual(['', false]);

    model.resetToDefault();
    // The two direct writes into the control left no entry; only the reset did.
    expect(told).toEqual([initial]);
    expect(model.rangeName).toBe('01.03.2024 – 02.03.2024');
  });
});
