/*
 * Prices and carries out payments by bank details, saves them as templates, and serves the lists
 * that their form picks from. Pricing and paying both build the order with `orderOf`, so the
 * requisites are checked and the fee is reckoned anew each time. Pricing also stores the request's
 * terms under a new number, and a payment that names this number must come with the same terms.
 * Saving a template skips `orderOf`, and the lists only read the directories.
 */
import type { Payment } from '../../books/books.ts';
import { belongsTo } from '../../books/numbers.ts';
import type { Kopecks } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, newTransaction, Reply, selectResult } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { badge } from '../../web/png.ts';
import { nameOf } from '../pictures.ts';
import { confirmed, type Order, ownAccount, roubles } from '../transfers/orders.ts';
import { percentOf } from '../transfers/other-banks.ts';
import { savePlatformTemplate } from '../transfers/template-saves.ts';
import {
  budgetCodes,
  documentTypes,
  grounds,
  payerStatuses,
  sequenceNumbers,
  territories,
} from './budget-codes.ts';
import { getPaymentOrderFields } from './field-sets.ts';
import { bankBy, bankEntry, knownBanks } from './known-banks.ts';
import { organisations } from './organisations.ts';
import { directionOf } from './recipient.ts';

/**
 * Both limits are in kopecks, with the underscore before the last two digits: 30 and 1500 roubles.
 */
const LEAST_FEE = 30_00;
const MOST_FEE = 1500_00;

/** What the bank named as an order's fee, by the number under which it remembers that. */
const priced = () => new Map<string, string>();

/**
 * Builds a new object, so the request keeps all its fields.
 */
const without = (fields: Record<string, unknown>, ...names: string[]) =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !names.includes(name)));

/**
 * The number is left out because only the second request has it. The terms are compared as text,
 * so both requests must send their fields in the same order.
 */
const termsOf = ({ fields }: Call) => JSON.stringify(without(fields, 'FeeTranId'));

function feeOf(call: Call, amount: Kopecks): Kopecks {
  const [bic, account] = [call.text('FIELD_14'), call.text('FIELD_17')];
  const { surname, name, patronymic } = call.client;
  // The name must match to the letter, in this order and with single spaces. It isn't enough
  // alone: the fee is waived only if `FIELD_482` is `1` as well.
  const isOwn = call.text('FIELD_16') === `${surname} ${name} ${patronymic}`;
  const payee = organisations.find((one) => one.inn === call.text('FIELD_61'));
  switch (directionOf(bic, account)) {
    case 'INDIVIDUAL':
      if (isOwn && call.text('FIELD_482') === '1') return 0;
      // Kept between the two limits: a share of 1000 kopecks is raised to 3000, and one of 200000
      // is cut to 150000.
      return Math.min(MOST_FEE, Math.max(LEAST_FEE, percentOf(amount, 1)));
    case 'INDIVIDUAL_ENTREPRENEUR':
    case 'LEGAL':
      // A payee that isn't in the directory pays the fee too.
      return payee?.isFree ? 0 : LEAST_FEE;
    // Left are transfers within the bank, budget organisations and taxes.
    default:
      return 0;
  }
}

/**
 * Takes any value, so callers can pass a text or a found record as it is. An empty text fails, the
 * text `0` passes.
 */
function demand(isGood: unknown, text: string): void {
  if (!isGood) throw new Refusal('PaymentOrder.Requisites', text);
}

/** What "models/PaymentOrders" is asked to price or to carry out. The order keeps every field for its details. */
function orderOf(call: Call): Order {
  const [bic, account] = [call.text('FIELD_14'), call.text('FIELD_17')];
  const [name, purpose] = [call.text('FIELD_16'), call.text('FIELD_24')];
  const payeesBank = bankBy(bic);
  // The demands run in this order, and the client is told of the first that fails.
  demand(payeesBank, 'Банка с таким БИК нет');
  demand(belongsTo(bic, account), 'Счёт получателя не подходит к БИК');
  demand(name && purpose, 'Укажите получателя и назначение платежа');
  if (directionOf(bic, account) === 'TAX_CUSTOM') {
    demand(call.text('FIELD_104') && call.text('FIELD_105'), 'Укажите КБК и ОКТМО');
  }
  const amount = kopecksOf(call.fields['Amount']);
  const order: Payment = {
    from: ownAccount(call, call.text('SourceAccount')),
    amount,
    fee: feeOf(call, amount),
    title: name,
    kind: 'payment',
    category: 'Переводы',
    way: 'details',
    party: { name, account, inn: call.text('FIELD_61'), bank: payeesBank?.name, bic },
    message: purpose,
    document: without(call.fields, 'FeeTranId', 'Amount', 'Currency', 'SourceAccount'),
  };
  // `to` is set only if this bank keeps the payee's account; otherwise the order has no such key
  // at all.
  const to = call.bank.books.account(account);
  return to ? { ...order, to } : order;
}

