/*
 * Checks orders made over the REST paths: who may read a stored document, and what the fee and
 * rate modes answer. Sessions matter here, as one client signs in as two customers in turn.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestClient } from '../test-client.ts';

test('a document is read back by whoever has drawn it up, and by nobody else', async (t) => {
  const client = await TestClient.open(t);
  // Without a session even a plain read is refused.
  assert.equal(
    (await client.rest('GET', 'document/byid?doc_ids=1')).body.errorText,
    'Unknown session',
  );
  await client.signIn('demo');
  const order = { amount: 1250.5, corrFullname: 'ООО «Весна»', description: 'Оплата по счёту' };
  const fee = await client.rest('POST', 'document/create/pay_transfer_rur?mode=commission', order);
  // A strict comparison of the whole body: the fee comes as a string, with no document fields
  // beside it.
  assert.deepEqual(fee.body, { amount: '30', success: 'true' });

  const { body } = await client.rest('POST', 'document/create/pay_transfer_rur', order);
  const query = `document/byid?doc_module=ibankfl&doc_type=doc_pay_transfer_rur&doc_ids=${body.id}`;
  const [read] = (await client.rest('GET', query)).body.payTransferRurDocument;
  assert.deepEqual(read, body);
  assert.equal(read.corrFullname, order.corrFullname);

  await client.signIn('second');
  // The very query that worked for the first customer now finds nothing.
  assert.equal((await client.rest('GET', query)).body.code, 'DocumentNotFound');
});

test('dollars are changed at the bank’s rate, in both directions', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  // Depends on the order of the demo accounts: roubles first, dollars third.
  const [roubles, , dollars] = (await client.look('books/demo')).accounts;
  const rate = async (accId: string, corrAccId: string) => {
    const order = { accId, corrAccId, payAmount: 100 };
    return (await client.rest('POST', 'document/create/selffree?mode=rate', order)).body.amount;
  };
  // `payAmount` is in the currency of `corrAccId`, so 100 dollars cost 9140 roubles, or 91.40
  // each.
  assert.equal(await rate(roubles.number, dollars.number), 9140);
  // Here 100 roubles cost 1.13 dollars, about 88.50 roubles each, so the two directions have
  // different rates.
  assert.equal(await rate(dollars.number, roubles.number), 1.13);
});
