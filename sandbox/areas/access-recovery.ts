import { randomUUID } from 'node:crypto';
import { addMonths } from '../books/dates.ts';
import { accountNumber, cardHash, cardNumber, personInn } from '../books/numbers.ts';
import type { Client } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { plainResponse } from '../calls/replies.ts';
import { unwrapPassword } from '../calls/wire.ts';
import type { Session } from '../sessions.ts';
import { SHARED_PASSWORD } from '../web/settings.ts';

/** Has an account and a card from a branch, and no access to the application yet. */
const newcomer: Client = {
  login: 'newcomer',
  alias: 'newcomer',
  password: '',
  customerId: '3211470',
  surname: 'Лаптев',
  name: 'Григорий',
  patronymic: 'Ильич',
  latinName: 'GRIGORII LAPTEV',
  sex: 'M',
  birthday: '1958-02-11',
  phone: '9165552079',
  email: '',
  emailConfirmed: false,
  passport: '4503 662714',
  inn: personInn('7723108845'),
  address: '109382, г. Москва, ул. Люблинская, д. 96, кв. 31',
  codeWord: 'Кувшинка45',
  codeOnNewDevice: true,
  advertising: false,
};

/** Who has proven in a session who they are. The token resets their password, once. */
const proofs = () => new WeakMap<Session, { client: Client; token?: string }>();

/** The shared password lets in whoever has proven who they are, in that session alone. */
export function isRecovering(call: Call, client: Client): boolean {
  const proof = call.bank.state(proofs).get(call.session);
  const isShared = unwrapPassword(call.text('password')) === SHARED_PASSWORD;
  return isShared && proof?.client === client && !proof.token;
}

function proven(call: Call): Client | undefined {
  const [loginId, tokenId] = [call.text('loginId'), call.text('tokenId')];
  const { clients, accounts, cards } = call.bank.books;
  const client = clients.find((one) =>
    call.text('loginType') === 'phone' ? one.phone === loginId : one.alias === loginId,
  );
  const owner =
    call.text('tokenType') === 'account'
      ? accounts.find(({ number, closed }) => number === tokenId && !closed)
      : cards.find(({ pan, closed }) => pan === tokenId && !closed);
  const word = client?.codeWord?.toLowerCase();
  const isRight = word && word === call.text('keyword').toLowerCase();
  return isRight && owner?.client === client?.login ? client : undefined;
}

/** The ways back to a forgotten password, and to a first one. */
export const accessRecovery: Area = {
  seed: ({ books, today, at }) => {
    const client = newcomer.login;
    const opened = addMonths(today, -7);
    const account = {
      number: accountNumber('40817', '810', '00174091266'),
      client,
      kind: 'current',
      currency: '810',
      title: 'Счёт для пенсии',
      opened,
      primary: true,
    } as const;
    const pan = cardNumber('220000', '6350');
    books.clients.push({ ...newcomer });
    books.accounts.push(account);
    books.cards.push({
      pan,
      hash: cardHash(pan),
      client,
      account: account.number,
      title: 'Пенсионная карта',
      holder: newcomer.latinName,
      pin: '6350',
      type: 'debit',
      form: 'plastic',
      brand: 'MIR',
      state: '1',
      opened,
      expires: addMonths(today, 53),
      picture: 'mir-green',
    });
    for (let month = 1; month <= 7; month++) {
      at(addMonths(opened, month), 9, (moment) =>
        books.receive({
          to: account,
          amount: 2_418_350,
          at: moment,
          title: 'Пенсия',
          category: 'Пополнения',
        }),
      );
    }
  },

  openActions: {
    /** Whoever has a password gets a token for its reset, everybody else the login of their first access. */
    'models/lyvAuthService server/ClientIndent': (call) => {
      const { bank, session } = call;
      const client = proven(call);
      if (!client) {
        const ERRORMESSAGE = 'Данные не совпадают с данными банка. Проверьте их и попробуйте снова';
        return plainResponse({ ERRORCODE: -20810, ERRORMESSAGE });
      }
      const token = client.password ? randomUUID() : undefined;
      bank.state(proofs).set(session, { client, token });
      const PHONEALIAS = `7${client.phone}`;
      return plainResponse({
        ERRORCODE: 0,
        PHONEALIAS,
        ...(token ? { TOKEN: token } : { TELEBANKID: client.alias }),
      });
    },

    /** The former password is worth nothing from now on, and neither are wrong guesses at it. */
    'models/lyvAuthService server/ResetPassword': (call) => {
      const { bank, session } = call;
      const proof = bank.state(proofs).get(session);
      if (!proof?.token || proof.token !== call.text('token')) {
        return plainResponse({ ERRORCODE: -20811, ERRORMESSAGE: 'Начните восстановление заново' });
      }
      delete proof.token;
      proof.client.password = randomUUID();
      bank.access(proof.client).passwords.right();
      return plainResponse({ ERRORCODE: 0, telebankId: proof.client.alias });
    },
  },
};
