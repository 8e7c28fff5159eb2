import assert from 'node:assert/strict';
import { networkInterfaces } from 'node:os';
import { test } from 'node:test';
import { TestClient, wrap } from './test-client.ts';

const tries = ({ body }: Awaited<ReturnType<TestClient['logon']>>) =>
  body.data.response.mcp.Body.ActionRs.OTP.find(
    (item: { Pid: { Id: string } }) => item.Pid.Id === 'TriesLeft',
  ).Properties.Value;

test('a new device takes a code, a known one does not', async (t) => {
  const client = await TestClient.open(t);
  const deviceId = await client.signIn('demo');
  assert.ok(deviceId);
  const again = await client.logon('+7 (913) 555-12-34', 'Demo-2026', { deviceId });
  assert.equal(again.status, 200);
  assert.equal((await client.look('messages')).length, 1);
});

test('wrong codes are counted over all attempts, and the third locks', async (t) => {
  const client = await TestClient.open(t);
  for (const left of ['3', '2', '1']) {
    const question = await client.logon('demo', 'Demo-2026');
    assert.equal(tries(question), left);
    const reply = await client.answer(question, { type: 'OTP', OTP: 'nope' });
    assert.equal(reply.body.code, 'InvalidDynamicPassword');
  }
  const locked = await client.logon('demo', 'Demo-2026');
  assert.equal(tries(locked), '0');
  const reply = await client.answer(locked, { type: 'OTP', OTP: await client.code() });
  assert.equal(reply.body.code, 'InvalidDynamicPassword');
  assert.equal((await client.act('models/user', 'getInfo')).status, 400);
});

test('five wrong passwords block the client, the right one included', async (t) => {
  const client = await TestClient.open(t);
  for (let attempt = 0; attempt < 5; attempt++) {
    const { body } = await client.logon('second', 'Second-2025');
    assert.equal(body.code, 'AuthenticationError');
    assert.equal(body.data, undefined);
  }
  const { body } = await client.logon('second', 'Second-2026');
  assert.match(body.data.response.mcp.Body.Fault.detail.HostFault.Reason, /'Restricted'/);
});

test('a session answers only for its own client, and not at all after signing out', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('second');
  assert.equal((await client.value('CB_GETCHECKINGACCOUNT')).ACCOUNTLIST.length, 1);
  assert.equal(
    (await client.value('CB_GETCHECKINGACCOUNT', { IDCLIENT: '3148027' })).ERRORCODE,
    -20002,
  );
  const { accounts } = await client.look('books/demo');
  const stranger = { accountNumber: accounts[0].number, currency: '810' };
  const { body } = await client.act('models/accounts', 'getBalanceInfo', stranger);
  assert.equal(body.code, 'Account.BalanceInfo.Get.UndefinedAccountCurrency');

  await client.act('models/user', 'doLogout');
  const gone = await client.ask('CB_GETCHECKINGACCOUNT');
  assert.deepEqual([gone.status, gone.body.errorText], [400, 'Unknown session']);
});

