/*
 * Keeps the requests that clients make in other banks to be sent their own money from here, and
 * lets them approve or decline each. The control adds requests to a list in the bank's state,
 * where they stay for good; an answer only marks them. Both answers go through `pending`, so a
 * request is answered once and before it expires, and approval also pays the money out.
 */
import type { MeToMeInvoiceRecord } from '@bank/fps/model/me-to-me-records';
import type { Bank } from '../../bank.ts';
import type { Kopecks } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, selectResult } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { ownAccount, shortName } from '../transfers/orders.ts';
import { members, partyAt } from '../transfers/other-banks.ts';

/** A client's request, made in another bank, to be sent their own money from here. */
interface Invoice {
  id: string;
  client: string;
  bic: string;
  amount: Kopecks;
  /**
   * When the request names no account, the reply leaves the field out.
   */
  account?: string;
  created: Date;
  expires: Date;
  /**
   * Unset while the request is open; once it is set, `pending` refuses the request.
   */
  answer?: 'approved' | 'declined';
}

/** None until somebody asks in another bank: the control below is that other bank. */
const invoices = (): Invoice[] => [];

/**
 * Makes a new date, so the moment of creation stays as it is. 30 minutes add 1 800 000
 * milliseconds.
 */
const minutesAfter = (day: Date, minutes: number) => new Date(day.getTime() + minutes * 60_000);

function pending(call: Call): Invoice {
  const { bank, client } = call;
  const invoice = bank.state(invoices).find(({ id }) => id === call.text('invoiceId'));
  // An unknown id, another client's request and an answered one all get the same refusal.
  if (invoice?.client !== client.login || invoice.answer) {
    throw new Refusal('FpsNspk.Invoice', 'Запрос уже обработан');
  }
  // A request is already too late at the very moment of its expiry.
  if (invoice.expires <= bank.now()) throw new Refusal('FpsNspk.Invoice', 'Срок запроса истёк');
  return invoice;
}

export const invoicesOfOtherBanks: Area = {
  actions: {
    'payments/FpsNspk/Model server/getInvoiceList': (call) => {
      const { bank, client } = call;
      // Only checks the account; the list is not narrowed to it.
      ownAccount(call, call.text('account'));
      // Only an answer takes a request off this list. Expiry is told by its date here and enforced
      // by `pending`.
      const open = bank.state(invoices).filter((one) => one.client === client.login && !one.answer);
      return selectResult({
        Invoices: open.map(({ id, bic, amount, account, created, expires }) => ({
          Pid: { Id: id },
          Properties: {
            BIC: bic,
            Amount: amount / 100,
            Currency: '810',
            CreateDate: created.toISOString(),
            ExpirationDate: expires.toISOString(),
            ...(account && { AccountNumber: account }),
          },
        })) satisfies MeToMeInvoiceRecord[],
      });
    },

    'payments/FpsNspk/Model server/approveMe2MeInvoice': (call) => {
      const invoice = pending(call);
      const { bank, client } = call;
      // A bank that is not among the members is no obstacle: the party then has just the name and
      // the phone.
      const member = members.find(({ bic }) => bic === invoice.bic);
      bank.books.pay({
        from: ownAccount(call, call.text('account')),
        amount: invoice.amount,
        at: bank.now(),
        title: 'Перевод себе по запросу другого банка',
        way: 'phone',
        party: {
          ...(member && partyAt(member, shortName(client))),
          name: shortName(client),
          phone: client.phone,
        },
      });
      // Set after the payment, so that if it throws, the request stays open and can be approved
      // again.
      invoice.answer = 'approved';
      return actionResult();
    },

    'payments/FpsNspk/Model server/declineMe2MeInvoice': (call) => {
      pending(call).answer = 'declined';
      return actionResult();
    },
  },

  controls: {
    /** `amount` in kopecks; `minutes` it is good for, 30 unless said. Without an amount it just tells what there is. */
    'other-bank-request': (bank: Bank, { login, amount, bic, account, minutes }) => {
      const list = bank.state(invoices);
      if (amount) {
        const created = bank.now();
        // Ids follow the length of the list, A7001 and then A7002; they stay unique because
        // nothing is removed from it.
        list.push({
          id: `A${7001 + list.length}`,
          client: String(login),
          bic: String(bic ?? '044099704'),
          amount: Number(amount),
          account: account ? String(account) : undefined,
          created,
          expires: minutesAfter(created, Number(minutes ?? 30)),
        });
      }
      // Answered and expired requests are included.
      return list.filter(({ client }) => client === login);
    },
  },
};
