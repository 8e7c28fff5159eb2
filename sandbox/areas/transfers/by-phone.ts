/*
 * Sends money to a phone at another bank, or pulls the client's own money in from one.
 * `transferExecute` finds the member bank and passes the call to `pull` for "Me2Me" and to `send`
 * otherwise. Sending works out recipient and fee, then leaves the consent, the code and the
 * booking to `confirmed`; pulling books the money at once. The fee depends on earlier operations
 * in the books marked with the way "phone", so that mark on new orders matters.
 */
import { sumOf } from '../../books/books.ts';
import type { Kopecks } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { actionResult, Reply, selectResult } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { sumText } from '../history/statement-row.ts';
import { confirmed, outsideId, ownAccount, phoneOf, shortName } from './orders.ts';
import { holderOf, type Member, members, OWN_BANK, partyAt, percentOf } from './other-banks.ts';

/**
 * In kopecks: 100 000 ₽ a month go free, and the fee for one transfer stops at 1 500 ₽.
 */
const FREE_A_MONTH = 10_000_000;
const HIGHEST_FEE = 150_000;

const roundLogo =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><circle cx="24" cy="24" r="24" fill="#e3f5fd"/><g fill="#0072b5"><rect x="14" y="14" width="8" height="8" rx="2"/><rect x="26" y="14" width="8" height="8" rx="2"/><rect x="14" y="26" width="8" height="8" rx="2"/><rect x="26" y="26" width="8" height="8" rx="2"/></g></svg>';

/**
 * Gives nothing for an unknown phone, and nothing for a client without a primary account.
 */
function clientBy({ bank }: Call, phone: string) {
  const client = bank.books.clients.find((one) => one.phone === phone);
  const account = bank.books.accounts.find((one) => one.client === client?.login && one.primary);
  return client && account && { client, account };
}

/** 0.5% of what goes beyond 100 000 ₽ a month. */
function feeOf({ bank, client }: Call, amount: Kopecks): Kopecks {
  const now = bank.now();
  const month = new Date(now.getFullYear(), now.getMonth());
  // Incoming lines share the same way, so the negative amount picks out what was sent.
  const sent = bank.books
    .operationsOf(client.login)
    .filter((line) => line.way === 'phone' && line.amount < 0 && line.at >= month)
    .reduce((sum, line) => sum + sumOf(line), 0);
  // Only the part above the limit is charged, and no more than this transfer. With 95 000 ₽
  // already sent, 10 000 ₽ more goes 5 000 ₽ beyond and costs 25 ₽. With 120 000 ₽ sent, the whole
  // 10 000 ₽ counts and costs 50 ₽. The cap is reached at 300 000 ₽ beyond.
  const beyond = Math.min(amount, Math.max(0, sent + amount - FREE_A_MONTH));
  return Math.min(HIGHEST_FEE, percentOf(beyond, 0.5));
}

function send(call: Call, member: Member): Reply {
  const phone = phoneOf(call.text('Alias'));
  const known = clientBy(call, phone);
  // A client of this bank goes by the name in the books, whichever member was chosen. Other
  // numbers go to `holderOf`, which knows nobody by one ending in four zeros.
  const name = known ? shortName(known.client) : holderOf(phone);
  if (!name) throw new Refusal('FpsNspk.Payee', 'Получатель не найден в выбранном банке');
  const amount = kopecksOf(call.fields['Amount']);
  const fee = call.text('BAI') === 'MM' ? 0 : feeOf(call, amount);
  const message = call.text('MessageToPayee');
  const order = {
    from: ownAccount(call, call.text('SourceAccount')),
    amount,
    fee,
    title: `Перевод: ${name}`,
    way: 'phone',
    party: { ...partyAt(member, name), phone },
    message: message || undefined,
    externalId: outsideId('A6360'),
  } as const;
  // The client sees and accepts these details before the code step that `confirmed` adds after
  // them.
  return confirmed(
    call,
    order,
    call.bank.confirmations.consent('Проверьте данные перевода', {
      Alias: ['Телефон получателя', `+7${phone}`],
      PayeeName: ['Получатель', name],
      PayeeBankId: ['Идентификатор банка', member.id],
      PayeeBankTitle: ['Банк получателя', member.title],
      Amount: ['Сумма', sumText(amount)],
      IssuerFee: ['Комиссия', sumText(fee)],
      ...(message && { MessageToPayee: ['Сообщение', message] }),
    }),
  );
}

/** The other bank agrees at once. */
function pull(call: Call, member: Member): Reply {
  const { bank, client } = call;
  // `sends` is either false or absent for banks that give nothing out, and both are refused. The
  // phone must be the client's own, as the money is booked without consent or code.
  if (!member.sends || phoneOf(call.text('Alias')) !== client.phone) {
    throw new Refusal('FpsNspk.Me2Me', 'Банк не принимает такие запросы');
  }
  const { orderId } = bank.books.receive({
    to: ownAccount(call, call.text('SourceAccount')),
    amount: kopecksOf(call.fields['Amount']),
    at: bank.now(),
    title: 'Пополнение из другого банка',
    way: 'phone',
    party: { ...partyAt(member, shortName(client)), phone: client.phone },
    externalId: outsideId('A6360'),
  });
  return actionResult({ TransactionId: orderId });
}

/** The Faster Payments System: its members, whom a phone belongs to, sending and pulling. */
export const byPhone: Area = {
  actions: {
    'payments/FpsNspk/Model server/getServiceMemberList': () =>
      selectResult({
        BankMember: members.map(({ id, title, bic, sends }) => ({
          Pid: { Id: id },
          Properties: {
            Title: title,
            BIC: bic,
            Capabilities:
              sends === undefined
                ? []
                : [{ Pid: { Id: 'Me2MeRequest' }, Properties: { Sender: sends } }],
          },
        })),
      }),

    'payments/FpsNspk/Model server/getLocalRecipientsForAlias': (call) => {
      // A phone of nobody here gives an empty list, not a refusal; a malformed one is refused by
      // `phoneOf`.
      const found = clientBy(call, phoneOf(call.text('Alias')));
      return actionResult({
        LocalRecipientList: found
          ? [
              {
                Pid: { Id: found.account.number },
                Properties: { OwnerInfo: shortName(found.client) },
              },
            ]
          : [],
      });
    },

    'payments/FpsNspk/Model server/transferExecute': (call) => {
      // This bank appears in the member list but is refused as a target, just like an unknown
      // identifier.
      const member = members.find(({ id }) => id === call.text('PayeeBankId') && id !== OWN_BANK);
      if (!member) throw new Refusal('FpsNspk.Bank', 'Банк получателя не найден');
      return call.text('TransferType') === 'Me2Me' ? pull(call, member) : send(call, member);
    },
  },

  paths: {
    'GET /api/resources/BankPayerID/fast-payment-system-rounded.svg': () =>
      new Reply(200, Buffer.from(roundLogo), 'image/svg+xml'),
  },
};
