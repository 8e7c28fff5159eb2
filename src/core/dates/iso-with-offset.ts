import { formatDate } from './date-format-utils';

/** 2024-04-15T00:00:00+03:00: the local clock's time to the second, and its offset from UTC. */
export function formatIsoWithOffset(date: Date): string {
  const minutes = -date.getTimezoneOffset();
  const two = (value: number): string => String(Math.trunc(Math.abs(value))).padStart(2, '0');
  const offset = `${minutes < 0 ? '-' : '+'}${two(minutes / 60)}:${two(minutes % 60)}`;
  return formatDate(date, 'YYYY-MM-DD[T]HH:mm:ss') + offset;
}