test('what the lists say is what the books hold, to the kopeck', async (t) => {
  const client = await TestClient.open(t, { today: new Date('2027-03-31T09:00') });
  await client.signIn('demo');
  const books = await client.look('books/demo');
  assert.match(new Date(books.operations[0].at).toDateString(), /Mar (30|31) 2027/);
  const balance = async (accountNumber: string, currency: string, figure = 'AvailableBalance') => {
    const { body } = await client.act('models/accounts', 'getBalanceInfo', {
      accountNumber,
      currency,
    });
    return body.data.response.mcp.Body.ActionRs.ActionResult.AccountBalanceInfo[figure];
  };
  const sum = (account: string) =>
    books.operations
      .filter((line: { account: string }) => line.account === account)
      .reduce((total: number, { amount }: { amount: number }) => total + amount, 0);

  const { ACCOUNTLIST } = await client.value('CB_GETCHECKINGACCOUNT');
  const { CARDS } = await client.value('CB_GETCLIENTCARDLIST_V2');
  const { DEPOSITS } = await client.value('CB_GETDEPOSIT_BASE');
  const { CONTRACTS } = await client.value('CB_GETCREDITINFO_BASE');
  assert.deepEqual(
    [ACCOUNTLIST, CARDS, DEPOSITS, CONTRACTS].map(({ length }) => length),
    [3, 3, 2, 3],
  );
  for (const { ACCOUNTNO, CURRENCY } of ACCOUNTLIST) {
    assert.equal(Math.round((await balance(ACCOUNTNO, CURRENCY)) * 100), sum(ACCOUNTNO));
  }
  for (const { ACCOUNTNO, ACCOUNTFULL } of DEPOSITS) {
    const saved = await balance(ACCOUNTNO, '810', 'LedgerBalance');
    assert.equal(Math.round(saved * 100), sum(ACCOUNTFULL));
  }
  for (const { ID, SUMMARY } of CONTRACTS) {
    const loan = books.loans.find(({ id }: { id: string }) => id === ID);
    assert.equal(Math.round(SUMMARY.VALUE * 100), loan.owed);
  }
  const linked = ACCOUNTLIST.flatMap(({ CARD }: { CARD: { HASH_PAN: string }[] }) => CARD);
  for (const { HASH_PAN } of linked) {
    assert.ok(CARDS.some((card: { HASH_PAN: string }) => card.HASH_PAN === HASH_PAN));
  }
});

test('a client without accounts opens one', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('novice');
  assert.deepEqual((await client.value('CB_GETCHECKINGACCOUNT')).ACCOUNTLIST, []);
  await client.value('CB_GETCHECKINACCOUNTS');
  const [account] = (await client.value('CB_GETCHECKINGACCOUNT')).ACCOUNTLIST;
  assert.equal(account.STATUS, 'Первичный открытый');
  await client.tell('reset');
  assert.deepEqual((await client.look('books/novice')).accounts, []);
});

/** The trial order between demo's own accounts, and what it has moved. */
async function trial(client: TestClient, more = {}) {
  const [from, to] = (await client.look('books/demo')).accounts;
  const question = await client.ask('CB_SANDBOX_TRIAL', {
    DEBITACCOUNT: from.number,
    CREDITACCOUNT: to.number,
    AMOUNT: '1 500,50',
    ...more,
  });
  const moved = async () => {
    const [now, there] = (await client.look('books/demo')).accounts;
    assert.equal(now.balance - from.balance, to.balance - there.balance);
    return there.balance - to.balance;
  };
  return { question, moved };
}

test('an order is carried out once it is confirmed, and only once', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const { question, moved } = await trial(client, { STEPS: 'consent,code' });
  const second = await client.answer(question, {
    type: 'CustomerConfirmationState',
    CustomerConfirmationState: '1',
  });
  assert.equal(await moved(), 0);
  const answer = { type: 'OTP', OTP: await client.code() };
  const replies = await Promise.all([client.answer(second, answer), client.answer(second, answer)]);
  assert.deepEqual(replies.map(({ status }) => status).sort(), [200, 400]);
  assert.equal(await moved(), 150_050);
});

test('an expired code moves nothing', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const { question, moved } = await trial(client, { LIFETIME: 30 });
  const code = await client.code();
  t.mock.timers.enable({ apis: ['Date'], now: Date.now() + 31_000 });
  const { body } = await client.answer(question, { type: 'OTP', OTP: code });
  assert.equal(body.code, 'DynamicPasswordExpired');
  assert.equal(await moved(), 0);
});

