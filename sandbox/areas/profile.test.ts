/*
 * Registers by card through a test client: a wrong PIN is refused, the right one succeeds without
 * signing in, and the new login and password then pass the ordinary sign-in with a one-time code.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { cardNumber } from '../books/numbers.ts';
import { TestClient, wrap } from '../test-client.ts';

test('a card and its PIN give a login and a password, and sign nobody in', async (t) => {
  const client = await TestClient.open(t);
  const { body } = await client.act('models/user', 'createSession');
  client.sessionId = body.data.response.sessionId;
  const register = (pin: string) =>
    client.act('models/user', 'doRegistration', {
      cardPan: cardNumber('220000', '6350'),
      cardPin: wrap(pin),
      newPin: wrap('1379'),
      birthday: '1958-02-11T00:00:00',
      userName: 'grigorii',
      phone: '79165552079',
    });
  // This card's PIN is 6350; 1379 is only the wanted password, so offering it as the PIN must
  // fail.
  assert.equal((await register('1379')).body.code, 'RegistrationFailed');
  assert.equal((await register('6350')).status, 200);
  assert.equal((await client.act('models/user', 'getInfo')).status, 400);
  const question = await client.logon('grigorii', '1379');
  const reply = await client.answer(question, { type: 'OTP', OTP: await client.code() });
  assert.equal(reply.status, 200);
});
