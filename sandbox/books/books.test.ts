import assert from 'node:assert/strict';
import { test } from 'node:test';
import { disagreements } from './agreement.ts';
import { sumOf } from './books.ts';
import { debtOf } from './debts.ts';
import { openBooks } from './open-books.ts';

const at = new Date('2026-12-26T14:00');
const title = 'Проба';

function open() {
  const books = openBooks(at);
  const [from, holiday, dollars, second] = books.accounts;
  const balances = () => books.accounts.map(({ number }) => books.balance(number));
  const before = balances();
  /** By how much each account has changed, those that have not left out. */
  const changes = () =>
    balances()
      .map((balance, index) => balance - before[index])
      .filter(Boolean);
  return { books, from, holiday, dollars, second, loan: books.loans[1], changes };
}

test('a payment takes amount and fee in one line, which only its client finds again', () => {
  const { books, from, changes } = open();
  const paid = books.pay({ from, amount: 150_000, fee: 3_000, at, title, way: 'details' });
  assert.deepEqual(changes(), [-153_000]);
  assert.equal(sumOf(paid), 150_000);
  assert.equal(books.byOrder('demo', paid.orderId ?? ''), paid);
  assert.equal(books.byOrder('second', paid.orderId ?? ''), undefined);
  assert.deepEqual(disagreements(books), []);
});

test('a transfer to another client arrives without the fee, and each sees the other', () => {
  const { books, from, second, changes } = open();
  const party = { name: 'Пётр Сергеевич И.', phone: '9215554418' };
  const order = { from, to: second, amount: 50_000, fee: 500, at, title, party };
  const { out, into } = books.move({ ...order, way: 'phone' });
  assert.deepEqual(changes(), [-50_500, 50_000]);
  assert.deepEqual([out.party?.account, out.party?.phone], [second.number, party.phone]);
  assert.deepEqual([into.party?.name, into.party?.phone], ['Мария Андреевна С.', '9135551234']);
  assert.equal(books.byOrder('second', out.orderId ?? ''), into);
  assert.deepEqual(disagreements(books), []);
});

test('a repayment between two dates settles the interest, and needs a new schedule', () => {
  const { books, from, loan, changes } = open();
  const { interest } = debtOf(books, loan, at);
  assert.ok(interest > 0);
  books.repay({ loan, from, principal: 100_000, interest, at });
  assert.deepEqual(changes(), [-100_000 - interest, 100_000]);
  assert.equal(debtOf(books, loan, at).interest, 0);
  assert.match(disagreements(books).join(), /schedule .* does not settle/);
});

test('what is refused leaves no trace', () => {
  const { books, from, holiday, dollars, second, loan, changes } = open();
  const order = { from, amount: 100, at, title };
  const debt = books.account(loan.account) ?? from;
  const owed = -books.balance(loan.account);
  holiday.closed = at;
  for (const [code, movement] of [
    ['Amount', () => books.pay({ ...order, amount: 0.5 })],
    ['Amount', () => books.pay({ ...order, fee: -1 })],
    ['Amount', () => books.receive({ to: from, amount: NaN, at, title })],
    ['Funds', () => books.pay({ ...order, amount: books.available(from), fee: 1 })],
    ['Closed', () => books.receive({ to: holiday, amount: 1, at, title })],
    ['Currency', () => books.move({ ...order, to: dollars })],
    ['Currency', () => books.move({ ...order, to: second, arrives: 101 })],
    ['Account', () => books.move({ ...order, to: debt })],
    ['Currency', () => books.repay({ loan, from: dollars, principal: 1, interest: 0, at })],
  ] as const) {
    assert.throws(movement, { code: `Transfer.${code}` }, String(movement));
  }
  assert.deepEqual(changes(), []);

  books.receive({ to: from, amount: owed + 1, at, title });
  assert.throws(() => books.repay({ loan, from, principal: owed + 1, interest: 0, at }), {
    code: 'Transfer.OverDebt',
  });
});

test('books that were meddled with say where', () => {
  const order = { amount: 100, at, title, way: 'card', orderId: '7' } as const;
  const cases: [RegExp, (opened: ReturnType<typeof open>) => unknown][] = [
    [/is closed with/, ({ holiday }) => (holiday.closed = at)],
    [/not its balance/, ({ books, from }) => books.pay({ ...order, from }).amount--],
    [/paid twice/, ({ books, from }) => [1, 2].map(() => books.pay({ ...order, from }))],
    [
      /card of another account/,
      ({ books, second }) => books.pay({ ...order, from: second, card: books.cards[0].hash }),
    ],
    [
      /has not arrived/,
      ({ books, from, second }) => (books.move({ ...order, from, to: second }).out.fee = 1),
    ],
  ];
  for (const [words, meddle] of cases) {
    const opened = open();
    meddle(opened);
    assert.match(disagreements(opened.books).join(), words);
  }
});
