/*
 * Runs deposits through their whole life over the test client: opening, listing, announcing a
 * payout and closing. The tests compare what the services answer with the books behind them, which
 * hold balances in kopecks while the services speak in whole units.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestClient } from '../test-client.ts';

test('a deposit takes its sum from the account and gives it back when it is closed', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const state = async () => {
    const { accounts, deposits } = await client.look('books/demo');
    return { account: accounts[0], deposits };
  };
  const { account, deposits } = await state();
  // The sum of 30000.50 has kopecks on purpose: the books must show it as 3_000_050.
  const order = { TYPE: 'LESENKA', REMAIN: '30000.50', DEBITACCOUNT: account.number };

  assert.ok((await client.value('CB_CREATEDEPOSIT', { ...order, CONTRACT: '0' })).ERRORCODE < 0);
  // Refusing the contract must leave the account untouched, not just return an error.
  assert.equal((await state()).account.balance, account.balance);

  await client.value('CB_CREATEDEPOSIT', { ...order, CONTRACT: '1' });
  assert.equal((await state()).account.balance, account.balance - 3_000_050);
  const { DEPOSITS } = await client.value('CB_GETDEPOSIT_BASE');
  assert.equal(DEPOSITS.length, deposits.length + 1);

  // The new deposit is last in the list because opening appends it. ACCOUNTNO is the short number
  // that closing expects.
  const closing = { SELECTACCOUNT: account.number, DEPOSITACCOUNTNO: DEPOSITS.at(-1).ACCOUNTNO };
  await client.value('CB_CLOSEDEPOSIT', closing);
  // Closed on the day it was opened, the deposit has earned for zero days, so the exact sum
  // returns.
  assert.equal((await state()).account.balance, account.balance);
  assert.equal((await client.value('CB_GETDEPOSIT_BASE')).DEPOSITS.length, deposits.length);
  // The account is marked closed by now, so the deposit is no longer found.
  assert.ok((await client.value('CB_CLOSEDEPOSIT', closing)).ERRORCODE < 0, 'closed once');
});

test('a deposit is opened only from an account in its own currency, and a refusal leaves none behind', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const { accounts, deposits } = await client.look('books/demo');
  const DEBITACCOUNT = accounts.find(
    ({ currency }: { currency: string }) => currency === '840',
  ).number;
  const open = (TYPE: string, REMAIN: string, from = DEBITACCOUNT) =>
    client.value('CB_CREATEDEPOSIT', { TYPE, REMAIN, DEBITACCOUNT: from, CONTRACT: '1' });

  // The first account isn't in dollars, hence the currency refusal.
  assert.equal((await open('VALUTNY', '500', accounts[0].number)).ERRORCODE, -20706);
  assert.equal((await open('VALUTNY', '500')).REMAIN, 500);
  const { DEPOSITS } = await client.value('CB_GETDEPOSIT_BASE');
  // Growth by one covers both attempts: the refused one added nothing.
  assert.equal(DEPOSITS.length, deposits.length + 1);
  assert.equal(DEPOSITS.at(-1).DEPOSITCURRENCY, 840);
});

test('closing before the end pays what was announced, with less interest', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const before = await client.look('books/demo');
  const [deposit] = before.deposits;
  const announced = await client.value('CB_ACCFORCLOSEDEPOSIT', { DEPOSITACC: deposit.account });
  // Back to kopecks; rounding removes the float error of adding and multiplying fractions.
  const payout = Math.round((announced.DEPOSITSUM.VALUE + announced.PRCSUM.VALUE) * 100);
  // The balance includes interest already credited, part of which an early closing takes back.
  assert.ok(payout < deposit.balance);
  const [{ ACCNO }] = announced.CLIENTFIELDS.ACCOUNTS;
  // The announcement took the full account number, but closing takes the short one.
  await client.value('CB_CLOSEDEPOSIT', {
    SELECTACCOUNT: ACCNO,
    DEPOSITACCOUNTNO: deposit.shortNumber,
  });
  const after = await client.look('books/demo');
  // Holds as long as the first account offered is also the first in the books.
  assert.equal(after.accounts[0].balance - before.accounts[0].balance, payout);
});
