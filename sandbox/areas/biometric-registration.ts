/*
 * Takes a person through becoming a client: a code confirms the phone, `findClient` issues a
 * secret, and then come the questionnaire, the statement, its signature and completion. One
 * `Applicant` record collects the progress, found by session identifier up to `findClient` and by
 * the secret afterwards. Its flags and statement keep the order, as later steps refuse when an
 * earlier one has not been done. The client enters the bank's books only at the last step.
 */
import { randomInt, randomUUID } from 'node:crypto';
import type { Bank } from '../bank.ts';
import { personInn } from '../books/numbers.ts';
import type { Client } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { json, plainResponse, type Reply } from '../calls/replies.ts';
import { bankFile } from '../web/pdf.ts';

/**
 * One object is stored under two keys and changed in place, so a copy made for either key would
 * lose the progress seen through the other.
 */
interface Applicant {
  client: Client;
  /**
   * Holds the last code sent, whether for the phone or for signing; a new one replaces it. Empty
   * until the first is sent.
   */
  code: string;
  /**
   * Set once the phone's code has matched, and required by `findClient`.
   */
  hasConfirmedPhone?: boolean;
  /** The joining statement, by the identifier of its file. */
  statement?: { id: string; content: string };
  /**
   * Set once the signing code has matched, and required before the client is added to the books.
   */
  isSigned?: boolean;
}

/** By the phone number, and by the secret that the biometric system hands over. */
const applicants = () => new Map<string, Applicant>();

const ADDRESS = '125047, г Москва, ул Лесная, д 9, кв 41';

/** Whoever the biometric system is asked about, it knows one person. */
const person = (phone: string): Client => ({
  login: `b${phone}`,
  alias: `b${phone}`,
  password: '',
  customerId: String(3_300_000 + Number(phone.slice(-5))),
  surname: 'Орлова',
  name: 'Вера',
  patronymic: 'Николаевна',
  latinName: 'VERA ORLOVA',
  sex: 'F',
  birthday: '1988-09-05',
  phone,
  email: 'vera.orlova@example.com',
  emailConfirmed: false,
  passport: '4511 772930',
  inn: personInn('7710264819'),
  address: ADDRESS,
  codeOnNewDevice: true,
  advertising: false,
});

/**
 * A failure here is an ordinary reply with a nonzero ERRORCODE, not a thrown refusal.
 */
const no = (ERRORMESSAGE: string): Reply => plainResponse({ ERRORCODE: -20910, ERRORMESSAGE });
const yes = (fields: object = {}): Reply => plainResponse({ ERRORCODE: 0, ...fields });

function sendCode(bank: Bank, applicant: Applicant, purpose: string): void {
  // The number runs from 0 to 9999 and is padded to four digits, so 42 becomes "0042". It stays a
  // string because it is compared with the text the client types.
  applicant.code = String(randomInt(10_000)).padStart(4, '0');
  bank.sms(applicant.client, `Код ${applicant.code} ${purpose}. Никому его не сообщайте`);
}

/** Answers for the person whom the secret names, and refuses everybody else. */
const identified =
  (answer: (call: Call, applicant: Applicant) => Reply | Promise<Reply>) => (call: Call) => {
    void call.session;
    // The lookup is done once here, so the wrapped handlers can count on an applicant being there.
    const applicant = call.bank.state(applicants).get(call.text('res_secret'));
    return applicant ? answer(call, applicant) : no('Пройдите идентификацию заново');
  };

