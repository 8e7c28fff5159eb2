/*
 * Finds the signed-in client's open cards, or a single one by its hash, and refuses if there is
 * none.
 */
import type { Card } from '../books/records.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';

/** The signed-in client's cards, without the closed ones. */
export const ownCards = (call: Call): Card[] =>
  call.bank.books.cards.filter(({ client, closed }) => client === call.client.login && !closed);

export function ownCard(call: Call, hash: string): Card {
  // Only the asked hash is converted, so the books must hold theirs in upper case.
  const card = ownCards(call).find((one) => one.hash === hash.toUpperCase());
  if (!card) throw new Refusal('CardNotFound');
  return card;
}
