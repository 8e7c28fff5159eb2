/*
 * Links phone numbers to cards and sends money by such a number. The links live in one map in the
 * bank's state, keyed by the phone with its country code; listing, adding and deleting work on the
 * caller's own cards. A transfer looks the number up there first: a linked one leads to an account
 * of this bank, and others are named by `holderOf` and paid outside. Both kinds end in
 * `confirmed`.
 */
import type { VisaAliasRecord } from '@bank/transfers/model/visa-alias-models';
import type { Bank } from '../../bank.ts';
import { maskedCard } from '../../books/numbers.ts';
import type { Card } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import { actionResult, selectResult } from '../../calls/replies.ts';
import { kopecksOf } from '../../calls/wire.ts';
import { Refusal } from '../../refusals.ts';
import { sumText } from '../history/statement-row.ts';
import { cardBy, confirmed, type Order, ownAccount, shortName } from './orders.ts';
import { holderOf } from './other-banks.ts';

/** The card that receives what is sent to a phone, by the phone with its country code. */
function aliases({ books }: Bank): Map<string, Card> {
  // The starting links: one, for the login "second", or none if that client or its card is absent
  // from the books.
  const client = books.clients.find(({ login }) => login === 'second');
  const card = books.cards.find((one) => one.client === client?.login);
  return new Map(client && card ? [[`7${client.phone}`, card]] : []);
}

/** The card network's service of phone numbers; it takes those of any country. */
export const cardNetwork: Area = {
  actions: {
    'payments/VisaAds/Model server/getAliasList': ({ bank, client }) =>
      selectResult({
        Alias: [...bank.state(aliases)]
          .filter(([, card]) => card.client === client.login)
          .map(([Id, { pan, hash }]): VisaAliasRecord => ({
            Pid: { Id },
            Properties: { MaskedPAN: maskedCard(pan), PAN: hash, MBR: '0' },
          })),
      }),

    'payments/VisaAds/Model server/addAlias': (call) => {
      const { bank, client, session } = call;
      // `cardBy` gives nothing for a good number of another bank's card, and the comparison of
      // clients below refuses that case too.
      const [alias, card] = [`7${client.phone}`, cardBy(call, call.text('pan'))];
      if (card?.client !== client.login) throw new Refusal('CardNotFound');
      // Punctuation is dropped before comparing, so "+7 (913) 555-12-34" matches 79135551234.
      if (call.text('alias').replace(/\D/g, '') !== alias)
        throw new Refusal('Visa.Alias', 'Это не ваш номер телефона');
      const consent = bank.confirmations.consent(
        `Подключить номер +${alias} к карте *${card.pan.slice(-4)}?`,
      );
      // The link is written in the callback, after the consent, so an abandoned request changes
      // nothing. A number that already has a card is moved to the new one.
      return bank.confirmations.ask(session, client, [consent], () => {
        bank.state(aliases).set(alias, card);
        return actionResult();
      });
    },

    'payments/VisaAds/Model server/deleteAlias': (call) => {
      const all = call.bank.state(aliases);
      // The number must be sent exactly as the list gives it, digits alone. An unlinked number and
      // one linked to another client's card get the same refusal.
      if (all.get(call.text('alias'))?.client !== call.client.login) {
        throw new Refusal('Visa.Alias', 'Номер не подключен к сервису');
      }
      all.delete(call.text('alias'));
      return actionResult();
    },

    'payments/VisaAds/Model server/executeTransfer': (call) => {
      const { books, confirmations } = call.bank;
      const alias = call.text('Alias');
      const card = call.bank.state(aliases).get(alias);
      const holder = books.clients.find(({ login }) => login === card?.client);
      // An unlinked number needs 10 to 15 digits and a name from `holderOf`; otherwise `name` is
      // empty or false and the transfer is refused.
      const name = holder ? shortName(holder) : /^\d{10,15}$/.test(alias) && holderOf(alias);
      if (!name) throw new Refusal('Visa.Alias', 'Получатель с таким номером не найден');
      const to = card && books.account(card.account);
      // `to` has to be left out, not set to undefined, when there is no account: `carryOut` tests
      // for the key itself to choose between moving money inside the bank and paying out.
      const order: Order = {
        from: ownAccount(call, call.text('SourceAccount')),
        ...(to && { to }),
        amount: kopecksOf(call.fields['Amount']),
        title: `Перевод через Visa: ${name}`,
        way: 'abroad',
        party: { name },
        message: call.text('MessageToPayee') || undefined,
        document: {
          TokenType: 'transfer',
          TransferType: 'TransferVisa',
          Alias: alias,
          PayeeName: name,
        },
      };
      const summary = confirmations.consent('Проверьте данные перевода', {
        Alias: ['Телефон получателя', `+${alias}`],
        PayeeName: ['Получатель', name],
        PayeeBankId: ['Банк получателя', 'Visa'],
        Amount: ['Сумма', sumText(order.amount)],
      });
      return confirmed(call, order, summary);
    },
  },
};