/** A person becomes a client without a visit to the bank. */
export const biometricRegistration: Area = {
  openActions: {
    'models/lyvUbsService server/sendDynamicCode': (call) => {
      // The first character is dropped, so 79161234567 is kept as 9161234567; `findClient` cuts
      // its number the same way before comparing.
      const phone = call.text('Clientphone').slice(1);
      const applicant: Applicant = { client: person(phone), code: '' };
      // A repeated request replaces the session's applicant, so an earlier confirmation is lost
      // and the new code has to be typed.
      call.bank.state(applicants).set(call.session.id, applicant);
      sendCode(call.bank, applicant, 'для регистрации');
      return json({ code: '1' });
    },

    /** `code` "1" means that the client has typed the right one. */
    'models/lyvUbsService server/checkDynamicCode': (call) => {
      const applicant = call.bank.state(applicants).get(call.session.id);
      // No applicant, no code sent and a wrong code all give "0". The test for an empty code comes
      // first so that empty input cannot match it.
      if (!applicant?.code || applicant.code !== call.text('Code')) return json({ code: '0' });
      applicant.hasConfirmedPhone = true;
      return json({ code: '1' });
    },

    'models/lyvUbsService server/findClient': (call) => {
      const applicant = call.bank.state(applicants).get(call.session.id);
      const phone = call.text('Clientphone').slice(1);
      // The number must be the one that was confirmed. If it was changed in between, the reply is
      // Code 500, as it is without a confirmation.
      if (!applicant?.hasConfirmedPhone || applicant.client.phone !== phone) {
        return plainResponse({ Result: 1, Code: 500 });
      }
      // Code 100 tells that a client with this phone is already in the books; no secret is issued
      // then.
      if (call.bank.books.clients.some((one) => one.phone === phone)) {
        return plainResponse({ Result: 1, Code: 100 });
      }
      const secret = randomUUID();
      // The same applicant gets a second key, and the link below carries it to the steps that
      // expect `res_secret`.
      call.bank.state(applicants).set(secret, applicant);
      return plainResponse({ Result: 1, Code: 0, Link: `https://esia.example/ubs?id=${secret}` });
    },

    'models/lyvUbsService server/getQuestionnaire': identified((_, { client }) =>
      yes({
        idClient: Number(client.customerId),
        lastName: client.surname,
        firstName: client.name,
        secondName: client.patronymic,
        birthDate: '05.09.1988',
        birthPlace: 'г. Москва',
        document: {
          no: client.passport,
          docDate: '21.09.2008',
          givenPlace: 'ОВД района Тверской г. Москвы',
          dept: '772-001',
        },
        addrList: [{ type: 1, address: client.address, regionCode: 'RU-MOW' }],
        inn: client.inn,
        snils: '142-608-317 55',
        phone: client.phone,
        email: client.email,
      }),
    ),

    'models/lyvUbsService server/checkCodeWord': (call) => {
      void call.session;
      // Requires eight letters or digits in a row, in any alphabet, not merely eight characters:
      // "мама1234" passes, "мама 1234" does not, as the space splits it into two runs of four.
      const isLong = /[\p{L}\d]{8}/u.test(call.text('code_word'));
      return isLong ? yes() : no('Кодовое слово слишком короткое');
    },

    'models/lyvUbsService server/createDKBO': identified(async (call, applicant) => {
      const { client } = applicant;
      const [email, phone, codeWord] = ['email', 'phone', 'code_word'].map((name) =>
        call.text(name),
      );
      const addresses = (call.fields['addr'] ?? []) as { type: string; address?: string }[];
      // The address of type "1" becomes the client's; if there is none, the one already on record
      // stays. The statement still lists every address sent.
      const residence = addresses.find(({ type }) => type === '1')?.address ?? client.address;
      // Changes the applicant's own client record, the one `completeClient` later puts into the
      // books.
      Object.assign(client, { email, phone, codeWord, address: residence });
      const name = `${client.surname} ${client.name} ${client.patronymic}`;
      const { BASE64: content } = await bankFile('DKBO', 'Заявление о присоединении к ДКБО', [
        'Прошу заключить со мной договор комплексного банковского обслуживания физических лиц.',
        {
          facts: [
            ['Клиент', name],
            ['Паспорт', client.passport],
            ['Телефон', `+7${phone}`],
            ['Электронная почта', email],
            ...addresses.map(({ address = '' }) => ['Адрес', address] as const),
          ],
        },
      ]);
      // A new statement replaces the old one, so only the latest identifier opens a file.
      applicant.statement = { id: randomUUID(), content };
      return yes({ UUID_DKBO: applicant.statement.id });
    }),

    'models/lyvUbsService server/getFile': identified((call, { statement }) =>
      statement?.id === call.text('fileUUID')
        ? yes({ CONTENT: statement.content })
        : no('Файл не найден'),
    ),

    /** Sends the signing code, or takes it. */
    'models/lyvUbsService server/signatureDKBO': identified((call, applicant) => {
      // The action "CODE" sends a fresh code, which overwrites the one used for the phone; any
      // other action is taken as an attempt to sign.
      if (!applicant.statement) return no('Заявление не составлено');
      if (call.text('action') === 'CODE') {
        sendCode(call.bank, applicant, 'для подписания заявления');
        return json({ code: '1' });
      }
      if (applicant.code !== call.text('code')) return no('Неверный код');
      applicant.isSigned = true;
      // Unlike in `checkDynamicCode`, "0" comes with success here, while "1" above only means that
      // a code was sent.
      return yes({ code: '0' });
    }),

    /** The client gets a temporary password, and signs in by phone number. */
    'models/lyvUbsService server/completeClient': identified(({ bank }, { client, isSigned }) => {
      if (!isSigned) return no('Заявление не подписано');
      // The comparison is by object, so a repeated call succeeds without adding the client twice
      // or changing the password already sent.
      if (bank.books.clients.includes(client)) return yes();
      // The password is set before the message is composed, since the message quotes it. The reply
      // itself does not carry it.
      Object.assign(client, { password: `Lyv-${randomUUID()}`, isPasswordTemporary: true });
      bank.books.clients.push(client);
      bank.sms(
        client,
        `Вы клиент банка. Войдите по номеру телефона. Временный пароль: ${client.password}`,
      );
      return yes();
    }),
  },
};
