/*
 * Sends money to the partner bank in two steps. `check` names the recipient, works out the fee and
 * stores a finished payment under a fresh identifier; `pay` finds it by that identifier, spends
 * the client's signature and books it. Stored payments and the switch that takes the hub offline
 * share one state.
 */
import { randomUUID } from 'node:crypto';
import type { Payment } from '../../books/books.ts';
import { momentText } from '../../books/dates.ts';
import { isCardNumber } from '../../books/numbers.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { plainResponse, type Reply } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { carryOut, ownAccount, phoneOf, roubles } from './orders.ts';
import { holderOf, PARTNER_BANK, percentOf } from './other-banks.ts';

/** The partner's cards begin with these digits. */
export const PARTNER_BIN = '220220';

const hub = () => ({ isOnline: true, checked: new Map<string, Payment>() });

function check(call: Call): Reply {
  const { isOnline, checked } = call.bank.state(hub);
  const card = call.text('PAN');
  // A card takes precedence, and the phone is read only without one. The payment's party then
  // carries whichever was used.
  const phone = card ? undefined : phoneOf(call.text('phone'));
  const name = holderOf(phone ?? card);
  const isPartners = !card || (isCardNumber(card) && card.startsWith(PARTNER_BIN));
  // An explicit null is turned down with code 5, while a missing message passes.
  const isReadable = call.fields['message'] !== null;
  if (!isOnline || !name || !isPartners || !isReadable) return plainResponse({ responseCode: 5 });

  // Counted in kopecks: 1 000 ₽ is 100000, its fee 500, and the reply shows 5.
  const amount = kopecksOf(call.fields['amount']);
  const id = randomUUID();
  const payment: Payment = {
    from: ownAccount(call, call.text('account')),
    amount,
    fee: percentOf(amount, 0.5),
    title: `Перевод: ${name}`,
    way: 'hub',
    party: { name, bank: 'Сбербанк', bankId: PARTNER_BANK, ...(phone ? { phone } : { card }) },
    message: call.text('message') || undefined,
    externalId: id,
  };
  checked.set(id, payment);
  return plainResponse({
    responseCode: 0,
    Fee: roubles(payment.fee),
    PaymExtId: id,
    RequestId: randomUUID(),
    ExtInfo: { customerName: name },
  });
}

function pay(call: Call): Reply {
  const { bank, client } = call;
  const id = call.text('paymentExtId');
  const payment = bank.state(hub).checked.get(id);
  try {
    // The amount must repeat the checked one. Otherwise, as with an unknown identifier or another
    // client's, the operation counts as not found.
    if (
      payment?.from.client !== client.login ||
      payment.amount !== kopecksOf(call.fields['amount'])
    ) {
      throw new Refusal('OperationNotFound');
    }
    // The signature is spent before the books change, so a refusal here moves no money. Its type
    // and subject must agree with `signings` below, which takes the subject from `GUID`.
    bank.signings.spend(client, { type: 'SBER', subject: id });
    carryOut(call, payment);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return plainResponse({ success: 'false', responseCode: 51, userErrorText: error.message });
  }
  // Reached only after success: a refused payment stays stored, and a finished one cannot be paid
  // twice.
  bank.state(hub).checked.delete(id);
  const done = { TermTime: momentText(bank.now()), Fee: roubles(payment.fee), PaymExtId: id };
  return plainResponse({ success: 'true', responseCode: 0, ...done });
}

/** The partner bank's hub: a check that names recipient and fee (0.5%), a code, the payment. */
export const partnerHub: Area = {
  signings: { SBER: { purpose: 'для перевода', subject: (_, { GUID }) => String(GUID) } },

  actions: {
    'models/lyvSberHubService server/IsOnline': ({ bank }) =>
      plainResponse({ responseCode: Number(bank.state(hub).isOnline) }),
    'models/lyvSberHubService server/CheckBIN': (call) =>
      plainResponse({ responseCode: Number(call.text('bin') === PARTNER_BIN) }),
    'models/lyvSberHubService server/Transfer': (call) =>
      call.text('method') === 'Check' ? check(call) : pay(call),
  },

  controls: {
    // Turns whatever is sent into a boolean. While it is false, checks answer with code 5, but
    // `pay` does not look at it.
    hub: (bank, { isOnline }) => ({ isOnline: (bank.state(hub).isOnline = !!isOnline) }),
  },
};
