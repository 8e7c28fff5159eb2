import type { Books } from './books.ts';
import { addMonths, daysBetween } from './dates.ts';
import type { Kopecks, Loan, Operation } from './records.ts';

/** What a client owes on a loan or a credit card today, and what comes next. */
export interface Debt {
  principal: Kopecks;
  /** Accrued since the last payment. */
  interest: Kopecks;
  /** Everything that is owed. */
  total: Kopecks;
  /** What a credit card still lets the client spend. */
  unused: Kopecks;
  next?: { date: Date; sum: Kopecks };
}

export function debtOf(books: Books, loan: Loan, now: Date): Debt {
  const principal = Math.max(0, -books.balance(loan.account));
  if (loan.kind === 'card') {
    // A month's purchases cost nothing until their grace period ends; a twentieth is due before.
    const date = addMonths(
      new Date(now.getFullYear(), now.getMonth(), 15),
      now.getDate() > 15 ? 1 : 0,
    );
    return {
      principal,
      interest: 0,
      total: principal,
      unused: loan.sum - principal,
      ...(principal && {
        next: { date, sum: Math.min(principal, Math.max(30_000, Math.ceil(principal / 20))) },
      }),
    };
  }
  const coming = loan.schedule.find(({ date, left }) => date > now && left < principal);
  const repayments = books.operations(loan.account).filter((line) => line.interest !== undefined);
  const paid = repayments.at(-1)?.at ?? loan.opened;
  const interest = Math.round((principal * loan.rate * daysBetween(paid, now)) / 36_500);
  return {
    principal,
    interest,
    total: principal + interest,
    unused: 0,
    ...(coming && { next: { date: coming.date, sum: coming.principal + coming.interest } }),
  };
}

/** A month's unpaid purchases by credit card, free of interest until the period ends. */
export interface GracePeriod {
  start: Date;
  fixed: Date;
  end: Date;
  owed: Kopecks;
}

/** Repayments settle the oldest purchases, so what is owed comes from the latest months. */
export function gracePeriods(
  operations: readonly Operation[],
  owed: Kopecks,
  now: Date,
): GracePeriod[] {
  const periods: GracePeriod[] = [];
  for (let back = 0; back < 4 && owed > 0; back++) {
    const start = new Date(now.getFullYear(), now.getMonth() - back, 1);
    const fixed = addMonths(start, 1);
    const spent = operations
      .filter(({ at, amount }) => amount < 0 && at >= start && at < fixed)
      .reduce((sum, { amount }) => sum - amount, 0);
    const part = Math.min(spent, owed);
    if (part > 0) periods.unshift({ start, fixed, end: addMonths(start, 4), owed: part });
    owed -= part;
  }
  return periods;
}
