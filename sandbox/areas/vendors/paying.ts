import type { VendorPaymentRecord } from '@bank/history/model/vendor-records';
import { sumOf } from '../../books/books.ts';
import type { Account, Kopecks } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse, type Reply } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { VENDOR_ACCOUNT } from './browsing.ts';
import { groupOf } from './catalogue.ts';
import { accountIn, credit, findPrepared, type Prepared } from './prepared.ts';
import { requisitesOf } from './records.ts';
import { checkSum, feeOf, idOf, kopecksIn, type Values, valuesIn } from './vendor.ts';

/** The bank's half of a payment. */
interface Debit {
  SourceAccount?: string;
  VendorAccount?: string;
  Amount?: string;
  VendorAttributes?: { Name: string; Value?: string }[];
}

/** The client's account that a payment or a template names; payments are made in roubles. */
export function sourceOf({ bank, client }: Call, number: unknown): Account {
  const account = bank.books.account(String(number));
  if (account?.client !== client.login || account.kind === 'deposit') {
    throw new Refusal('Transfer.Account');
  }
  if (account.currency !== '810') throw new Refusal('Vendor.Currency', 'Выберите счёт в рублях');
  return account;
}

function preparedFor(call: Call, debit: Debit): Prepared {
  const id = debit.VendorAttributes?.find(({ Name }) => Name === 'ANYWAY_ID')?.Value;
  const payment = findPrepared(call.bank, call.client, id);
  if (!payment || payment.isUnfinished || debit.VendorAccount !== VENDOR_ACCOUNT) {
    throw new Refusal('Vendor.NotPrepared', 'Платёж не прошёл проверку у получателя');
  }
  if (payment.isPaid) throw new Refusal('Vendor.Duplicate');
  return payment;
}

/** A vendor refuses an account that ends in 9999, and is slow with one in 8888; of several bills, only the second. */
function fateOf(account: string): 'Canceled' | 'Accepted' | 'None' {
  const ending = /(\d{4})(-02)?$/.exec(account)?.[1];
  return ending === '9999' ? 'Canceled' : ending === '8888' ? 'Accepted' : 'None';
}

function execute(call: Call, debit: Debit, payment: Prepared, sum: Kopecks, more: Values): Reply {
  const { bank, client } = call;
  const { vendor } = payment;
  const fee = feeOf(vendor, payment.values, sum, client);
  checkSum(vendor, sum);
  if (kopecksIn(debit.Amount) !== sum + fee || (payment.sum ?? sum) !== sum) {
    throw new Refusal('Vendor.Amount', 'Сумма списания не совпадает с суммой платежа и комиссии');
  }
  const account = accountIn(vendor, payment.values);
  if (accountIn(vendor, { ...payment.values, ...more }) !== account) {
    throw new Refusal('Vendor.NotPrepared', 'Платёж не прошёл проверку у получателя');
  }
  const order = { from: sourceOf(call, debit.SourceAccount), amount: sum, fee, title: vendor.name };
  bank.books.check(order);

  const ReverseStatus = fateOf(account);
  if (ReverseStatus === 'Canceled') return executed({ Status: 'Rejected', ReverseStatus });
  const payee = requisitesOf(vendor);
  const entered = Object.entries({ ...payment.values, ...more });
  const { orderId } = bank.books.pay({
    ...order,
    at: bank.now(),
    kind: 'payment',
    category: groupOf(vendor).category,
    way: 'vendor',
    held: ReverseStatus === 'Accepted',
    party: {
      name: vendor.name,
      account: payee.Pay_Acc,
      inn: payee.INN,
      bank: payee.Bank,
      bic: payee.BIK,
    },
    vendor: {
      id: idOf(vendor.code),
      paymentId: payment.id,
      attributes: Object.fromEntries(
        entered.filter(([name, value]) => value && name !== 'SumSTrs'),
      ),
    },
  });
  payment.isPaid = true;
  credit(bank, vendor, account, sum);
  return executed({ Status: 'Paid', ReverseStatus }, orderId);
}

/** The bank's approval with the vendor's verdict beside it. What the vendor refuses is not debited. */
function executed(responseVx: object, TransactionId?: string): Reply {
  const ActionResult = { Result: 'Approved', TransactionId };
  return plainResponse({ responseVx, mcp: { Body: { ActionRs: { ActionResult } } } });
}

/** The bank's part in payments to vendors: it debits the payment and its fee, to the kopeck. */
export const vendorPaying: Area = {
  actions: {
    'models/lyvVendrix server/lyvExecutePayment': (call) => {
      const { ib = {}, vx = {} } = call.fields as { ib?: Debit; vx?: Record<string, unknown> };
      const payment = preparedFor(call, ib);
      if (vx['VendorId'] !== idOf(payment.vendor.code)) {
        throw new Refusal('Vendor.NotPrepared', 'Платёж подготовлен для другого получателя');
      }
      return execute(call, ib, payment, kopecksIn(vx['Summa']), valuesIn(vx['ADDITIONAL']));
    },

    /** The older order names no sum beside the debit, so it serves payments without a fee. It takes a code. */
    'models/vendors server/executePayment': (call) => {
      const { bank, session, client } = call;
      const debit: Debit = call.fields;
      preparedFor(call, debit);
      return bank.confirmations.ask(
        session,
        client,
        [bank.confirmations.code(client, 'для оплаты')],
        () => execute(call, debit, preparedFor(call, debit), kopecksIn(debit.Amount), {}),
      );
    },

    /** By the service's identifier of the payment, or by the platform's. */
    'models/lyvStateSrv server/getTransactionDataVX': (call) => {
      const operation = call.bank.books
        .operationsOf(call.client.login)
        .find(
          ({ vendor, orderId }) =>
            vendor && (vendor.paymentId === call.text('ANYWAY_ID') || orderId === call.text('Id')),
        );
      if (!operation?.vendor) throw new Refusal('Vendor.NotFound', 'Платёж не найден');
      const Properties: VendorPaymentRecord = {
        Id: operation.orderId,
        Amount: sumOf(operation) / 100,
        IssueFee: (operation.fee ?? 0) / 100,
        Status: operation.held ? 'processing' : 'approved',
        VendorAccountVX: operation.vendor.id,
        VendorAttributes: { Properties: operation.vendor.attributes },
      };
      return plainResponse({ data: { response: { Properties } } });
    },
  },
};
