/*
 * Answers the calls of a tax service for the self-employed: registration, binding to the bank,
 * receipts, dues and PDF certificates. `service` wraps each handler, so a TurnedDown thrown at any
 * depth becomes a 400 reply with its code. The handlers share one list of taxpayers in the bank's
 * state, found by customer in calls about the binding and mostly by taxpayer number in calls about
 * income. `partner` guards many of the latter and demands a confirmed binding, so after binding
 * the status check must run twice before they work.
 */
import type { SelfEmployedReceiptRecord } from '@bank/self-employed/model/records';
import type { Bank } from '../../bank.ts';
import type { Client } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { json, Reply } from '../../calls/replies.ts';
import { bankFile } from '../../web/pdf.ts';
import {
  activities,
  publicServant,
  type Reason,
  reasons,
  regions,
  unknownInn,
} from './dictionaries.ts';
import { accrualsOf, documentsOf, duesOf, incomeOf } from './taxes.ts';
import {
  monthOf,
  newReceiptId,
  type Receipt,
  seedLessons,
  type Taxpayer,
  taxpayers,
} from './taxpayers.ts';

/** The service says no by the status, and names its reason. */
class TurnedDown extends Error {
  readonly code: Reason;

  constructor(code: Reason) {
    // The Russian text becomes the message, which goes out as `detail`.
    super(reasons[code]);
    this.code = code;
  }
}

/**
 * Takes any value as a condition, so a length or a found object will do. It doesn't narrow types:
 * where the value is needed afterwards, the handlers use an `if` with a throw instead.
 */
const unless = (isGood: unknown, code: Reason): void => {
  if (!isGood) throw new TurnedDown(code);
};

type Handler = (call: Call) => Reply | Promise<Reply>;

/** The paths of the service, whose refusals look otherwise than the bank's. */
function service(handlers: Record<string, Handler>): NonNullable<Area['paths']> {
  return Object.fromEntries(
    Object.entries(handlers).map(([path, handle]) => [
      `POST /szn/api/${path}`,
      async (call: Call) => {
        try {
          // The await matters: without it, a rejected promise would leave the try block before the
          // catch could see it.
          return await handle(call);
        } catch (error) {
          // Anything that isn't a refusal of this service goes on to the caller unchanged.
          if (!(error instanceof TurnedDown)) throw error;
          const { code, message } = error;
          return json({ code, errorCodeText: code, detail: message }, 400);
        }
      },
    ]),
  );
}

/**
 * Success with nothing to tell.
 */
const yes = () => new Reply(200, null);

/**
 * `inn` may come straight from a request, so a missing value is allowed and finds nobody.
 */
const byInn = (bank: Bank, inn: unknown): Taxpayer | undefined =>
  bank.state(taxpayers).find((one) => one.inn === inn);
const byCustomer = (bank: Bank, { customerId }: Client): Taxpayer | undefined =>
  bank.state(taxpayers).find((one) => one.customerId === customerId);

/** Whoever works through the bank. */
function partner(call: Call): Taxpayer {
  const taxpayer = byInn(call.bank, call.text('inn'));
  if (!taxpayer) throw new TurnedDown('TAXPAYER_UNREGISTERED');
  // A taxpayer can be on the list without a bank, or with checks still to go; both count as
  // unbound.
  if (!taxpayer.customerId || taxpayer.unconfirmed) throw new TurnedDown('TAXPAYER_UNBOUND');
  return taxpayer;
}

/** Nobody registers or binds a number that another client of the bank works under. */
function checkOwner({ bank }: Call, { customerId, inn }: Client, asked: string): void {
  // `owner` is the customer to whom the number is bound, `holder` the client whose own number it
  // is. Either may be missing, and a number with neither passes. A client's own number passes too,
  // unless it is bound to somebody else.
  const owner = byInn(bank, asked)?.customerId;
  const holder = bank.books.clients.find((one) => one.inn === asked);
  unless(
    (!owner || owner === customerId) && (!holder || holder.inn === inn),
    'TAXPAYER_OF_ANOTHER',
  );
}

/**
 * `total` is in kopecks and is taken out of the record; 30 100 goes out as a `totalAmount` of 301.
 */
const wire = ({ total, ...receipt }: Receipt, { inn }: Taxpayer): SelfEmployedReceiptRecord => ({
  link: `https://self-employed.example/receipt/${inn}/${receipt.receiptId}/print`,
  totalAmount: total / 100,
  ...receipt,
});

/**
 * All fields are optional because this is what a request brings; `newReceipt` checks them before
 * use.
 */
interface Line {
  name?: string;
  amount?: number;
  quantity?: number;
}

/**
 * Checks the request and builds the receipt but doesn't store it; the caller adds it to the list.
 */
