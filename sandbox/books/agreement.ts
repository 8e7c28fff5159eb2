import { type Books, sumOf } from './books.ts';
import { isAccountNumber, isCardNumber } from './numbers.ts';
import type { Account, Loan, Operation } from './records.ts';

/** Where the books contradict themselves, in words; nothing while they agree. */
export function disagreements(books: Books): string[] {
  const lines = books.accounts.flatMap(({ number }) => books.operations(number));
  return [
    ...books.accounts.flatMap((account) => [...ofAccount(books, account)]),
    ...ofLines(books, lines),
    ...ofProducts(books),
    ...books.loans.flatMap((loan) => [...ofSchedule(books, loan)]),
  ];
}

function* ofAccount(books: Books, account: Account): Generator<string> {
  const { number, kind, limit = 0, opened, closed } = account;
  const name = `${account.title} (${number})`;
  if (!isAccountNumber(number)) yield `${name} has a wrong check digit`;
  if (books.account(number) !== account) yield `${name} has the number of another account`;
  let balance = 0;
  let last = opened;
  for (const { at, amount, title } of books.operations(number)) {
    balance += amount;
    if (!Number.isSafeInteger(amount)) yield `"${title}" on ${name} is not in whole kopecks`;
    if (at < last) yield `"${title}" on ${name} is dated before what came earlier`;
    if (kind === 'loan' ? balance > 0 : balance < -limit) {
      yield `"${title}" ${kind === 'loan' ? 'overpays' : 'overdraws'} ${name}`;
    }
    last = at;
  }
  if (balance !== books.balance(number)) yield `The lines of ${name} are not its balance`;
  if (closed && balance !== 0) yield `${name} is closed with ${balance} kopecks on it`;
}

function* ofLines(books: Books, lines: readonly Operation[]): Generator<string> {
  const byId = new Map(lines.map((line) => [line.id, line]));
  const ordered = new Set<string>();
  for (const line of lines) {
    const { title, amount, account, orderId } = line;
    if (line.card && books.cards.find(({ hash }) => hash === line.card)?.account !== account) {
      yield `"${title}" names a card of another account`;
    }
    if (orderId && amount < 0) {
      if (ordered.has(orderId)) yield `Order ${orderId}, "${title}", is paid twice`;
      ordered.add(orderId);
    }
    if (!line.twin) continue;
    const twin = byId.get(line.twin);
    if (twin?.twin !== line.id) yield `"${title}" has lost its other line`;
    else if (
      amount < 0 &&
      books.account(account)?.currency === books.account(twin.account)?.currency &&
      sumOf(line) - (line.interest ?? 0) !== twin.amount
    ) {
      yield `What "${title}" took from one account has not arrived on the other`;
    }
  }
}

function* ofProducts(books: Books): Generator<string> {
  for (const { title, account, client } of [...books.cards, ...books.deposits, ...books.loans]) {
    if (books.account(account)?.client !== client) yield `"${title}" has no account of its client`;
  }
  for (const { title, pan } of books.cards) {
    if (!isCardNumber(pan)) yield `The number of "${title}" has a wrong check digit`;
  }
}

/** The payments still to come settle the debt, no more and no less. */
function* ofSchedule(books: Books, loan: Loan): Generator<string> {
  if (loan.kind === 'card') return;
  let debt = -books.balance(loan.account);
  for (const { principal } of loan.schedule.toReversed()) if (debt > 0) debt -= principal;
  if (debt !== 0) yield `The schedule of "${loan.title}" does not settle its debt`;
}
