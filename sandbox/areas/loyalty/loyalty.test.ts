import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { TestClient } from '../../test-client.ts';

type Fields = Record<string, unknown>;
interface Entry {
  type_id: 'income' | 'convert' | 'burn';
  create_date: string;
  entry_name: string;
  bonus_amount: number;
}

const EVER = { date_from: '2000-01-01', date_to: '2100-01-01' };

async function enter(t: TestContext, today?: Date) {
  const client = await TestClient.open(t, { today });
  await client.signIn('demo');
  const ask = async (module: string, action: string, payload?: Fields) => {
    const data = { module, action, payload };
    const { body } = await client.act('models/lyvCashbackService', 'getResponse', data);
    return body.data.response.data;
  };
  return { client, ask };
}

for (const day of [1, 15, 28, 31]) {
  test(`on the ${day}th, statements, history and balance count the same bonuses`, async (t) => {
    const { ask } = await enter(t, new Date(2026, 11, day, 12));
    const entries: Entry[] = [];
    for (let hasMore = true; hasMore;) {
      const from = entries.length ? { index_from: entries.length + 1 } : {};
      const query = { ...EVER, filter_type: '', ...from };
      const page = await ask('bonus_history', 'get_bonus_statement', query);
      entries.push(...page.bonus_entries);
      hasMore = page.has_more;
    }
    const sum = (kind: Entry['type_id']) =>
      entries
        .filter(({ type_id }) => type_id === kind)
        .reduce((total, { bonus_amount }) => total + bonus_amount, 0);

    let credited = 0;
    for (const { acct_no } of (await ask('card', 'get_card_option')).card_options) {
      const query = { ...EVER, account_no: acct_no };
      const { bonus_statement } = await ask('operation', 'get_bonus_statement', query);
      for (const line of bonus_statement) credited += line.bonus_status ? line.bonus_amount : 0;
    }
    assert.equal(sum('income'), credited);
    const { bonus } = await ask('convert', 'get_bonus');
    assert.equal(bonus, sum('income') - sum('convert') - sum('burn'));
    assert.ok(sum('convert') && sum('burn') && bonus > 0);
  });
}

test('bonuses become roubles only by the rates, on an own account, and as far as they go', async (t) => {
  const { client, ask } = await enter(t);
  const { accounts } = await client.look('books/demo');
  const of = (currency: string) =>
    accounts.find((account: { currency: string }) => account.currency === currency);
  const { bonus } = await ask('convert', 'get_bonus');
  const convert = async (bonuses: number, sum: number, acct_no = of('810').number) =>
    (await ask('convert', 'convert_bonus', { acct_no, bonus: bonuses, sum })).result;

  assert.equal(await convert(200, 200), 'error');
  assert.equal(await convert(99, 89), 'error');
  assert.equal(await convert(bonus + 1, bonus + 1), 'error');
  assert.equal(await convert(200, 180, of('840').number), 'error');
  assert.equal((await ask('convert', 'get_bonus')).bonus, bonus);

  assert.equal(await convert(201, 180), 'success');
  assert.equal((await ask('convert', 'get_bonus')).bonus, bonus - 201);
  const after = await client.look('books/demo');
  assert.equal(after.accounts[0].balance, of('810').balance + 18_000);
});
