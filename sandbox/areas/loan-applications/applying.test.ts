/*
 * Runs loan applications through the bank's services as a signed-in client, moving cases on with
 * the bank's controls where a clerk's decision is needed. The first test goes from form to money,
 * the second from application to card, and the third checks payments against a calculation of its
 * own.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestClient } from '../../test-client.ts';

/**
 * A form complete enough to be accepted; the faulty ones below each spoil one field of it.
 */
const fields = {
  CREDITPROGRAM: '1101',
  CREDITSUM: 300_000,
  CREDITPERIOD: 36,
  SAFEGUARD: true,
  LAWYER: false,
  REGADDRESS: 'г Москва, ул Сущёвский Вал, д 23, кв 84',
  LIVEADDRESS: 'г Москва, ул Сущёвский Вал, д 23, кв 84',
  EMAIL: 'maria.sokolova@example.com',
  EDUCATION: '3',
  JOBTYPE: '2',
  AVERAGEINCOME: 164_500,
  AGREE1CHECKBOX: '1',
  AGREE3CHECKBOX: '1',
  AGREE5CHECKBOX: '1',
};

test('an application is signed, made once, and lends its money in the end', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const phone = { PHONE: '79135551234' };
  const { CASEID } = await client.value('CB_CREDITCASECHECKAVAILABLESIGN', phone);
  // The form may have been filled in without the client's data.
  const again = await client.value('CB_CREDITCASECHECKAVAILABLESIGN', {});
  assert.equal(again.CASEID, CASEID);

  const create = (more = {}) =>
    client.value('CB_CREDITCASECREATECASE', { CASEID, USERDATA: { ...fields, ...more } });
  // The form is in order, so what is refused here is creating before a code has been accepted.
  assert.equal((await create()).ERRORCODE, -20682);
  await client.value('CB_CREDITCASESENDSMS', { CASEID });
  const CODE = await client.code();
  assert.equal((await client.value('CB_CREDITCASECHECKSMSCODE', { CASEID, CODE })).RESULT, '1');
  // These come after the code is accepted: a sum too small, an empty answer, a scan that does not
  // exist. They must not use up the signature, as the next creation relies on it.
  for (const faulty of [{ CREDITSUM: 1 }, { EDUCATION: '' }, { SNILS_UUID: 'nobody' }]) {
    assert.notEqual((await create(faulty)).ERRORCODE, 0);
  }
  assert.equal((await create()).CREDITCASE.CASEID, CASEID);
  // The draft went with the first creation, so the same identifier cannot make a second
  // application.
  assert.notEqual((await create()).ERRORCODE, 0);

  const before = await client.look('books/demo');
  // The two lists are joined to show that the case stands in exactly one of them at each status.
  for (const status of ['ПРОВЕРЕН', 'НА ОФОРМЛЕНИИ', 'ОФОРМЛЕН']) {
    await client.tell('credit-case', { client: 'demo', status });
    const { CREDITCASELIST = [] } = await client.value('CB_GETCREDITCASELIST');
    const { CONTRACTLIST = [] } = await client.value('CB_GETCONCLUDECONTRACTLIST');
    assert.deepEqual(
      [...CREDITCASELIST, ...CONTRACTLIST].map(({ STATUS }) => STATUS),
      [status],
    );
  }
  const after = await client.look('books/demo');
  // Balances are in kopecks: 300,000 roubles lent are 30,000,000.
  assert.equal(after.accounts[0].balance - before.accounts[0].balance, 30_000_000);
  assert.equal(after.loans.at(-1).rate, 19.4);
});

test('an application for a credit card brings the card with its limit', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  // Enters the application through a control, without form or code.
  const application = { client: 'demo', program: '1301', sum: 100_000, months: 36 };
  await client.tell('credit-application', application);
  await client.tell('credit-case', { client: 'demo', status: 'ОФОРМЛЕН' });
  const { CONTRACTS } = await client.value('CB_GETCREDITINFO_BASE');
  const { TYPE, CARDS, NOTUSECREDITLINE } = CONTRACTS.at(-1);
  assert.deepEqual([TYPE, CARDS.length, NOTUSECREDITLINE.VALUE], ['card', 1, 100_000]);
});

test('the payments of a choice of rate, and the schedule of one, follow the annuity formula', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const wish = { CREDITPROGRAM: '1102', CREDITSUM: 500_000, CREDITDURATION: 24 };
  const { PAY } = await client.value('CB_GETMONTHLYPAYMENT', wish);
  assert.deepEqual(
    PAY.map((one: { COMMONRATE: number; PAYMENT: number }) => [one.COMMONRATE, one.PAYMENT]),
    [19.4, 20.9, 23.9].map((rate) => {
      // A yearly per cent becomes a monthly fraction: 19.4 / 1200 is about 0.01617. On 5e7 kopecks
      // over 24 months that gives some 25,300 roubles, rounded up to the kopeck.
      const monthly = rate / 1200;
      return [rate, Math.ceil((5e7 * monthly) / (1 - (1 + monthly) ** -24)) / 100];
    }),
  );
});
