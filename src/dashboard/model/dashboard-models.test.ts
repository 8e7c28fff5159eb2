/*
 * Checks the sums over loans and the reading of event dates, with plain objects in place of full
 * models.
 */
import { Money } from '@bank/core/money/money';
import { CreditGroupSummary } from './credit-group-summary';
import { UpcomingEventGroup } from './upcoming-events';

describe('the loans together', () => {
  const credit = (Currency: string, CurrentDebt: number, NextPaymentAmount: number) => ({
    Currency,
    CurrentDebt,
    NextPaymentAmount,
  });

  it('adds debts by currency and rouble payments, to the kopeck', () => {
    const summary = new CreditGroupSummary([
      credit('840', 5, 30),
      credit('810', 0.1, 0.1),
      credit('643', 0, 7),
      credit('810', 0.2, 0.2),
    ]);
    // The 643 loan owes 0 and drops out, while the two 810 loans add up although they stand apart.
    expect(summary.Balances).toEqual([new Money(5, '840'), new Money(0.3, '810')]);
    // Only the 810 payments count: 0.1 + 0.2, without the binary remainder of plain addition.
    expect(summary.NextCreditsPaymentAmount).toBe('0.3');
    expect(new CreditGroupSummary([]).NextCreditsPaymentAmount).toBe('0');
  });
});

describe('the events of a day', () => {
  it.each([
    ['05.03.2026', new Date(2026, 2, 5)],
    ['2026-03-05', new Date(2026, 2, 5)],
    ['soon', null],
    [undefined, null],
  ])('dated %s', (key, day) => {
    const group = new UpcomingEventGroup(key, []);
    expect([group.EventDay, !!group.EventDateString]).toEqual([day, !!day]);
  });
});