/**
 * An empty `part` is found in any text, so a filter left blank lets everything through. A missing
 * text never matches, not even a blank filter.
 */
const has = (text: string | undefined, part: string) =>
  !!text?.toLowerCase().includes(part.toLowerCase());

/**
 * Returns a handler, not an answer, so it can stand in the table of actions directly.
 */
const list = (name: string, records: readonly object[]) => () =>
  selectResult({ [name]: records.map((Properties) => ({ Properties })) });

/** Payments by bank details, to the budget and to the customs, and the dictionaries that they need. */
export const paymentOrders: Area = {
  actions: {
    'models/lyvPaymentService server/GetPaymentOrderFields': getPaymentOrderFields,

    'models/PaymentOrders server/getBankList': (call) => {
      // The account needs its own check for blank below, since treasury branches have no `account`
      // and `has` would drop them.
      const [name, bic, account] = ['Name', 'Bic', 'Account'].map((field) => call.text(field));
      return selectResult({
        Bank: knownBanks
          .filter((one) => has(`${one.name} ${one.city}`, name) && has(one.bic, bic))
          .filter((one) => !account || has(one.account, account))
          .map(bankEntry),
      });
    },

    'models/PaymentOrders server/getKBKList': () =>
      selectResult({ KBK: budgetCodes.map((entry) => [{ Id: entry.Code }, entry]) }),

    'models/PaymentOrders server/getOKTMOList': (call) =>
      selectResult({
        OKTMO: territories
          .filter(
            ({ Code, Title }) =>
              Code.startsWith(call.text('Code')) && has(Title, call.text('Title')),
          )
          // As numbers, which is why they have lost their leading zeros.
          .map(({ Code, Title }) => ({ Properties: { Code: Number(Code), Title } })),
      }),

    'models/PaymentOrders server/getOrderReasonList': list('OrderReason', grounds),
    'models/PaymentOrders server/getPayerDocumentTypeList': list(
      'PayerDocumentType',
      documentTypes,
    ),
    'models/PaymentOrders server/getPayerStatusList': list('PayerStatus', payerStatuses),
    'models/PaymentOrders server/getSequenceNumberList': () =>
      selectResult({ SequenceNumber: sequenceNumbers }),

    'models/PaymentOrders server/preCalcFee': (call) => {
      // Comes first, so bad requisites are refused before a number is given out.
      const order = orderOf(call);
      const TransactionId = newTransaction();
      call.bank.state(priced).set(TransactionId, termsOf(call));
      return actionResult({ IssuerFee: roubles(order.fee), TransactionId });
    },

    'models/PaymentOrders server/executePayment': (call) => {
      const number = call.text('FeeTranId');
      // A payment without a number goes unpriced and isn't compared. An unknown number finds no
      // terms and is refused.
      const isAsPriced = !number || call.bank.state(priced).get(number) === termsOf(call);
      demand(isAsPriced, 'Платёж изменился после расчёта комиссии');
      return confirmed(call, orderOf(call));
    },

    'models/PaymentOrders server/saveTemplate': (call) => {
      // The one field a template can't do without here; a name or a purpose may still be missing.
      demand(call.text('FIELD_17'), 'Укажите счёт получателя');
      return savePlatformTemplate(call, 'PaymentOrders', {
        ...without(call.fields, 'ScheduleAttributes', 'TemplateId'),
        TransferType: 'PaymentOrder',
        Amount: roubles(kopecksOf(call.fields['Amount'])),
      });
    },
  },

  paths: {
    /** The logo of a bank by its BIC; the treasury has none. */
    'GET /api/resources/BankBIK/*': (call) => {
      // An unknown bank gets the same 404 as the treasury.
      const known = bankBy(nameOf(call));
      if (!known?.account) return new Reply(404, null);
      // The last two digits of the BIC, doubled, give 0 to 198, which keeps each colour between 0
      // and 255. `044599724` gives 48 and so the colour 88, 120, 182.
      const shade = Number(known.bic.slice(-2)) * 2;
      return new Reply(200, badge([40 + shade, 120, 230 - shade]), 'image/png');
    },
  },
};
