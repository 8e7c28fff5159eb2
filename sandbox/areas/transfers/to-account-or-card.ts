import { addDays } from '../../books/dates.ts';
import { accounts } from '../../books/seed/products.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, newTransaction } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { dollar } from '../rates.ts';
import {
  cardBy,
  carryOut,
  confirmed,
  type Order,
  ownAccount,
  phoneOf,
  roubles,
  shortName,
} from './orders.ts';
import { percentOf } from './other-banks.ts';

const LEAST_CARD_FEE = 3000;

/** What "models/transfers" is asked to price or to carry out. */
export function orderOf(call: Call): Order {
  const { books } = call.bank;
  const base = {
    from: ownAccount(call, call.text('SourceAccount')),
    amount: kopecksOf(call.fields['Amount']),
  };

  switch (call.text('TransferType')) {
    case 'ToMyAccount': {
      const to = ownAccount(call, call.text('AccountNumber'));
      const isBought = base.from.currency === '810' && to.currency === '840';
      const arrives = isBought ? Math.round(base.amount / dollar.costs) : undefined;
      return { ...base, to, arrives, title: 'Перевод между своими счетами', way: 'own' };
    }
    case 'ToAccount': {
      const to = books.account(call.text('AccountNumber'));
      if (!to) throw new Refusal('Transfer.Account');
      const party = call.text('Alias')
        ? { name: nameOf(call, to.client), phone: phoneOf(call.text('Alias')) }
        : undefined;
      return { ...base, to, party, title: `Перевод: ${nameOf(call, to.client)}`, way: 'account' };
    }
    case 'ToCard': {
      const card = cardBy(call, call.text('PAN'));
      const pan = card?.pan ?? call.text('PAN');
      const sent = { ...base, title: `Перевод на карту *${pan.slice(-4)}`, way: 'card' } as const;
      const to = card && books.account(card.account);
      if (to) return { ...sent, to, party: { name: nameOf(call, to.client), card: pan } };
      const fee = Math.max(LEAST_CARD_FEE, percentOf(base.amount, 1));
      return { ...sent, fee, party: { name: 'Держатель карты', card: pan } };
    }
    default:
      throw new Refusal('Transfer.Type', 'Неизвестный вид перевода');
  }
}

function nameOf({ bank }: Call, login: string): string {
  const client = bank.books.clients.find((one) => one.login === login);
  if (!client) throw new Refusal('ClientNotFound');
  return shortName(client);
}

/** Transfers to an account of this bank, free of charge, and to any card: 1% and 30 ₽ at least for another bank's. */
export const toAccountOrCard: Area = {
  /** A small debt between the two demo clients, so that each has a recent recipient without a phone. */
  seed: ({ books, today, at }) => {
    const [maria, pyotr] = [accounts.current, accounts.second].map(({ number }) =>
      books.account(number),
    );
    if (!maria || !pyotr) return;
    const debt = { amount: 150_000, way: 'account' } as const;
    at(addDays(today, -48), 19, (at) =>
      books.move({ ...debt, at, from: pyotr, to: maria, title: 'Перевод: Мария С.' }),
    );
    at(addDays(today, -48), 19.01, (at) =>
      books.move({ ...debt, at, from: maria, to: pyotr, title: 'Перевод: Пётр И.' }),
    );
  },

  actions: {
    'models/transfers server/preCalcFee': (call) =>
      actionResult({ IssuerFee: roubles(orderOf(call).fee), TransactionId: newTransaction() }),

    /** Money that stays with the client needs no code. */
    'models/transfers server/executeTransfer': (call) => {
      const order = orderOf(call);
      const isOwn = 'to' in order && order.to.client === call.client.login;
      return isOwn
        ? actionResult({ TransactionId: carryOut(call, order) })
        : confirmed(call, order);
    },
  },
};
