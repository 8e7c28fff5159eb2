import { isValidDate, startOfDay } from '../dates/calendar';
import { MonthNamesGenitive } from '../dates/date-format-utils';

/** The list followed by fillers. */
export function padArray<T>(list: readonly T[], count: number, filler: T = '' as T): T[] {
  return [...list, ...Array<T>(count).fill(filler)];
}

/** Sorts numbers, those that are missing after the others. */
export function nullSafeCompare(first: number | null, second: number | null): number {
  if (first === null || second === null) return Number(first === null) - Number(second === null);
  return first - second;
}

export interface SortKey<T> {
  prop: (entry: T) => unknown;
  /** "abs" and "asc" put the smallest first, "desc" the largest. */
  direction: 'abs' | 'asc' | 'desc';
}

/** Sorts the list in place by the first key that tells two entries apart, and returns it. */
export function sortByProps<T>(list: T[] | null | undefined, keys: readonly SortKey<T>[]): T[] {
  return (list ?? []).sort((first, second) => {
    for (const { prop, direction } of keys) {
      const difference = compareValues(prop(first), prop(second));
      if (difference) return direction === 'desc' ? -difference : difference;
    }
    return 0;
  });
}

function compareValues(first: unknown, second: unknown): number {
  if (typeof first === 'number') return Math.sign(first - Number(second)) || 0;
  if (first instanceof Date) return Math.sign(first.getTime() - Number(second)) || 0;
  if (typeof first !== 'string' || typeof second !== 'string' || !first || !second) return 0;
  const [a, b] = [first.toLowerCase(), second.toLowerCase()];
  return Number(a > b) - Number(a < b);
}

export interface Group<T, Key> {
  Key: Key;
  Values: T[];
}

/** Groups entries by their key, in the order in which the keys first appear. */
export function groupConsecutive<T, Key>(
  list: readonly T[],
  keyOf: (entry: T) => Key,
): Group<T, Key>[] {
  const groups: Group<T, Key>[] = [];
  let run: { key: Key; group: Group<T, Key> } | undefined;
  for (const entry of list) {
    const key = keyOf(entry);
    // Within a run the number 5 and the text "5" are the same key, as the bank sends both.
    if (!run || run.key != key) {
      let group = groups.find((existing) => existing.Key === key);
      if (!group) groups.push((group = { Key: key, Values: [] }));
      run = { key, group };
    }
    run.group.Values.push(entry);
  }
  return groups;
}

type DateOf<T> = (operation: T) => Date | null | undefined;

/** The operations of one day under the names of its year, month and day. */
export interface DayGroup<T> {
  yearName: string;
  items: { monthName: string; items: { dayName: string; items: T[] } };
}

/**
 * Groups operations by local day, the newest first; within a day they keep their order. Those
 * without a date come last, in a group without names.
 */
export function groupByDate<T extends { Date: Date }>(operations: readonly T[]): DayGroup<T>[];
export function groupByDate<T>(operations: readonly T[], dateOf: DateOf<T>): DayGroup<T>[];
export function groupByDate<T>(
  operations: readonly T[],
  dateOf: DateOf<T> = (operation) => (operation as { Date: Date }).Date,
): DayGroup<T>[] {
  const days = new Map<number, T[]>();
  for (const operation of operations) {
    const date = dateOf(operation);
    const day = isValidDate(date) ? startOfDay(date).getTime() : -Infinity;
    if (!days.get(day)?.push(operation)) days.set(day, [operation]);
  }
  return [...days]
    .sort(([first], [second]) => second - first)
    .map(([time, items]) => {
      const day = new Date(time);
      const [yearName, monthName, dayName] = isValidDate(day)
        ? [String(day.getFullYear()), MonthNamesGenitive[day.getMonth()], String(day.getDate())]
        : ['', '', ''];
      return { yearName, items: { monthName, items: { dayName, items } } };
    });
}

/** "5 Января 2024" over the operations of that day; it also tells the groups of a list apart. */
export function dayTitle({ yearName, items }: DayGroup<unknown>): string {
  return `${items.items.dayName} ${items.monthName} ${yearName}`.trim();
}
