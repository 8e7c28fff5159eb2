/*
 * Takes a loan application from an empty form to a case under examination. The client first gets
 * an identifier, held as a draft under the login; a code is then sent and accepted for that
 * identifier; creation checks the form, spends the signature, drops the draft and puts the case at
 * the head of the list shared with `cases.ts`. `read` and `groupsOf` serve both the checks and the
 * printed form, so what is demanded and what is printed come from one description.
 */
import { randomInt } from 'node:crypto';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';
import { type Block, pdf } from '../../web/pdf.ts';
import { dayDots, keepPaper } from '../loan-papers.ts';
import { passportOf } from '../passports.ts';
import { cases } from './cases.ts';
import { type DescribedField, description } from './descriptions.ts';
import { type Program, programs } from './programs.ts';
import { checkWish, paymentOf, rateOf, wishOf } from './terms.ts';

type Fields = Record<string, unknown>;

/** An application that is being filled in: its identifier is given before it exists. */
interface Draft {
  /**
   * Becomes the identifier of the case itself once the application is made.
   */
  id: string;
  addresses?: unknown;
}

const FORM = 'CREDITCASE_ANKETA';
/**
 * By login, so a client fills in one application at a time.
 */
const drafts = () => new Map<string, Draft>();

/**
 * Refuses an identifier that is not the client's current draft, which includes one whose
 * application has been made already.
 */
function draftOf(call: Call): Draft {
  const draft = call.bank.state(drafts).get(call.client.login);
  if (!draft || draft.id !== call.text('CASEID')) {
    throw new Refusal(-20623, 'Заявка не найдена. Начните оформление заново');
  }
  return draft;
}

/**
 * What a code signs. Sending, accepting and spending must all name the same subject, and a draft
 * has to exist for each of them.
 */
const signed = (call: Call) => ({ type: 'CREDITCASE', subject: draftOf(call).id });

/** The groups of a form that the client sees, with their headings. */
function groupsOf(call: Call, program: Program): [string, DescribedField[]][] {
  // Personal data is asked for, and printed, when the passport held by the bank has expired.
  const form = description(program);
  return [
    ['Условия кредита', form.CREDITPROGRAM],
    ...(passportOf(call.bank, call.client.login).isExpired
      ? ([['Персональные данные', form.PERSONALDATA]] as [string, DescribedField[]][])
      : []),
    ['Адрес', form.ADDRESSES],
    ['О себе', form.ADDINFO],
  ];
}

/** A value as the form words it. */
function worded({ PID, PROPERTIES }: DescribedField, fields: Fields): string {
  const value = fields[PID.NAME];
  // `false` and 0 are answers and go on to be worded.
  if (value === undefined || value === null || value === '') return '';
  const { VALUELIST = {}, TYPE } = PROPERTIES as { VALUELIST?: object; TYPE: string };
  // The list runs from wording to code, so it is searched by value. The match is strict: a code
  // '3' is not found by the number 3.
  const name = Object.entries(VALUELIST).find(([, code]) => code === value)?.[0];
  if (name) return name;
  if (typeof value === 'boolean') return value ? 'Да' : 'Нет';
  // The midnight of the phone, which may lie up to half a day to either side of the bank's.
  if (TYPE === 'Date') return dayDots(new Date(new Date(String(value)).getTime() + 432e5));
  return typeof value === 'number' ? value.toLocaleString('ru-RU') : String(value);
}

/**
 * The part of the reading that every use of the form needs: a known program and terms that it
 * allows. Missing answers are left to `check`.
 */
function read(call: Call) {
  const fields = (call.fields['USERDATA'] ?? {}) as Fields;
  const program = programs.find(({ id }) => id === String(fields['CREDITPROGRAM']));
  if (!program) throw new Refusal(-20611, 'Кредитная программа не найдена');
  const wish = wishOf(program, fields);
  checkWish(program, wish);
  return { fields, program, wish };
}

/** Refuses a form that lacks an answer, a consent or a scan that its fields call for. */
function check(call: Call, { fields, program }: ReturnType<typeof read>): void {
  for (const [, group] of groupsOf(call, program)) {
    for (const { PID, PROPERTIES } of group) {
      const { TITLE, TYPE, MANDATORY } = PROPERTIES as Record<string, unknown>;
      // The spouse's job is required of those who have stated that they are married, with `true`
      // and nothing else.
      const isSpouse = PID.NAME === 'SPOUSEJOB' && fields['FAMILYSTATUS'] !== true;
      const value = fields[PID.NAME];
      // A consent counts when it is the text '1'; for other fields `false` is an answer, so
      // LAWYER: false is no gap.
      const isMissing = TYPE === 'Checkbox' ? value !== '1' : value === undefined || value === '';
      if (MANDATORY && isMissing && !isSpouse) {
        throw new Refusal(-20624, `Не заполнено поле «${String(TITLE)}»`);
      }
    }
  }
  // Goes by the names sent and not by the form's description, so an extra field ending in _UUID
  // must also point to a file of this client.
  for (const [name, id] of Object.entries(fields)) {
    if (name.endsWith('_UUID') && !call.bank.books.files.get(call.client.login, String(id))) {
      throw new Refusal(-20625, 'Приложенный документ не найден');
    }
  }
}

