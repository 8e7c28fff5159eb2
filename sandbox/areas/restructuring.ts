/*
 * Takes a client's request for easier loan terms from form to application. The form is described
 * by `borrower` and `parameters`, and the same descriptions later check the answers and word them
 * for the statement. `CB_CREDITRESTRUCTING` makes the statement as a kept paper;
 * `CB_SENDMAILRESTRUCTDOCS` then accepts the files, provided the statement comes last. Accepted
 * applications gather in the bank's state, where the `restructurings` control reads them.
 */
import type { Area } from '../calls/area.ts';
import { Refusal } from '../refusals.ts';
import { describedFields, when } from './described-field.ts';
import { dayDots, keepPaper } from './loan-papers.ts';
import { loanById, loanByNumber, ownProgram } from './loans.ts';

const CAUSE = 'PROGRAMCAUSE';
/**
 * Marks the paper when it is made and recognises it when the files are sent, so both places have
 * to agree.
 */
const STATEMENT = 'RESTRUCTING_STATEMENT';

/** The key of the conditions begins with a Cyrillic letter. */
const ifCause = (cause: string, ...targets: string[]) => ({
  MANDATORY: 0,
  СONDITIONS: when(CAUSE, cause, ...targets),
});

/**
 * The patronymic is explicitly optional, so a client without one can still get a statement.
 */
const borrower = describedFields(
  ['SURNAME', 'String50', 'Фамилия', { EDIT: 0 }],
  ['NAME', 'String50', 'Имя', { EDIT: 0 }],
  ['MIDDLENAME', 'String50', 'Отчество', { EDIT: 0, MANDATORY: 0 }],
  ['PASSPORTNO', 'Integer', 'Серия и номер паспорта'],
  ['PASSPORTDEPARTMENT', 'Integer', 'Код подразделения'],
  ['LIVECITY', 'String50', 'Город проживания'],
  ['PHONEMOBILE', 'Phone', 'Мобильный телефон'],
);

/**
 * A `VALUELIST` leads from label to code, and `worded` searches it backwards. Fields with
 * `ifCause` are marked as not mandatory, so `CB_CREDITRESTRUCTING` doesn't insist on them,
 * whatever the cause.
 */
const parameters = describedFields(
  [
    CAUSE,
    'Select',
    'Причина обращения',
    {
      VALUELIST: {
        'Мобилизация или участие в СВО': '1',
        'Снижение дохода': '2',
        'Потеря работы': '3',
        'Временная нетрудоспособность': '4',
        'Иная причина': '5',
      },
    },
  ],
  ['PROGRAMCAUSEOTHER', 'String200', 'Опишите причину', ifCause('5', 'PREFILL', 'MANDATORY')],
  ['PROGRAMSALARY', 'Amount', 'Прежний доход в месяц', ifCause('2', 'PREFILL', 'MANDATORY')],
  ['PROGRAMCOMMONSALARY', 'Amount', 'Нынешний доход в месяц', ifCause('2', 'PREFILL', 'MANDATORY')],
  [
    'PROGRAMSALARYCHANGE',
    'String50',
    'Изменение дохода, %',
    { ...ifCause('2', 'PREFILL'), EDIT: 0 },
  ],
  [
    'PROGRAMTYPE',
    'Select',
    'Программа',
    {
      EDIT: 0,
      VALUELIST: { 'Программа банка': '1', 'Кредитные каникулы для мобилизованных': '2' },
    },
  ],
  [
    'PROGRAMPERIOD',
    'Select',
    'Льготный период',
    { VALUELIST: { '3 месяца': '3', '6 месяцев': '6', '12 месяцев': '12' } },
  ],
  ['PROGRAMDATE', 'Date', 'Начало льготного периода'],
  ['PROGRAMPAY', 'Amount', 'Посильный платеж в месяц'],
  ['AGREEMENT', 'Checkbox', 'Подтверждаю, что сведения верны'],
);

type Field = (typeof parameters)[number];

