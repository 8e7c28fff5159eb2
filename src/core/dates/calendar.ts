const dayLength = 86_400_000;

export function isValidDate(value: unknown): value is Date {
  return value instanceof Date && !Number.isNaN(value.getTime());
}

export function startOfDay(date: Date): Date {
  const start = new Date(date);
  start.setHours(0, 0, 0, 0);
  return start;
}

/** The last millisecond of the local day. */
export function endOfDay(date: Date): Date {
  const end = new Date(date);
  end.setHours(23, 59, 59, 999);
  return end;
}

/** Midnight of the first day of the date's month, or of the month so many months later. */
export function startOfMonth(date: Date, monthsLater = 0): Date {
  return new Date(date.getFullYear(), date.getMonth() + monthsLater, 1);
}

/** The last millisecond of the date's month, or of the month so many months later. */
export function endOfMonth(date: Date, monthsLater = 0): Date {
  return endOfDay(addDays(startOfMonth(date, monthsLater + 1), -1));
}

/** 0 for Monday to 6 for Sunday. */
export function weekdayOf(date: Date): number {
  return (date.getDay() + 6) % 7;
}

export function addDays(date: Date, count: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + count);
  return moved;
}

/** Moves the month and keeps the day: one that the target month lacks runs over into the next month. */
export function addMonths(date: Date, count: number): Date {
  const moved = new Date(date);
  moved.setMonth(moved.getMonth() + count);
  return moved;
}

/** Moves the month as `addMonths` does, but a day that the target month lacks becomes its last one. */
export function addCalendarMonths(date: Date, count: number): Date {
  const moved = addMonths(date, count);
  if (moved.getDate() !== date.getDate()) moved.setDate(0);
  return moved;
}

export function addYears(date: Date, count: number): Date {
  return addMonths(date, 12 * count);
}

/** Whole days from the day of `from` to the day of `to` on the local calendar. */
export function daysBetween(from: Date, to: Date): number {
  return Math.round((clockFace(startOfDay(to)) - clockFace(startOfDay(from))) / dayLength);
}

/** Months from the month of `from` to the month of `to`. */
export function monthsBetween(from: Date, to: Date): number {
  return (to.getFullYear() - from.getFullYear()) * 12 + to.getMonth() - from.getMonth();
}

/** False when a date is missing. */
export function isSameDay(first: Date | undefined, second: Date | undefined): boolean {
  return !!first && !!second && daysBetween(first, second) === 0;
}

/** The date itself when its day lies within the limits, otherwise the limit that it has passed. */
export function clampDay(date: Date, min: Date | undefined, max: Date | undefined): Date {
  if (min && daysBetween(min, date) < 0) return min;
  return max && daysBetween(max, date) > 0 ? max : date;
}

/** Days from one moment to another, the last one cut when it is not full. */
export function fullDaysBetween(from: Date, to: Date): number {
  return Math.floor((clockFace(to) - clockFace(from)) / dayLength);
}

/** Calendar months from one moment to a later one, the last one cut when it is not full. */
export function fullMonthsBetween(from: Date, to: Date): number {
  const count = 12 * (to.getFullYear() - from.getFullYear()) + to.getMonth() - from.getMonth();
  return addCalendarMonths(from, count) > to ? count - 1 : count;
}

/** What the local clock shows, as a count of milliseconds: a day of 23 or 25 hours counts as a whole one. */
function clockFace(date: Date): number {
  return date.getTime() - date.getTimezoneOffset() * 60_000;
}
