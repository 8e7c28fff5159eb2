import type { Bank } from '../bank.ts';
import { debtOf } from '../books/debts.ts';
import { shortNumber } from '../books/numbers.ts';

/**
 * One client's books as the bank holds them: sums in kopecks, operations newest first, all unless
 * `latest` says how many.
 */
export function clientBooks(bank: Bank, login: string, latest?: number) {
  const { books } = bank;
  const now = bank.now();
  if (!books.clients.some((client) => client.login === login)) return undefined;
  const own = <T extends { client: string }>(list: readonly T[]) =>
    list.filter(({ client }) => client === login);
  const accounts = own(books.accounts);
  const balances = (number: string) => {
    const held = books.held(number).reduce((sum, { amount }) => sum - amount, 0);
    const account = books.account(number);
    return {
      /** What the client may spend; a credit card's unused limit is part of it. */
      available: account ? books.available(account) : 0,
      /** All operations of the account together; below zero is owed to the bank. */
      balance: books.balance(number),
      held,
    };
  };
  return {
    accounts: accounts
      .filter(({ kind }) => kind === 'current')
      .map((account) => ({ ...account, ...balances(account.number) })),
    cards: own(books.cards).map((card) => ({ ...card, ...balances(card.account) })),
    deposits: own(books.deposits)
      .filter(({ account }) => !books.account(account)?.closed)
      .map((deposit) => ({
        ...deposit,
        ...balances(deposit.account),
        shortNumber: shortNumber(deposit.account),
      })),
    loans: own(books.loans).map((loan) => {
      const { principal, interest, total } = debtOf(books, loan, now);
      /** `owed` is what the client sees: principal and interest up to today. */
      return { ...loan, principal, interest, owed: total };
    }),
    operations: books.operationsOf(login).slice(0, latest),
  };
}
