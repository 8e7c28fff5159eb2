import {
  addDays,
  daysBetween,
  endOfMonth,
  monthsBetween,
  startOfDay,
} from '@bank/core/dates/calendar';
import { AutoPaymentPeriod } from './auto-payment-info-model';

/**
 * How often an autopayment pays from tomorrow to the day before its end. `day` counts the week from
 * Monday (1); a month without that day pays on its last one.
 */
export function countPayments(
  period: AutoPaymentPeriod,
  day: number,
  end: Date,
  now = new Date(),
): number {
  const today = startOfDay(now);
  if (period === AutoPaymentPeriod.Weekly) {
    const first = addDays(today, (day - today.getDay() + 7) % 7 || 7);
    return Math.max(0, Math.ceil(daysBetween(first, end) / 7));
  }
  let count = 0;
  for (let later = 0; later <= monthsBetween(today, end); later++) {
    const due = startOfDay(endOfMonth(today, later));
    due.setDate(Math.min(day, due.getDate()));
    if (daysBetween(today, due) > 0 && daysBetween(due, end) > 0) count++;
  }
  return count;
}
