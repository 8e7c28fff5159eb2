const two = (value: number) => String(value).padStart(2, '0');

/** A calendar day as the bank writes it: 2026-03-09. */
export const dayText = (date: Date) =>
  `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;

/** A moment as the bank writes it, in its own local time: 2026-03-09T14:05:00. */
export const momentText = (date: Date) =>
  `${dayText(date)}T${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;

export const startOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate());

export const addDays = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, date.getHours());

/** The same day of another month, or that month's last day where it is shorter. */
/** Neither Saturdays nor Sundays count. */
export function addWorkDays(date: Date, days: number): Date {
  let day = date;
  for (let left = days; left > 0; left -= day.getDay() % 6 ? 1 : 0) day = addDays(day, 1);
  return day;
}

export function addMonths(date: Date, months: number): Date {
  const first = new Date(date.getFullYear(), date.getMonth() + months, 1);
  const last = new Date(first.getFullYear(), first.getMonth() + 1, 0).getDate();
  return new Date(first.getFullYear(), first.getMonth(), Math.min(date.getDate(), last));
}

export const daysBetween = (from: Date, to: Date) =>
  Math.round((startOfDay(to).getTime() - startOfDay(from).getTime()) / 86_400_000);
