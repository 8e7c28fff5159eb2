import {
  addCalendarMonths,
  addDays,
  endOfDay,
  endOfMonth,
  startOfDay,
  startOfMonth,
} from '@bank/core/dates/calendar';

/** The titles of the preset periods. */
export enum DateRangePresetName {
  yesterday = 'Вчера',
  two_days = '2 дня',
  week = 'Неделя',
  month = '1 мес',
  quarter = '3 мес',
  half_year = ' 6 мес',
  year = 'Год',
  last_month = 'Прошлый месяц',
  last_quarter = 'Прошлый квартал',
  last_half_year = 'Прошлые полгода',
  last_year = 'Прошлый год',
}

export interface PresetDays {
  start: Date;
  end: Date;
}

export interface DateRangePreset {
  readonly name: string;
  readonly value: PresetDays;
}

type Rule = (today: Date) => PresetDays;

const daysBack =
  (first: number, last = 0): Rule =>
  (today) => ({ start: addDays(today, -first), end: addDays(today, -last) });

const monthsBack =
  (count: number): Rule =>
  (today) => ({ start: addDays(addCalendarMonths(today, -count), -1), end: today });

/** The last completed calendar month, quarter, half-year or year, by its length in months. */
const lastCompleted =
  (months: number): Rule =>
  (today) => {
    const passed = today.getMonth() % months;
    return { start: startOfMonth(today, -passed - months), end: endOfMonth(today, -passed - 1) };
  };

const rules: Record<DateRangePresetName, Rule> = {
  [DateRangePresetName.yesterday]: daysBack(1, 1),
  [DateRangePresetName.two_days]: daysBack(1),
  [DateRangePresetName.week]: daysBack(6),
  [DateRangePresetName.month]: monthsBack(1),
  [DateRangePresetName.quarter]: monthsBack(3),
  [DateRangePresetName.half_year]: monthsBack(6),
  [DateRangePresetName.year]: monthsBack(12),
  [DateRangePresetName.last_month]: lastCompleted(1),
  [DateRangePresetName.last_quarter]: lastCompleted(3),
  [DateRangePresetName.last_half_year]: lastCompleted(6),
  [DateRangePresetName.last_year]: lastCompleted(12),
};

/** A preset whose days are counted each time they are read: the application outlives midnight. */
export function presetOf(period: DateRangePresetName, name: string = period): DateRangePreset {
  return {
    name,
    get value() {
      const { start, end } = rules[period](new Date());
      return { start: startOfDay(start), end: endOfDay(end) };
    },
  };
}

export const PredefinedDateRanges: readonly DateRangePreset[] = Object.values(
  DateRangePresetName,
).map((period) => presetOf(period));

/** The presets of these titles, in the order of `PredefinedDateRanges`. */
export function presetsNamed(names: readonly string[]): DateRangePreset[] {
  return PredefinedDateRanges.filter(({ name }) => names.includes(name));
}
