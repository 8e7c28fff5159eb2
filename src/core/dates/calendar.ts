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

/** Days from one moment to another, the last one cut when it is not full. */
export function fullDaysBetween(from: Date, to: Date): number {
  return Math.floor((clockFace(to) - clockFace(from)) / dayLength);
}

/** What the local clock shows, as a count of milliseconds: a day of 23 or 25 hours counts as a whole one. */
function clockFace(date: Date): number {
  return date.getTime() - date.getTimezoneOffset() * 60_000;
}