/** A value as the statement words it. */
function worded({ PID, PROPERTIES }: Field, fields: Record<string, unknown>): string {
  const value = fields[PID.NAME] ?? '';
  const { VALUELIST = {}, TYPE } = PROPERTIES as { VALUELIST?: object; TYPE: string };
  // An unticked box gives an empty text, which counts as missing if the field is mandatory.
  if (TYPE === 'Checkbox') return value === true ? 'Да' : '';
  // The added time makes it local midnight. A bare date would be read as UTC and could come out a
  // day early west of Greenwich.
  if (TYPE === 'Date' && value) return dayDots(new Date(`${String(value)}T00:00`));
  if (PID.NAME === 'PROGRAMSALARYCHANGE') return String(value).replace('.', ',');
  // The empty value is kept out because `Number('')` is 0 and would pass for an answer. A real 0
  // becomes `0 ₽` and counts as filled in.
  if (TYPE === 'Amount' && value !== '') return `${Number(value).toLocaleString('ru-RU')} ₽`;
  // Code `2` of the cause gives `Снижение дохода`; a value that isn't in a list stands as it is.
  return Object.entries(VALUELIST).find(([, code]) => code === value)?.[0] ?? String(value);
}

interface Application {
  contract: string;
  /** The names of the scans, then of the statement. */
  files: string[];
}

const applications = (): Application[] => [];

export const restructuring: Area = {
  services: {
    CB_GETRESTRUCTINGANKETA: (call) => {
      ownProgram(call);
      const CREDITPROGRAM = describedFields(['CONTRACTNO', 'String50', 'Договор']);
      return {
        CREDITANKETA: { CREDITPROGRAM, PERSONALDATA: borrower, RESTRUCTPARAMS: parameters },
      };
    },

    CB_RESTRUCTINGCLIENTINFO: (call) => {
      // The city is what follows `г. ` in the address, up to the next comma, or null if the
      // address has no such part.
      const { surname, name, patronymic, passport, address, phone } = call.client;
      return {
        CONTRACTNO: loanById(call, call.text('CREDITNO')).no,
        SURNAME: surname,
        NAME: name,
        MIDDLENAME: patronymic,
        PASSPORTNO: passport.replace(' ', ''),
        PASSPORTDEPARTMENT: '770094',
        LIVECITY: /г\. ([^,]+)/.exec(address)?.[1] ?? null,
        PHONEMOBILE: phone,
      };
    },

    CB_CREDITRESTRUCTING: (call) => {
      const loan = loanByNumber(call, call.text('CONTRACTNO'));
      // The order of the form is kept: it decides which missing field is named first and how the
      // facts are arranged in the statement.
      const answers = [...borrower, ...parameters].map((field) => ({
        ...field.PROPERTIES,
        answer: worded(field, call.fields),
      }));
      const missing = answers.find(({ MANDATORY, answer }) => MANDATORY && !answer);
      if (missing) throw new Refusal(-20760, `Не заполнено поле «${missing.TITLE}»`);
      const title = 'Заявление об изменении условий кредитного договора';
      // Unanswered optional fields are left out of the facts, so the statement shows no empty
      // rows.
      const statement = keepPaper(call, { type: STATEMENT, title }, () => [
        `Прошу изменить условия кредитного договора № ${loan.no} от ${dayDots(loan.opened)}.`,
        {
          facts: answers.filter(({ answer }) => answer).map(({ TITLE, answer }) => [TITLE, answer]),
        },
      ]);
      return { DOCUMENTS: [statement] };
    },

    CB_SENDMAILRESTRUCTDOCS: (call) => {
      const { bank, client, fields } = call;
      // Identifiers that the client's files don't contain are dropped silently. The order of the
      // rest matters for the check below.
      const files = Object.values(fields['FILEUUID'] ?? {}).flatMap(
        (id) => bank.books.files.get(client.login, String(id)) ?? [],
      );
      const { no: contract } = loanByNumber(call, call.text('CREDITNO'));
      // With no files at all `at(-1)` is undefined, so that is turned down here too. The answer is
      // an ordinary reply with `RESULT` 0, not a `Refusal`, and nothing is recorded.
      if (files.at(-1)?.type !== STATEMENT) {
        return { RESULT: 0, ERRORMESSAGE: 'К заявке не приложено заявление по этому договору' };
      }
      bank.state(applications).push({ contract, files: files.map(({ name }) => name) });
      return { RESULT: 1 };
    },
  },
  controls: { restructurings: (bank) => bank.state(applications) },
};
