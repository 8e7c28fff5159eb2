/*
 * Runs the self-employed service over HTTP through three stories: a receipt that is issued and
 * cancelled, dues matched with their payment documents, and a taxpayer who gets bound to the bank.
 * Each test opens a bank of its own and talks to it through the function that `openService`
 * returns. Sums are compared with an earlier reply or with another call, so the tests don't depend
 * on the seeded totals.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { clients } from '../../books/seed/clients.ts';
import { TestClient } from '../../test-client.ts';

type Fields = Record<string, unknown>;

const [demo, second, novice] = clients;

/**
 * Gives back a function that posts to one path of the service and resolves to the status and the
 * parsed body, for refusals as well.
 */
async function openService(context: Parameters<typeof TestClient.open>[0]) {
  const { bank } = await TestClient.open(context);
  return async (path: string, body: Fields = {}) => {
    const reply = await fetch(`${bank.url}/szn/api/${path}`, {
      method: 'POST',
      body: JSON.stringify(body),
    });
    // JSON.parse throws on an empty text, so an empty reply becomes null; the binding test expects
    // null for a client who isn't a taxpayer with the bank.
    const text = await reply.text();
    return { status: reply.status, body: text ? JSON.parse(text) : null };
  };
}

/**
 * Two lessons at 150.5 make 301. `more` comes last and so overrides any field.
 */
const sale = (more: Fields = {}) => ({
  inn: demo.inn,
  customerInn: null,
  customerOrganization: null,
  incomeType: 'FROM_INDIVIDUAL',
  operationTime: new Date().toISOString(),
  services: [{ name: 'Урок', amount: 150.5, quantity: 2 }],
  ...more,
});

test('a receipt raises the income and the tax of its month, until it is cancelled', async (context) => {
  const ask = await openService(context);
  const now = new Date();
  // Months count from 0, hence the + 1: January 2026 gives '202601'.
  const taxPeriodId = `${now.getFullYear()}${String(now.getMonth() + 1).padStart(2, '0')}`;
  const month = async () =>
    (await ask('income/get-income-for-period', { inn: demo.inn, taxPeriodId })).body;
  const before = await month();

  const { body: receipt } = await ask('income/post-income', sale({ statementId: '301_1' }));
  assert.equal(receipt.totalAmount, 301);
  const after = await month();
  // Differences of fractions are inexact, so they are rounded to whole kopecks: 301 roubles are 30
  // 100, and a tax of 4% on them is 1 204.
  assert.equal(Math.round((after.totalAmount - before.totalAmount) * 100), 30_100);
  assert.equal(Math.round((after.tax - before.tax) * 100), 1_204);
  // The same bank operation can't have a second receipt while the first one stands.
  const again = await ask('income/post-income', sale({ statementId: '301_1' }));
  assert.equal(again.body.errorCodeText, 'RECEIPT_EXISTS');

  const { receiptId } = receipt;
  const reasonCode = 'REFUND';
  await ask('income/post-cancel-receipt', { inn: demo.inn, receiptId, reasonCode });
  // Cancelling brings income and tax back to where they were and moves the 301 to the cancelled
  // total.
  assert.deepEqual(await month(), {
    ...before,
    canceledTotalAmount: before.canceledTotalAmount + 301,
  });
});

test('what is due has a document of the same amount', async (context) => {
  const ask = await openService(context);
  const { body: dues } = await ask('income/get-accruals-and-debts-for-user', { inn: demo.inn });
  const { body } = await ask('income/get-payment-documents', { innList: [demo.inn] });
  // The order counts, because deepEqual compares position by position: tax charges first, then the
  // other rows, each as a debt if it has one and as a penalty otherwise.
  const due = [
    ...dues.taxChargeList.map(({ id, amount }: Fields) => [id, 'TAX', amount]),
    ...dues.krsbList.map(({ id, debt, penalty }: Fields) =>
      debt ? [id, 'DEBT', debt] : [id, 'PENALTY', penalty],
    ),
  ];
  const documents = body.paymentDocumentsList[0].documentList;

  assert.deepEqual(
    documents.map(({ sourceId, type, amount }: Fields) => [sourceId, type, amount]),
    due,
  );
  // Without this, two empty lists would pass the comparison above.
  assert.deepEqual(
    due.map(([, type]) => type),
    ['TAX', 'DEBT', 'PENALTY'],
  );
});

test('a registered taxpayer is bound once the bank has been confirmed', async (context) => {
  const ask = await openService(context);
  const { customerId, inn } = second;
  const status = async () => {
    const { body } = await ask('account/get-user-bank-status', { customerId });
    return body && [body.statusBank, body.statusFns];
  };
  const check = () => ask('account/post-bind-partner-with-inn-check-status', { customerId });

  // The client has no binding yet, though the number is already registered: the next call is
  // refused as unbound, not as unregistered.
  assert.equal(await status(), null);
  const unbound = await ask('account/get-taxpayer-status', { customerId, inn });
  assert.deepEqual([unbound.status, unbound.body.errorCodeText], [400, 'TAXPAYER_UNBOUND']);
  await ask('account/post-bind-partner-with-inn', { customerId, inn });
  assert.deepEqual(await status(), ['new', 'progress']);
  // Binding asks for two checks: the first leaves one to go and is refused, the second completes
  // it.
  assert.equal((await check()).status, 400);
  assert.equal((await check()).status, 200);
  assert.deepEqual(await status(), ['success', 'success']);

  // The number is the second client's own and is now bound to them, so a third client can't take
  // it.
  const stolen = { customerId: novice.customerId, inn };
  const refused = await ask('account/post-bind-partner-with-inn', stolen);
  assert.equal(refused.body.errorCodeText, 'TAXPAYER_OF_ANOTHER');
});
