/*
 * Splits a loan into monthly instalments: one payment is worked out by the annuity formula and
 * rounded up, then each month's interest is taken from it and the rest lessens the debt until
 * nothing is left.
 */
import { addMonths } from './dates.ts';
import type { Instalment, Kopecks } from './records.ts';

/** What is paid every month, in equal payments. */
export function monthlyPayment(sum: Kopecks, rate: number, months: number): Kopecks {
  const monthly = rate / 100 / 12;
  return Math.ceil((sum * monthly) / (1 - (1 + monthly) ** -months));
}

/** Equal monthly payments; the last one takes up what rounding has left. */
export function loanSchedule(loan: {
  sum: Kopecks;
  rate: number;
  months: number;
  opened: Date;
  payDay: number;
}): Instalment[] {
  const monthly = loan.rate / 100 / 12;
  const payment = monthlyPayment(loan.sum, loan.rate, loan.months);
  const { opened, payDay } = loan;
  const first = new Date(opened.getFullYear(), opened.getMonth() + 1, payDay);
  const schedule: Instalment[] = [];
  let left = loan.sum;
  for (let month = 0; left > 0; month++) {
    // At 12% over two months, 100000 gives a payment of 50752: first 1000 interest and 49752
    // principal, then 502 and the remaining 50248.
    const interest = Math.round(left * monthly);
    const principal = Math.min(left, payment - interest);
    left -= principal;
    schedule.push({ date: addMonths(first, month), principal, interest, left });
  }
  return schedule;
}