function formBlocks(call: Call, { fields, program, wish }: ReturnType<typeof read>): Block[] {
  const { surname, name, patronymic } = call.client;
  const rate = rateOf(program, wish.options);
  return [
    `Прошу банк рассмотреть заявку на кредит «${program.title}» и заключить со мной договор.`,
    {
      facts: [
        ['Заёмщик', String(fields['FIO'] ?? `${surname} ${name} ${patronymic}`)],
        ['Сумма кредита', `${wish.sum.toLocaleString('ru-RU')} ₽`],
        ['Срок', `${wish.months} мес.`],
        ['Ставка', `${rate.toLocaleString('ru-RU')}% годовых`],
        ...(program.direction === '13'
          ? []
          : ([
              ['Ежемесячный платёж', `${paymentOf(wish, rate).toLocaleString('ru-RU')} ₽`],
            ] as const)),
      ],
    },
    ...groupsOf(call, program).flatMap(([heading, group]): Block[] => {
      // Fields of order 100 and above stay off the paper unless they are consents, and so do those
      // left empty.
      const facts = group
        .filter(({ PROPERTIES }) => PROPERTIES.ORDER < 100 || PROPERTIES.TYPE === 'Checkbox')
        .map((field) => [String(field.PROPERTIES.TITLE), worded(field, fields)] as const)
        .filter(([, value]) => value);
      return [{ heading }, { facts }];
    }),
  ];
}

/** From the filled form to the application. */
export const loanApplying: Area = {
  services: {
    /** Gives the same identifier until the application is made. */
    CB_CREDITCASECHECKAVAILABLESIGN: (call) => {
      const { client, bank } = call;
      // A form without the client's data names no phone: the code goes to the bank's own number.
      const phone = call.text('PHONE');
      // The last ten digits are compared, so 79135551234 and 89135551234 both match 9135551234.
      if (phone && phone.slice(-10) !== client.phone) {
        throw new Refusal(-20626, 'Подписать заявку можно только кодом на ваш номер телефона');
      }
      const all = bank.state(drafts);
      // ZK and seven digits. A draft that exists already keeps its identifier, and with it a
      // signature given for it.
      const draft = all.get(client.login) ?? { id: `ZK${randomInt(1_000_000, 9_999_999)}` };
      all.set(client.login, draft);
      return { CASEID: draft.id };
    },

    CB_CREDITCASEANKETAFILE: async (call) => {
      // Prints the form without `check`, so the client can look at it before all the answers are
      // in, and without needing a draft.
      const content = await pdf('Заявление на кредит', formBlocks(call, read(call)));
      return { BASE64: content.toString('base64'), FILENAME: 'Заявление на кредит.pdf' };
    },

    CB_CREDITCASESENDSMS: (call) => {
      const { bank, client } = call;
      const { ATTEMPTLEFT } = bank.signings.send(
        client,
        signed(call),
        'для подписания заявки на кредит',
      );
      return { ATTEMPTLEFT };
    },

    CB_CREDITCASECHECKSMSCODE: (call) => {
      // Accepting does not use the signature up; creation does, which leaves room to correct a
      // refused form without a new code.
      if (!call.bank.signings.accept(call.client, signed(call), call.text('CODE'))) {
        throw new Refusal(-20679, 'Неверный код подтверждения');
      }
      return { RESULT: '1' };
    },

    CB_GETDADATAADDRESS: (call) => {
      const { REGADDRESSDADATA: registration, LIVEADDRESSDADATA: living } = call.fields;
      // Kept on the draft, so they are gone once the application is made.
      draftOf(call).addresses = { registration, living };
      return { RESULT: '1' };
    },

    CB_CREDITCASECREATECASE: (call) => {
      const { bank, client } = call;
      // The order matters. Both checks come before `spend`, so a faulty form does not cost the
      // signature; the draft is deleted after it, because `signed` looks the draft up.
      const application = read(call);
      check(call, application);
      const { id } = draftOf(call);
      bank.signings.spend(client, signed(call));
      bank.state(drafts).delete(client.login);
      // The stamp is added here and not in `formBlocks`, as the preview is not signed yet.
      const blocks = [...formBlocks(call, application), { stamp: 'Подписано кодом из СМС' }];
      const form = keepPaper(call, { type: FORM, title: 'Заявление на кредит' }, () => blocks);
      const { program, wish } = application;
      const created = bank.now();
      // The case keeps the names of the scans, not their identifiers; `check` has made sure that
      // the files exist.
      const scans = Object.entries(application.fields)
        .filter(([name]) => name.endsWith('_UUID'))
        .flatMap(([, uuid]) => bank.books.files.get(client.login, String(uuid))?.name ?? []);
      // Put in front, so the newest application comes first.
      bank.state(cases).unshift({
        id,
        client: client.login,
        program,
        wish,
        created,
        status: 'НА ПРОВЕРКЕ',
        form,
        scans,
      });
      return { CREDITCASE: { CASEID: id, DOCUMENTS: [form] } };
    },
  },
};