function newReceipt(call: Call, { receipts }: Taxpayer): Receipt {
  const { bank, fields } = call;
  const field = (name: string) => call.text(name);
  const time = new Date(field('operationTime'));
  const services = (fields['services'] ?? []) as Line[];
  const incomeType = field('incomeType');
  const isGood = services.map(
    ({ name, amount, quantity }) =>
      name &&
      Number(amount) > 0 &&
      typeof quantity === 'number' &&
      quantity > 0 &&
      Number.isInteger(quantity),
  );
  // `every` is true for an empty list, so the length has to be checked as well.
  unless(isGood.length && isGood.every(Boolean), 'REQUEST_INVALID');
  // The clocks of phones run a little ahead.
  unless(time.getTime() <= bank.now().getTime() + 300_000, 'REQUEST_INVALID');
  // Income from an individual needs no customer. Otherwise a name is required, and unless the
  // customer is a foreign agency, a number of 10 or 12 digits too.
  unless(
    incomeType === 'FROM_INDIVIDUAL' ||
      (field('customerOrganization') &&
        (incomeType === 'FROM_FOREIGN_AGENCY' || /^(\d{10}|\d{12})$/.test(field('customerInn')))),
    'REQUEST_INVALID',
  );
  const statementId = field('statementId') || undefined;
  // Cancelled receipts don't count, so an operation can get a new receipt after a cancellation.
  // Without a `statementId` this also matches receipts that have none, which is why the next line
  // tests the identifier first.
  const isTaken = receipts.some((one) => one.statementId === statementId && !one.cancelationTime);
  unless(!statementId || !isTaken, 'RECEIPT_EXISTS');
  const lines = services as Required<Line>[];
  // Each price is rounded to kopecks before it is multiplied, so that fractions don't add up:
  // 150.5 becomes 15 050, and two of them 30 100.
  return {
    receiptId: newReceiptId(),
    operationTime: time.toISOString(),
    incomeType,
    customer: field('customerOrganization') || undefined,
    statementId,
    services: lines.map(({ name, amount, quantity }) => ({ name, amount, quantity })),
    total: lines.reduce((sum, one) => sum + Math.round(one.amount * 100) * one.quantity, 0),
  };
}

/** Notes which transaction of the bank pays what is due; one that the bank has not made pays nothing. */
function notePayment(call: Call, types: readonly string[]): Reply {
  const { bank } = call;
  const client = call.customer(call.fields['customerId']);
  const taxpayer = byCustomer(bank, client);
  if (!taxpayer) throw new TurnedDown('TAXPAYER_UNREGISTERED');
  // The due is looked up afresh from the taxpayer's present dues, and `types` keeps a debt from
  // being paid by the call for tax.
  const due = duesOf(taxpayer, bank.now()).find(({ id }) => id === call.text('id'));
  unless(due && types.includes(due.type), 'PAYMENT_NOT_FOUND');
  // The transaction is looked up under the client's own login.
  unless(bank.books.byOrder(client.login, call.text('statementId')), 'PAYMENT_NOT_FOUND');
  // Kept by the identifier of the due, so a second note for the same due replaces the first.
  taxpayer.payments.set(call.text('id'), call.text('statementId'));
  return yes();
}

/**
 * Needed where the taxpayer was found by number alone and may have no client of the bank behind
 * them.
 */
function clientOf({ bank }: Call, { customerId }: Taxpayer): Client {
  const client = bank.books.clients.find((one) => one.customerId === customerId);
  if (!client) throw new TurnedDown('TAXPAYER_UNBOUND');
  return client;
}

async function reference(call: Call, kind: 'income' | 'registration'): Promise<Reply> {
  const taxpayer = partner(call);
  const { surname, name, patronymic } = clientOf(call, taxpayer);
  const year = call.text('requestYear');
  // The year of registration itself is allowed: with `since` in 2024, 2024 passes and 2023 is
  // refused. The pattern also keeps out an empty year, which would count as 0.
  unless(/^\d{4}$/.test(year) && Number(year) >= taxpayer.since.getFullYear(), 'NO_REFERENCE');
  const facts = [
    ['Налогоплательщик', `${surname} ${name} ${patronymic}`],
    ['ИНН', taxpayer.inn],
    ['Год', year],
  ] as const;
  // The first day of each month in local time; `monthOf` turns it into the period for `incomeOf`,
  // and its name into the row's title.
  const months = Array.from({ length: 12 }, (_, month) => new Date(Number(year), month, 1));
  // 1204.5 becomes '1204,50'.
  const sum = (amount: number) => amount.toFixed(2).replace('.', ',');
  const { BASE64: data, FILENAME: fileName } =
    kind === 'income'
      ? await bankFile(`Справка о доходах ${year}`, 'Справка о доходах', [
          { facts },
          {
            head: ['Месяц', 'Доход, ₽', 'Налог, ₽'],
            rows: months.map((month) => {
              const { totalAmount, tax } = incomeOf(taxpayer, monthOf(month));
              const title = month.toLocaleDateString('ru-RU', { month: 'long' });
              return [title, sum(totalAmount), sum(tax)];
            }),
            wide: 0,
            sums: [1, 2],
          },
        ])
      : await bankFile(`Справка о постановке на учет ${year}`, 'Справка о постановке на учет', [
          { facts: [...facts, ['На учете с', taxpayer.since.toLocaleDateString('ru-RU')]] },
          'Состоит на учете в качестве налогоплательщика налога на профессиональный доход.',
        ]);
  // The name of the field follows the kind: `incomeReferencePdf` or `registrationReferencePdf`.
  return json({ [`${kind}ReferencePdf`]: { data, fileName } });
}

