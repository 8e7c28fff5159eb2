/*
 * Checks `Call` together with `readCall`, by passing real `Request` objects through both, and then
 * the per-bank state that areas keep. Both tests share one bank; the second resets it, so it
 * stands last.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Bank } from '../bank.ts';
import { Call } from './call.ts';
import { readCall } from './incoming.ts';

const bank = new Bank({ quiet: true });
const post = async (request: RequestInit) =>
  new Call(bank, await readCall(new Request('http://bank/szn/x', { method: 'POST', ...request })));

test('a handler of a path gets headers, fields and files, and finds its client', async () => {
  const body = new FormData();
  body.set('customerId', '3150944');
  body.set('scan', new File([Uint8Array.of(0, 255, 13)], 'Паспорт.png', { type: 'image/png' }));
  const call = await post({ body, headers: { 'X-Token': 'abc' } });

  assert.equal(call.header('x-token'), 'abc');
  assert.equal(call.customer(call.fields['customerId']).login, 'second');
  assert.throws(() => call.customer('1'), { code: 'ClientNotFound' });
  assert.deepEqual(call.incoming.uploads, [
    { field: 'scan', name: 'Паспорт.png', type: 'image/png', bytes: Buffer.of(0, 255, 13) },
  ]);
  // JSON and a form must give the same fields, even where the JSON text holds an equals sign.
  for (const text of ['{"sum":"a=1"}', 'sum=a%3D1']) {
    assert.deepEqual((await post({ body: text })).fields, { sum: 'a=1' });
  }
});

test("an area's state belongs to one bank, until its reset", () => {
  // The same function is passed each time, as the state is asked for by it.
  const notes = (): string[] => [];
  bank.state(notes).push('one');
  assert.deepEqual(bank.state(notes), ['one']);
  assert.deepEqual(new Bank().state(notes), []);
  bank.reset();
  assert.deepEqual(bank.state(notes), []);
});
