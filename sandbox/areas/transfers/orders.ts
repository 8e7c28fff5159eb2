import type { Payment, Transfer } from '../../books/books.ts';
import { isCardNumber } from '../../books/numbers.ts';
import type { Account, Card, Client, Kopecks } from '../../books/records.ts';
import type { Call } from '../../calls/call.ts';
import type { Step } from '../../calls/confirmations.ts';
import { actionResult, type Reply } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';

export type Order = Payment | Transfer;

/** An account of the signed-in client, as orders name it. */
export function ownAccount({ bank, client }: Call, name: string): Account {
  const account = bank.books.payable(name);
  if (account?.client !== client.login) throw new Refusal('Transfer.Account');
  return account;
}

/** A card of this bank by its number or its hash; nothing for a good number of another bank's. */
export function cardBy({ bank }: Call, name: string): Card | undefined {
  const card = bank.books.cards.find(({ pan, hash }) => name === pan || name === hash);
  if (!card && !isCardNumber(name)) throw new Refusal('CardNotFound');
  return card;
}

/** The ten digits of "7…". */
export function phoneOf(alias: string): string {
  if (!/^7\d{10}$/.test(alias)) throw new Refusal('Transfer.Alias', 'Неверный номер телефона');
  return alias.slice(1);
}

export const shortName = ({ name, patronymic, surname }: Client) =>
  `${name} ${patronymic} ${surname[0]}.`;

export const roubles = (sum: Kopecks = 0) => sum / 100;

/** Writes the order into the books, and gives the identifier that the platform knows it by. */
export function carryOut({ bank }: Call, order: Order): string | undefined {
  const at = bank.now();
  return ('to' in order ? bank.books.move({ ...order, at }).out : bank.books.pay({ ...order, at }))
    .orderId;
}

/** Refuses what cannot be paid, then asks for whatever comes `before` the code, and for the code. */
export function confirmed(call: Call, order: Order, ...before: (() => Step)[]): Reply {
  const { bank, client, session } = call;
  bank.books.check(order);
  const steps = [...before, bank.confirmations.code(client, 'для перевода')];
  return bank.confirmations.ask(session, client, steps, () =>
    actionResult({ TransactionId: carryOut(call, order) }),
  );
}

let lastOutside = 0;

/** An operation's identifier in another system. */
export const outsideId = (system: string) =>
  `${system}${String(Date.now()).slice(-9)}${String(++lastOutside).padStart(6, '0')}`;
