import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestClient } from '../test-client.ts';

test('three codes go out, only the newest signs, and it serves one order of its type', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const [from, to] = (await client.look('books/demo')).accounts;
  const send = async (TYPE = 'TRIAL') => ({
    ...(await client.value('CB_REQUESTSIGN', { TYPE })),
    CODE: await client.code(),
  });
  const check = async ({ GUID, CODE }: { GUID: string; CODE: string }, TYPE = 'TRIAL') =>
    (await client.value('CB_CHECKSMSCODE', { USERDATA: { GUID }, TYPE, CODE })).ERRORCODE;
  const order = async ({ GUID }: { GUID: string }) => {
    const fields = { DEBITACCOUNT: from.number, CREDITACCOUNT: to.number, AMOUNT: 1, GUID };
    return (await client.value('CB_SANDBOX_TRIAL', fields)).ERRORCODE;
  };

  const [, former, newest, beyond] = [await send(), await send(), await send(), await send()];
  assert.deepEqual([newest.ATTEMPTNO, newest.ATTEMPTLEFT, beyond.ERRORCODE], [3, 0, -20680]);
  assert.deepEqual([await check(former), await order(newest)], [-20679, -20682]);

  const notices = await send('SMSPACK');
  assert.deepEqual([await check(notices, 'SMSPACK'), await order(notices)], [0, -20682]);
  assert.deepEqual([await check(newest), await order(newest), await order(newest)], [0, 0, -20682]);
});
