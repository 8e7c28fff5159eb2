/*
 * Opens the books as if on several awkward days and checks that `disagreements` finds nothing,
 * that accounts have a past ending by now, and that loans stand where their schedules put them. A
 * second test plants a seed of its own to see which of its two receipts gets booked.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { areas } from '../areas/index.ts';
import { disagreements } from './agreement.ts';
import { addDays } from './dates.ts';
import { openBooks } from './open-books.ts';

// Ends of months, a leap day and the turn of a year are where dates relative to today go wrong.
// On the last three, a bill or an early salary falls before what it needs.
const days = [
  '2026-12-26T14:00',
  '2027-03-31T09:00',
  '2028-02-29T23:50',
  '2027-01-01T00:05',
  '2026-12-02T01:00',
  '2026-12-19T18:00',
  '2027-01-04T10:00',
];

const seeds = areas.flatMap(({ seed }) => seed ?? []);

for (const day of days) {
  test(`the books agree with each other on ${day}`, () => {
    const now = new Date(day);
    const books = openBooks(now, seeds);

    assert.deepEqual(disagreements(books), []);
    for (const { number, title } of books.accounts) {
      const last = books.operations(number).at(-1);
      assert.ok(last && last.at <= now, `${title} has no past, or one that lies ahead`);
    }

    for (const loan of books.loans.filter(({ kind }) => kind === 'credit')) {
      // Repayments are booked at seven in the morning, so at 00:05 an instalment dated today is
      // still unpaid.
      const paid = loan.schedule.filter(
        ({ date }) => date.getTime() + 7 * 3_600_000 <= now.getTime(),
      );
      // Before the first instalment the whole sum is owed.
      assert.equal(-books.balance(loan.account), paid.at(-1)?.left ?? loan.sum);
      assert.equal(loan.schedule.at(-1)?.left, 0);
    }
  });
}

test("an area's seed takes its turn in the past, and never in the future", () => {
  const books = openBooks(new Date(days[0]), [
    ({ books, today, at: on }) => {
      const refund = { to: books.accounts[0], amount: 100, title: 'Возврат' };
      on(addDays(today, -40), 12, (at) => books.receive({ ...refund, at }));
      // Now is 14:00 on that day, so this refund is dropped and one remains.
      on(today, 23, (at) => books.receive({ ...refund, at }));
    },
  ]);
  assert.equal(books.operationsOf('demo').filter(({ title }) => title === 'Возврат').length, 1);
  assert.deepEqual(disagreements(books), []);
});
