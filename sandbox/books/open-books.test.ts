import assert from 'node:assert/strict';
import { test } from 'node:test';
import { isAccountNumber, isCardNumber } from './numbers.ts';
import { openBooks } from './open-books.ts';

// Ends of months, a leap day and the turn of a year are where dates relative to today go wrong.
const days = ['2026-12-26T14:00', '2027-03-31T09:00', '2028-02-29T23:50', '2027-01-01T00:05'];

for (const day of days) {
  test(`the books agree with each other on ${day}`, () => {
    const now = new Date(day);
    const books = openBooks(now);

    for (const account of books.accounts) {
      const operations = books.operations(account.number);
      assert.ok(isAccountNumber(account.number), `${account.number} has a wrong check digit`);
      assert.ok(operations.length, `${account.title} has no past`);
      let balance = 0;
      for (const { at, amount, title } of operations) {
        balance += amount;
        const floor = account.kind === 'loan' ? -Infinity : -(account.limit ?? 0);
        assert.ok(balance >= floor, `${account.title} is overdrawn by ${title} on ${at}`);
        assert.ok(
          at <= now && at >= account.opened,
          `${title} stands outside of its account's life`,
        );
      }
      assert.equal(books.balance(account.number), balance);
    }

    const all = books.accounts.flatMap(({ number }) => books.operations(number));
    const byId = new Map(all.map((line) => [line.id, line]));
    for (const { twin, amount, account } of all) {
      const other = byId.get(twin ?? '');
      if (!other || books.account(account)?.currency !== books.account(other.account)?.currency)
        continue;
      assert.equal(amount + other.amount, 0, 'what leaves one account arrives on the other');
    }

    for (const card of books.cards) {
      assert.ok(isCardNumber(card.pan));
      assert.equal(books.account(card.account)?.client, card.client);
      const foreign = all.filter(
        (line) => line.card === card.hash && line.account !== card.account,
      );
      assert.deepEqual(foreign, [], 'a card spends from its own account only');
    }

    for (const loan of books.loans.filter(({ kind }) => kind === 'credit')) {
      const paid = loan.schedule.filter(
        ({ date }) => date.getTime() + 7 * 3_600_000 <= now.getTime(),
      );
      assert.equal(-books.balance(loan.account), paid.at(-1)?.left ?? loan.sum);
      assert.equal(loan.schedule.at(-1)?.left, 0);
    }
  });
}
