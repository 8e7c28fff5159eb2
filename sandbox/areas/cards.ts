import { dayText } from '../books/dates.ts';
import { cardHash, cardNumber, maskedCard } from '../books/numbers.ts';
import { type Account, type Card, cardStates } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { actionResult, selectResult } from '../calls/replies.ts';
import { unwrapPassword } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { ownAccount, requisites } from './accounts.ts';

/** A card picture, and the one to show where it can't be loaded. */
const picture = (name: string, size = '') => ({
  URL: `resources/Cards/${name}${size}.svg`,
  URL_DEFAULT: `resources/Cards/default${size}.svg`,
});

/** A card as lists of products show it. */
export function cardRow(card: Card, account: Account, call: Call) {
  return {
    HASH_PAN: card.hash,
    PAN: maskedCard(card.pan),
    NAME: card.title,
    NAMEONCARD: card.holder,
    TYPE: card.type,
    CARDTYPE: card.form,
    PCSTATE: { STATUS: card.state, DESCR: cardStates[card.state] },
    ACCOUNT: [{ ACCOUNTNO: account.number, REQUSITS: requisites(account, call.client) }],
    PRIMARYACCOUNTNUMBER: account.number,
    EXPDATE: dayText(card.expires),
    CREATEDATE: dayText(card.opened),
    BRAND: card.brand,
    ...(card.loan && { CONTRACT: card.loan }),
    REASON: [],
    URL_TARIF: 'resources/Documents/Tariff.pdf',
    IMAGE: picture(card.picture),
    IMAGE_S: picture(card.picture, '-small'),
    SMS_PACKAGE: 0,
  };
}

export const cardRows = (call: Call) =>
  call.bank.books.cards
    .filter(({ client }) => client === call.client.login)
    .flatMap((card) => {
      const account = call.bank.books.account(card.account);
      return account ? [cardRow(card, account, call)] : [];
    });

function ownCard(call: Call, hash: string): Card {
  const card = call.bank.books.cards.find((one) => one.hash === hash.toUpperCase());
  if (card?.client !== call.client.login) throw new Refusal('CardNotFound');
  return card;
}

export const cards: Area = {
  services: {
    CB_GETCLIENTCARDLIST_V2: (call) => ({ CARDS: cardRows(call) }),

    CB_CREATEVIRTUALCARD: (call) => {
      const { bank, client } = call;
      const account = ownAccount(call, call.text('ACCOUNT'));
      const expires = new Date(`${call.text('EXPDATE')}T00:00:00`);
      if (account.kind !== 'current') throw new Refusal('Transfer.Account');
      if (!(expires > bank.now())) throw new Refusal(-20311, 'Укажите срок действия карты');
      const pan = cardNumber('220000', String(5000 + bank.books.cards.length));
      bank.books.cards.push({
        pan,
        hash: cardHash(pan),
        client: client.login,
        account: account.number,
        title: call.text('CARDDESC') || 'Виртуальная карта',
        holder: client.latinName,
        pin: pan.slice(-4),
        type: 'debit',
        form: 'virtual',
        brand: 'MIR',
        state: '1',
        opened: bank.now(),
        expires,
        picture: 'mir-violet',
      });
      return { RESULT: `Карта *${pan.slice(-4)} выпущена` };
    },
  },

  actions: {
    'models/cards server/getInfo': (call) => {
      const { hash } = ownCard(call, call.text('pan'));
      return actionResult({ Card: { Pid: { PAN: hash } } });
    },

    /** The platform builds its own list of the session's cards anew. */
    'models/cards server/getList': (call) => {
      const own = call.bank.books.cards.filter(({ client }) => client === call.client.login);
      return selectResult({ Card: own.map(({ hash }) => ({ Pid: { PAN: hash } })) });
    },

    'models/cards server/setPIN': (call) => {
      const card = ownCard(call, call.text('pan'));
      const pin = unwrapPassword(call.text('newCardPIN'));
      if (!/^\d{4}$/.test(pin)) throw new Refusal('WeakPassword');
      card.pin = pin;
      call.bank.sms(call.client, `ПИН-код карты *${card.pan.slice(-4)} изменён`);
      return actionResult();
    },
  },
};