test('the next call goes as it was told, the one after it as always', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('second');
  const service = 'CB_GETCHECKINACCOUNTS';
  const opened = async () => (await client.look('books/second')).accounts.length;
  const order = async (instruction: object) => {
    await client.tell('next', { match: service, ...instruction });
    return client.ask(service);
  };

  assert.equal((await order({ answer: 'fail' })).status, 500);
  const refused = await order({ answer: 'fail', errorCode: -5, errorText: 'Нет' });
  assert.deepEqual(
    [refused.status, refused.body.data.response.mcp.Body.ActionRs.ActionResult.Value.ERRORCODE],
    [200, -5],
  );
  assert.equal((await order({ answer: 'unauthorised' })).status, 401);
  await assert.rejects(order({ answer: 'refuse-connection' }));
  assert.equal(await opened(), 1, 'nothing has been carried out so far');

  await assert.rejects(order({ answer: 'lose-reply' }));
  assert.equal(await opened(), 2, 'the order is carried out though its reply is lost');

  const before = performance.now();
  assert.equal((await order({ answer: 'late', ms: 120 })).status, 200);
  assert.ok(performance.now() - before >= 115);

  const question = await order({ answer: 'confirm' });
  assert.equal(await opened(), 3);
  await client.answer(question, { type: 'OTP', OTP: await client.code() });
  assert.equal(await opened(), 4);

  assert.equal((await client.ask(service)).status, 200);
  await client.tell('next', { match: service, answer: 'fail', isOptional: true });
  await client.tell('next', { match: `/${service}`, answer: 'late' });
  assert.deepEqual(await client.look('untaken'), [`/${service}: late`]);
  await client.tell('reset');
  await assert.rejects(client.tell('next', { match: service, answer: 'explode' }));
});

test('an emulated phone learns from the bank how its network failed', async (t) => {
  const client = await TestClient.open(t);
  for (const [answer, status] of [
    ['refuse-connection', '-6'],
    ['lose-reply', '-4'],
  ]) {
    await client.tell('next', { match: 'resources/RequestManagement.json', answer });
    const url = `${client.bank.url}/api/resources/RequestManagement.json`;
    const reply = await fetch(url, { headers: { 'X-Emulated-Phone': 'android' } });
    assert.equal(reply.headers.get('X-Network-Status'), status);
  }
});

test('no password, PIN or code can be read in the calls', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('demo');
  const [card] = (await client.value('CB_GETCLIENTCARDLIST_V2')).CARDS;
  await client.act('models/cards', 'setPIN', { pan: card.HASH_PAN, newCardPIN: wrap('4906') });
  await client.ask('CB_GETCLIENTCODEWORD', { CODEWORD: 'Подорожник7' });
  const calls = await client.look('calls');
  const text = JSON.stringify(calls);
  for (const secret of ['Demo-2026', '4906', 'Подорожник7']) {
    assert.ok(!text.includes(secret) && !text.includes(wrap(secret)), `${secret} shows`);
  }
  assert.ok(!text.includes(`"${await client.code()}"`));
  const list = calls.find(
    ({ service }: { service: string }) => service === 'CB_GETCLIENTCARDLIST_V2',
  );
  assert.equal(list.client, 'demo');
});

test('a call that nobody answers is refused', async (t) => {
  const client = await TestClient.open(t);
  await client.signIn('second');
  const { status, body } = await client.ask('CB_NOBODY');
  assert.deepEqual([status, body.code], [501, 'UnknownCall']);
});

test('a malformed path is a bad request', async (t) => {
  const { bank } = await TestClient.open(t, { pages: import.meta.dirname });
  for (const folder of ['/', '/api/resources/']) {
    for (const name of ['%E0%A4%A', 'a%00b', 'a'.repeat(300)]) {
      assert.equal((await fetch(bank.url + folder + name)).status, 400, folder + name);
    }
  }
});

test('the bank listens on this machine alone, unless it is told a host', async (t) => {
  const outward = Object.values(networkInterfaces())
    .flat()
    .find((one) => one?.family === 'IPv4' && !one.internal);
  if (!outward) return t.skip('this machine has no network');
  const reach = async (host?: string) => {
    const { bank } = await TestClient.open(t, { host });
    return fetch(`http://${outward.address}:${bank.port}/sandbox/messages`);
  };
  await assert.rejects(reach());
  assert.equal((await reach('0.0.0.0')).status, 403);
});