/**
 * The self-employed service. It knows a client by identifier and taxpayer number alone, without a
 * session.
 */
export const selfEmployed: Area = {
  seed: seedLessons,

  paths: service({
    'account/get-user-bank-status': (call) => {
      const client = call.customer(call.fields['customerId']);
      const taxpayer = byCustomer(call.bank, client);
      // Not being a taxpayer is an ordinary answer here, not a refusal.
      if (!taxpayer) return yes();
      // Both statuses come from this one counter and so change together.
      const isWaiting = taxpayer.unconfirmed > 0;
      return json({
        customerId: client.customerId,
        inn: taxpayer.inn,
        phone: taxpayer.phone,
        secondName: client.surname,
        firstName: client.name,
        patronymic: client.patronymic,
        statusFns: isWaiting ? 'progress' : 'success',
        statusBank: isWaiting ? 'new' : 'success',
        registrationTime: taxpayer.since.toISOString(),
        updateTime: call.bank.now().toISOString(),
        region: taxpayer.region,
        activities: taxpayer.activities,
      });
    },

    'account/get-taxpayer-status': (call) => {
      const client = call.customer(call.fields['customerId']);
      const inn = call.text('inn');
      // The order decides which reason is named: unknown number, another client's, not registered,
      // and last not bound.
      unless(inn !== unknownInn, 'INN_NOT_FOUND');
      checkOwner(call, client, inn);
      const taxpayer = byInn(call.bank, inn);
      unless(taxpayer, 'TAXPAYER_UNREGISTERED');
      unless(taxpayer?.customerId && !taxpayer.unconfirmed, 'TAXPAYER_UNBOUND');
      return json({ inn, registrationTime: taxpayer?.since.toISOString() });
    },

    'account/get-taxpayer-restrictions': (call) =>
      json(
        call.text('inn') === publicServant
          ? { requestResult: 'DENY', rejectionCode: 'PUBLIC_SERVANT' }
          : { requestResult: 'ALLOW' },
      ),

    'account/post-registration': (call) => {
      const client = call.customer(call.fields['customerId']);
      const [inn, phone, region] = ['inn', 'phone', 'oktmo'].map((name) => call.text(name));
      const chosen = (call.fields['activities'] ?? []) as string[];
      // Comes before the check for an existing registration, so a number bound to another client
      // is reported as theirs.
      checkOwner(call, client, inn);
      unless(!byInn(call.bank, inn), 'TAXPAYER_ALREADY_REGISTERED');
      // The birth date has to begin with the one in the books, so a time after it does no harm.
      unless(
        /^\d{12}$/.test(inn) &&
          /^\d{10}$/.test(phone) &&
          regions.some(({ oktmo }) => oktmo === region) &&
          chosen.length &&
          chosen.every((id) => activities.some((one) => one.id === id)) &&
          call.text('birthDate').startsWith(client.birthday),
        'REQUEST_INVALID',
      );
      // Whoever registers through the bank is bound at once: `unconfirmed` is 0 and no status
      // checks are needed.
      call.bank.state(taxpayers).push({
        inn,
        customerId: client.customerId,
        phone,
        region,
        activities: chosen,
        since: call.bank.now(),
        unconfirmed: 0,
        receipts: [],
        settled: [],
        payments: new Map(),
      });
      return yes();
    },

    'account/post-bind-partner-with-inn': (call) => {
      const client = call.customer(call.fields['customerId']);
      checkOwner(call, client, call.text('inn'));
      const taxpayer = byInn(call.bank, call.text('inn'));
      if (!taxpayer) throw new TurnedDown('TAXPAYER_UNREGISTERED');
      taxpayer.customerId = client.customerId;
      // The number of status checks until the binding is confirmed. Binding again starts the count
      // anew, even for a confirmed taxpayer.
      taxpayer.unconfirmed = 2;
      return yes();
    },

    /** The taxpayer confirms the bank while it asks. */
    'account/post-bind-partner-with-inn-check-status': (call) => {
      const taxpayer = byCustomer(call.bank, call.customer(call.fields['customerId']));
      if (!taxpayer) throw new TurnedDown('TAXPAYER_UNBOUND');
      // Counts down before it answers: 2 becomes 1 and is refused, 1 becomes 0 and passes. The
      // condition stops it at 0, since -1 would count as unconfirmed for good.
      if (taxpayer.unconfirmed) taxpayer.unconfirmed--;
      unless(!taxpayer.unconfirmed, 'PARTNER_NOT_CONFIRMED');
      return yes();
    },

    /** It names nobody. */
    'account/post-bind-partner-with-phone': () => {
      throw new TurnedDown('REQUEST_INVALID');
    },

    'account/post-unbind-partner': (call) => {
      const taxpayer = byCustomer(call.bank, call.customer(call.fields['customerId']));
      if (!taxpayer) throw new TurnedDown('TAXPAYER_UNBOUND');
      // The entry stays on the list with its receipts, so the same number can be bound again.
      taxpayer.customerId = undefined;
      return yes();
    },

    'account/post-unregistration': (call) => {
      const all = call.bank.state(taxpayers);
      const taxpayer = byCustomer(call.bank, call.customer(call.fields['customerId']));
      if (!taxpayer) throw new TurnedDown('TAXPAYER_UNREGISTERED');
      // The whole entry goes, receipts included, and a new registration starts with none.
      // `byCustomer` searched the same list, so `indexOf` finds it.
      all.splice(all.indexOf(taxpayer), 1);
      return yes();
    },

    'account/get-granted-permissions': (call) => {
      // Called for its refusals alone; the permissions are the same for everybody.
      partner(call);
      return json({ grantedPermissionsList: ['INCOME_REGISTRATION', 'PAYMENT_INFORMATION'] });
    },

    'income/get-income': (call) => {
      const taxpayer = partner(call);
      const [from, to] = ['from', 'to'].map((name) => call.text(name));
      // Times are compared as text, with both ends included. That follows the order of time when
      // `from` and `to` have the form that `toISOString` gives.
      return json(
        taxpayer.receipts
          .filter(({ operationTime }) => operationTime >= from && operationTime <= to)
          .map((receipt) => wire(receipt, taxpayer)),
      );
    },

    'income/post-income': (call) => {
      const taxpayer = partner(call);
      const receipt = newReceipt(call, taxpayer);
      taxpayer.receipts.push(receipt);
      return json(wire(receipt, taxpayer));
    },

    'income/post-cancel-receipt': (call) => {
      const taxpayer = partner(call);
      const receipt = taxpayer.receipts.find((one) => one.receiptId === call.text('receiptId'));
      if (!receipt) throw new TurnedDown('RECEIPT_NOT_FOUND');
      unless(!receipt.cancelationTime, 'RECEIPT_CANCELLED');
      unless(
        ['REGISTRATION_MISTAKE', 'REFUND'].includes(call.text('reasonCode')),
        'REQUEST_INVALID',
      );
      // The receipt is marked and stays on the list, so `get-income` still returns it.
      receipt.cancelationTime = call.bank.now().toISOString();
      return json(wire(receipt, taxpayer));
    },

    'income/get-accruals-and-debts-for-user': (call) =>
      json(accrualsOf(partner(call), call.bank.now())),

    'income/get-payment-documents': (call) => {
      // The first number of the list is the one that gets an answer.
      const [inn] = (call.fields['innList'] ?? []) as string[];
      const taxpayer = byInn(call.bank, inn);
      if (!taxpayer) throw new TurnedDown('TAXPAYER_UNREGISTERED');
      const documentList = documentsOf(taxpayer, clientOf(call, taxpayer), call.bank.now());
      return json({ paymentDocumentsList: [{ inn, documentList }] });
    },

    'income/get-income-for-period': (call) =>
      json(incomeOf(partner(call), call.text('taxPeriodId'))),

    'income/pay-tax-charge': (call) => notePayment(call, ['TAX']),
    'income/pay-debt': (call) => notePayment(call, ['DEBT', 'PENALTY']),

    'reference/get-income-reference': (call) => reference(call, 'income'),
    'reference/get-registration-reference': (call) => reference(call, 'registration'),

    'dictionary/get-activities-list': () => json({ activities }),
    'dictionary/get-region-list': () => json({ regions }),
    'dictionary/get-rejection-reasons-list': () =>
      json({
        codes: Object.entries(reasons).map(([code, description]) => ({ code, description })),
      }),
  }),
};
