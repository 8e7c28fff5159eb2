/*
 * Signs in as a test client, orders papers from the bank and compares the text of the returned
 * PDFs with the books behind them. Expected sums come from the books, not from constants, so the
 * seed data may change without breaking the checks. The second test covers orders that must be
 * refused.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestClient } from '../test-client.ts';
import { pdfText } from '../web/pdf-text.ts';

const EVER = { DATEFROM: '2000.01.01 00:00:00', DATETILL: '2099.12.31 23:59:59' };

/**
 * Dropping all but digits turns "1 234,56" into 123456 kopecks. A label that isn't found gives an
 * empty string, and so 0.
 */
const kopecks = (printed = '') => Number(printed.replace(/[^\d]/g, ''));

test('statements and certificates say what the books hold', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('second');
  const { accounts, operations } = await client.look('books/second');
  const { number, balance, available } = accounts[0];
  const read = async (service: string, fields: object) => {
    const { BASE64, FILENAME } = await client.value(service, { ACCOUNTNO: number, ...fields });
    assert.match(FILENAME, /\.pdf$/);
    return pdfText(Buffer.from(BASE64, 'base64'));
  };
  const statement = (STATEMENTTYPE: string, period = EVER) =>
    read('CB_GETSTATEMENTFILE', { STATEMENTTYPE, ...period });
  const sum = (text: string, label: string) =>
    kopecks(new RegExp(`${label} ([\\d ]+,\\d\\d) ₽`).exec(text)?.[1]);
  // Only lines of operations carry a sign; the totals are printed without one, so a short
  // statement counts 0.
  const listed = (text: string) => text.match(/[+−][\d ]+,\d\d ₽/g)?.length ?? 0;

  const lines = operations.filter(({ account }: { account: string }) => account === number);
  assert.equal(listed(await statement('full')), lines.length);

  const short = await statement('short');
  assert.equal(listed(short), 0);
  assert.equal(sum(short, 'Поступления') - sum(short, 'Списания'), balance);

  // Nothing happens in 2099, so the whole balance must already stand in the opening figure.
  const later = await statement('full', { ...EVER, DATEFROM: '2099.01.01 00:00:00' });
  assert.deepEqual([sum(later, 'Входящий остаток'), listed(later)], [balance, 0]);
  assert.equal(
    sum(await statement('remains', { ...EVER, DATEFROM: '2099.12.01 00:00:00' }), '31.12.2099'),
    balance,
  );

  // The label for this sum is the year that ends the opening date, printed just before the
  // available amount.
  const certificate = { STATEMENTTYPE: 'balance_of_score', ACCOUNTLIST: [number], LANGUAGE: 'EN' };
  assert.equal(sum(await read('CB_GETPDFFILE', certificate), '\\.\\d{4}'), available);
});

test("no statement is issued for another's account or a wrong period", async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('second');
  const first = async (login: string) => (await client.look(`books/${login}`)).accounts[0].number;
  const order = { STATEMENTTYPE: 'short', ACCOUNTNO: await first('second'), ...EVER };

  const foreign = await client.ask('CB_GETSTATEMENTFILE', {
    ...order,
    ACCOUNTNO: await first('demo'),
  });
  assert.equal(foreign.status, 400);
  // The first date has dashes where dots are required, the second starts after the period's end.
  for (const DATEFROM of ['2026-01-01 00:00:00', '2100.01.01 00:00:00']) {
    assert.ok((await client.value('CB_GETSTATEMENTFILE', { ...order, DATEFROM })).ERRORCODE < 0);
  }
});
