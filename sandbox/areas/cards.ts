/*
 * Shows a client's cards and carries out what is done with them: changing status, closing, setting
 * a PIN, revealing details and issuing virtual cards. Requests reach a card through ownCard or
 * ownCards, with issuedCard and virtualCard adding a condition on top. Changes are written
 * straight to the card found, so later lists show them. The security code isn't stored but worked
 * out from the hash by cvvOf wherever it is needed.
 */
import type { CardRecord } from '@bank/cards/model/card-records';
import { dayText } from '../books/dates.ts';
import { cardHash, cardNumber, maskedCard } from '../books/numbers.ts';
import { type Account, type Card, cardStates } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { actionResult, selectResult } from '../calls/replies.ts';
import { unwrapPassword } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { ownAccount, requisites } from './accounts.ts';
import { cashbackFields } from './card-cashback.ts';
import { reissueFields } from './card-reissue.ts';
import { ownCard, ownCards } from './own-card.ts';

/** A card picture, and the one to show where it can't be loaded. */
const picture = (name: string, size = '') => ({
  URL: `resources/Cards/${name}${size}.svg`,
  URL_DEFAULT: `resources/Cards/default${size}.svg`,
});

/** A card as lists of products show it. */
export function cardRow(card: Card, account: Account, call: Call): CardRecord {
  // Joins the card, its account, its cashback and its reissue state into one row. The last two are
  // spread at the end, so their fields would win over those above. A card without a loan gets no
  // CONTRACT field at all.
  return {
    HASH_PAN: card.hash,
    PAN: maskedCard(card.pan),
    NAME: card.title,
    // The processing centre ends a name with a blank and a title, which is mostly empty.
    NAMEONCARD: `${card.holder} `,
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
    ...cashbackFields(card),
    ...reissueFields(call.bank, card),
  };
}

export const cardRows = (call: Call) =>
  ownCards(call).flatMap((card) => {
    const account = call.bank.books.account(card.account);
    // A card whose account isn't found is left out of the list instead of failing the whole of it.
    return account ? [cardRow(card, account, call)] : [];
  });

/**
 * Gives three digits from 100 to 999, the same each time for the same card. A hash starting with
 * "0003e8" reads as 1000, leaves 100 after division by 900 and makes "200". The first six
 * characters have to be hexadecimal.
 */
const cvvOf = ({ hash }: Card) => String(100 + (Number.parseInt(hash.slice(0, 6), 16) % 900));

/**
 * The client's card, refused while it still waits at a branch in state "C". This keeps its number,
 * code and status out of reach until then.
 */
function issuedCard(call: Call, hash: string): Card {
  const card = ownCard(call, hash);
  if (card.state === 'C') throw new Refusal(-20401, 'Карта ещё не выдана');
  return card;
}

function virtualCard(call: Call): Card {
  const card = ownCard(call, call.text('pan'));
  if (card.form !== 'virtual') throw new Refusal('Card.NotVirtual', 'Карта не виртуальная');
  return card;
}

export const cards: Area = {
  services: {
    CB_GETCLIENTCARDLIST_V2: (call) => ({ CARDS: cardRows(call) }),

    CB_SETSTATUS: (call) => {
      const card = issuedCard(call, call.text('TOKENID'));
      const state = call.fields['TOKENSTATUS'];
      // Only these two states can be set by the client. The comparison is with texts, so a number
      // 1 is refused.
      if (state !== '0' && state !== '1') throw new Refusal(-20402, 'Неизвестный статус карты');
      // Looks at the present state before it is overwritten, so a card marked lost or stolen can't
      // be brought back by sending "1".
      if (card.state === '2' || card.state === '3') {
        throw new Refusal(-20403, 'Потерянную или украденную карту разблокировать нельзя');
      }
      card.state = state;
      return {};
    },

    CB_SETSIGNSTATUS: (call) => {
      const card = issuedCard(call, call.text('TOKENID'));
      const reason = call.text('TOKENSTATUS');
      // Exactly one digit from 5 to 8 is accepted. It is kept in the card's closed field, and the
      // state stays as it was.
      if (!/^[5-8]$/.test(reason)) throw new Refusal(-20404, 'Укажите причину закрытия карты');
      card.closed = reason;
      return {};
    },

    CB_GETCARDPAN: (call) => ({ CARDPAN: issuedCard(call, call.text('HASHPAN')).pan }),

    CB_GETCARDCVV: (call) => {
      const card = issuedCard(call, call.text('HASHPAN'));
      // The code goes out only by SMS; the answer itself says no more than where it was sent.
      call.bank.sms(call.client, `CVC карты *${card.pan.slice(-4)}: ${cvvOf(card)}`);
      return { RESULTTEXT: `Отправлено на 7${call.client.phone}` };
    },

    CB_CREATEVIRTUALCARD: (call) => {
      const { bank, client } = call;
      const account = ownAccount(call, call.text('ACCOUNT'));
      // Without a time zone in the text, this is midnight local time at the start of the day.
      const expires = new Date(`${call.text('EXPDATE')}T00:00:00`);
      if (account.kind !== 'current') throw new Refusal('Transfer.Account');
      // Written as a negation so that an unreadable date is refused too, since comparing an
      // invalid date gives false. Today's date fails as well once midnight has passed.
      if (!(expires > bank.now())) throw new Refusal(-20311, 'Укажите срок действия карты');
      const pan = cardNumber('220000', String(5000 + bank.books.cards.length));
      // Usable at once in state "1", with no delivery. Unlike issueCard, this keeps the expiry
      // date the client asked for.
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
      return selectResult({ Card: ownCards(call).map(({ hash }) => ({ Pid: { PAN: hash } })) });
    },

    'models/cards server/getCardSecretDetails': (call) => {
      const card = virtualCard(call);
      // The full number and the code are returned here, which is why virtualCard turns plastic
      // cards away first.
      return actionResult({ VirtualCardParams: { PAN: card.pan, CVV2: cvvOf(card) } });
    },

    'models/cards server/calculateVirtualCardCvv2': (call) =>
      actionResult({ VirtualCardParams: { CVV2: cvvOf(virtualCard(call)) } }),

    'models/cards server/generateWalletRegData': (call) => {
      const card = ownCards(call).find(({ pan }) => pan === call.text('PAN'));
      // An unknown number and a wrong code get the same refusal, so the answer doesn't tell which
      // of them was wrong.
      if (!card || cvvOf(card) !== call.text('CVV2')) throw new Refusal('CardNotFound');
      return actionResult({ WalletRegData: btoa(`${call.text('WalletType')}:${card.hash}`) });
    },

    'models/cards server/setPIN': (call) => {
      const card = ownCard(call, call.text('pan'));
      const pin = unwrapPassword(call.text('newCardPIN'));
      // Checked after unwrapping, so it is the PIN itself that must have four digits. The old one
      // stays if this fails.
      if (!/^\d{4}$/.test(pin)) throw new Refusal('WeakPassword');
      card.pin = pin;
      call.bank.sms(call.client, `ПИН-код карты *${card.pan.slice(-4)} изменён`);
      return actionResult();
    },
  },

  controls: {
    /** What the bank itself does to a card, as `{ ending: '4417', state: '3' }` or `type: 'school'`. */
    card: (bank, { ending, ...change }) => {
      // Takes the first card in the books with this ending, whoever owns it; longer endings are
      // accepted too.
      const card = bank.books.cards.find(({ pan }) => pan.endsWith(String(ending)));
      // Writes each given field onto the card without checking it, and returns undefined when no
      // card matches.
      return card && Object.assign(card, change);
    },
  },
};
