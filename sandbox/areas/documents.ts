/*
 * Serves the personal REST calls that draw up payment documents, read them back and say how one is
 * signed. Creation takes the kind from the end of the path, then either answers a preliminary
 * question chosen by `mode` or stores a new paper in the bank's books. The other handlers go
 * through `ownPaper`, so a client reaches only papers filed under their own login. Creation and
 * both kinds of reading shape a paper with `written`.
 */
import { randomBytes } from 'node:crypto';
import { dayText } from '../books/dates.ts';
import type { Paper } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { json, newTransaction } from '../calls/replies.ts';
import { kopecksOf } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { accountRows, ownAccount } from './accounts.ts';
import { cardRows } from './cards.ts';
import { dollar } from './rates.ts';

export const rest = '/api/http-jsonrest/personal';

/** Type of a document, its path word when it is drawn up, and its list in replies. */
const kinds = [
  { type: 'doc_service', word: 'doc_service', list: 'paymentServiceDocument' },
  { type: 'doc_pay_selffree', word: 'selffree', list: 'selfFreeDocument' },
  { type: 'doc_pay_transfer_rur', word: 'pay_transfer_rur', list: 'payTransferRurDocument' },
  { type: 'doc_invoice', word: 'doc_invoice', list: 'invoiceDoc' },
  { type: 'doc_transfer', word: 'doc_transfer', list: '' },
  { type: 'request_open_acc', word: 'request_open_acc', list: '' },
];

/**
 * Fields sent at creation are spread over the fixed values and replace those of the same name;
 * `id` comes last, so a sent field cannot replace it.
 */
const written = ({ id, drawnUp, fields }: Paper) => ({
  status: 'new',
  statusCaption: 'Новый',
  signStatus: 'not_signed',
  signStatusCaption: 'Не подписан',
  docDate: dayText(drawnUp),
  docNumber: id.slice(-6),
  actions: ['view', 'delete'],
  ...fields,
  id,
});

/**
 * Another client's paper gets the same refusal as one that does not exist, so the reply does not
 * tell the two apart.
 */
export function ownPaper({ bank, client }: Call, id: string): Paper {
  const paper = bank.books.papers.find((one) => one.id === id && one.client === client.login);
  if (!paper) throw new Refusal('DocumentNotFound');
  return paper;
}

const products = (call: Call) => ({
  accounts: accountRows(call),
  cards: cardRows(call),
  credits: [],
  deposits: [],
});

/** What must leave one account so that `payAmount` arrives on the other. */
function exchange(call: Call) {
  // The sum wanted on the receiving account, in hundredths of that account's currency.
  const payAmount = kopecksOf(call.fields['payAmount']);
  // Written as a negation so that NaN is refused along with zero and negative sums.
  if (!(payAmount > 0)) throw new Refusal('Transfer.Amount');
  const from = ownAccount(call, call.text('accId'));
  const to = ownAccount(call, call.text('corrAccId'));
  // Hundredths to receive times the rate give hundredths to send. With `costs` at 90, receiving
  // 100 dollars is 10 000 × 90 / 100 = 9000 roubles; with `brings` at 80, receiving 8000 roubles
  // takes 800 000 / 80 / 100 = 100 dollars.
  const rate =
    from.currency === to.currency ? 1 : to.currency === '840' ? dollar.costs : 1 / dollar.brings;
  return { amount: Math.round(payAmount * rate) / 100, payAmount: payAmount / 100 };
}

/** Payment documents of the REST interface: drawn up, read again, and described for signing. */
export const documents: Area = {
  paths: {
    [`POST ${rest}/document/create/*`]: (call) => {
      const { bank, client, fields, incoming } = call;
      // The slash makes the word match a whole last part of the path, not just its ending.
      const kind = kinds.find(({ word }) => incoming.path.endsWith(`/${word}`));
      if (!kind) return undefined;
      // These modes only inform and store nothing; with another mode, or none, control falls
      // through to drawing up the paper.
      switch (incoming.query['mode']) {
        case 'products':
          return json({ accIdProducts: products(call), corrAccIdProducts: products(call) });
        case 'commission':
          return json({ amount: kind.word === 'pay_transfer_rur' ? '30' : '0', success: 'true' });
        case 'rate':
          return json(exchange(call));
      }
      // `amount` wins when both are sent. A document with neither is accepted without this check.
      const sum = fields['amount'] ?? fields['payAmount'];
      if (sum !== undefined && !(kopecksOf(sum) > 0)) throw new Refusal('Transfer.Amount');
      const paper: Paper = {
        id: newTransaction(),
        client: client.login,
        type: kind.type,
        fields,
        drawnUp: bank.now(),
      };
      bank.books.papers.push(paper);
      return json(written(paper));
    },

    [`GET ${rest}/document/byid`]: (call) => {
      const { doc_type: type, doc_ids: ids = '' } = call.incoming.query;
      const list = kinds.find((kind) => kind.type === type)?.list;
      // One paper that is not found refuses the whole request, even for a type whose reply would
      // carry no list.
      const papers = ids.split(';').map((id) => ownPaper(call, id));
      return json(list ? { [list]: papers.map(written) } : {});
    },

    /** What the client has to give to sign a document: the password, as a salted digest. */
    [`GET ${rest}/document/confirmation/request`]: (call) => {
      // Called only for its refusal: nothing is said about signing a paper that the client does
      // not own.
      ownPaper(call, call.incoming.query['doc_id'] ?? '');
      return json({
        type: 'USER_PASSWORD',
        availTypes: ['USER_PASSWORD'],
        text: 'Введите пароль, с которым вы входите в приложение',
        attempts: 3,
        leftAttempts: '3',
        displayedFields: {},
        timeout: 300,
        userPasswdHashAlg: 'SHA-256',
        userPasswdSalt: randomBytes(9).toString('base64'),
      });
    },

    /** A template is read as the document that was saved under its name. */
    [`GET ${rest}/template/get_by_id`]: (call) =>
      json(written(ownPaper(call, call.incoming.query['template_id'] ?? ''))),
  },
};
