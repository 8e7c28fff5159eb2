import type { CreditCaseRecord } from '@bank/loans/model/credit-case-dto';
import type { Bank } from '../../bank.ts';
import { addDays, addMonths, dayText } from '../../books/dates.ts';
import { loanSchedule } from '../../books/loan-schedule.ts';
import { accountNumber } from '../../books/numbers.ts';
import type { Account, Loan } from '../../books/records.ts';
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';
import type { Block } from '../../web/pdf.ts';
import { issueCard } from '../card-orders.ts';
import { dayDots, keepPaper, scheduleTable } from '../loan-papers.ts';
import { type Program, programRow, programs } from './programs.ts';
import { paymentOf, rateOf, type Wish } from './terms.ts';

/** The way of an application, in the bank's words. The last two end it. */
const statuses = [
  'НА ПРОВЕРКЕ',
  'ПРОВЕРЕН',
  /** A contract waits to be concluded. */
  'ГОТОВ ДЛЯ ОФОРМЛЕНИЯ',
  /** The notice of the debt load and the contract's documents wait to be signed. */
  'НА ОФОРМЛЕНИИ',
  /** The money has been paid out. */
  'ОФОРМЛЕН',
  'ПОЛУЧЕН ОТКАЗ',
] as const;
export type CaseStatus = (typeof statuses)[number];

type Document = ReturnType<typeof keepPaper>;

/** The kind of the notice of the debt load. */
export const NOTICE = 'UVED_O_PDN';

export interface CreditCase {
  /** In capitals. */
  id: string;
  client: string;
  program: Program;
  wish: Wish;
  created: Date;
  status: CaseStatus;
  /** The form as it was signed. */
  form: Document;
  /** The names of the scans that came with it. */
  scans: string[];
  contract?: {
    no: string;
    date: Date;
    /** The last day of the bank's offer. */
    expires: Date;
    isSigned: boolean;
    /** The client lets the bank pass its claims on. */
    mayBeAssigned?: boolean;
    documents: Document[];
  };
}

/** The newest first. */
export const cases = (): CreditCase[] => [];

const ownCases = ({ bank, client }: Call) =>
  bank.state(cases).filter((one) => one.client === client.login);

export function ownCase(call: Call, id: string): CreditCase {
  const found = ownCases(call).find((one) => one.id === id);
  if (!found) throw new Refusal(-20685, 'Кредитная заявка не найдена');
  return found;
}

export function ownContract(call: Call, no: string): CreditCase {
  const found = ownCases(call).find(({ contract }) => contract?.no === no);
  if (!found) throw new Refusal(-20686, 'Кредитный договор не найден');
  return found;
}

const rateOfCase = ({ program, wish }: CreditCase) => rateOf(program, wish.options);
const rub = (VALUE: number) => ({ VALUE, CURRENCY: 810 });

/** What becomes of a case in its new status. */
const arrivals: Partial<Record<CaseStatus, (bank: Bank, one: CreditCase) => void>> = {
  'ГОТОВ ДЛЯ ОФОРМЛЕНИЯ': (bank, one) => drawUpContract(bank, one),
  'НА ОФОРМЛЕНИИ': (bank, one) => {
    drawUpContract(bank, one).documents.unshift(noticeOf(bank, one));
  },
  ОФОРМЛЕН: (bank, one) => {
    (one.contract ?? drawUpContract(bank, one)).isSigned = true;
    payOut(bank, one);
  },
};

export function moveCase(bank: Bank, one: CreditCase, status: CaseStatus): void {
  if (one.status === status) return;
  arrivals[status]?.(bank, one);
  one.status = status;
}

function paper(
  bank: Bank,
  { id, client }: Pick<CreditCase, 'id' | 'client'>,
  type: string,
  title: string,
  blocks: Block[],
) {
  return keepPaper(
    { bank, client: { login: client } },
    { id: `${id}-${type}`, type, title },
    () => blocks,
  );
}

/** Of the income that payments take, as the law has the bank tell before it lends. */
function noticeOf(bank: Bank, one: CreditCase): Document {
  const payment = paymentOf(one.wish, rateOfCase(one));
  return paper(bank, one, NOTICE, 'Уведомление о показателе долговой нагрузки', [
    `По заявке № ${one.id} банк рассчитал показатель долговой нагрузки: отношение платежей по всем кредитам к среднему доходу за месяц.`,
    {
      facts: [
        ['Платёж по новому кредиту', `${payment.toLocaleString('ru-RU')} ₽`],
        ['Показатель долговой нагрузки', 'Не более 50\u00a0%'],
      ],
    },
    'Если показатель превысит 50\u00a0%, повысится риск не вернуть кредит вовремя и заплатить неустойку.',
  ]);
}

function drawUpContract(bank: Bank, one: CreditCase) {
  const { program, wish } = one;
  const date = bank.now();
  const no = String(1_770_000 + bank.books.loans.length);
  const schedule = scheduleOf(one, date);
  const documents = [
    paper(bank, one, 'CREDIT_CONTRACT', 'Индивидуальные условия договора', [
      {
        facts: [
          ['Договор', `№ ${no} от ${dayDots(date)}`],
          ['Программа', program.title],
          ['Сумма кредита', `${wish.sum.toLocaleString('ru-RU')} ₽`],
          ['Срок', `${wish.months} мес.`],
          ['Ставка', `${rateOfCase(one).toLocaleString('ru-RU')}% годовых`],
        ],
      },
      'Заёмщик вправе вернуть кредит досрочно, полностью или частично, без комиссии.',
    ]),
    paper(bank, one, 'CREDIT_SCHEDULE', 'График платежей', [scheduleTable(schedule)]),
  ];
  return (one.contract = { no, date, expires: addDays(date, 7), isSigned: false, documents });
}

const scheduleOf = (one: CreditCase, opened: Date) =>
  loanSchedule({
    sum: one.wish.sum * 100,
    rate: rateOfCase(one),
    months: one.wish.months,
    opened,
    payDay: Math.min(28, opened.getDate()),
  });

const debtAccounts: Record<Loan['direction'], string> = {
  11: '45506',
  12: '45507',
  13: '40817',
  14: '45507',
};

/** What a signed contract brings: a debt, and its money on the client's account, or a credit card. */
function payOut(bank: Bank, one: CreditCase): void {
  const { program, wish, contract } = one;
  const { books } = bank;
  const client = books.clients.find(({ login }) => login === one.client);
  const to = books.accounts.find((account) => account.client === one.client && account.primary);
  if (!contract || !client || !to) throw new Refusal('Transfer.Account');
  const isCard = program.direction === '13';
  const opened = bank.now();
  const account: Account = {
    number: accountNumber(
      debtAccounts[program.direction],
      '810',
      `0017${String(70_000 + books.loans.length).padStart(7, '0')}`,
    ),
    client: client.login,
    kind: isCard ? 'credit-card' : 'loan',
    currency: '810',
    title: program.title,
    opened,
    ...(isCard && { limit: wish.sum * 100 }),
  };
  const loan: Loan = {
    id: contract.no,
    no: contract.no,
    client: client.login,
    kind: isCard ? 'card' : 'credit',
    title: program.title,
    direction: program.direction,
    account: account.number,
    repaidFrom: to.number,
    sum: wish.sum * 100,
    rate: rateOfCase(one),
    opened,
    closes: addMonths(opened, wish.months),
    schedule: isCard ? [] : scheduleOf(one, opened),
  };
  books.accounts.push(account);
  books.loans.push(loan);
  if (!isCard) {
    books.lend({ loan, to, at: opened });
    return;
  }
  const card = { title: program.title, type: 'credit', form: 'plastic' } as const;
  issueCard({ bank, client }, account, { ...card, picture: 'mir-graphite', loan: loan.id });
}

/** A case as both lists show it. */
function caseRow(one: CreditCase, call: Call): CreditCaseRecord {
  const { id, program, wish, created, status, form, contract } = one;
  const isApproved = status !== 'НА ПРОВЕРКЕ' && status !== 'ПОЛУЧЕН ОТКАЗ';
  return {
    CASEID: id,
    STATUS: status,
    CREATEDATE: dayText(created),
    CREDITTYPE: programRow(program, call).DIRECTIONTITLE,
    CREDITPROGRAM: programRow(program, call),
    CREDITPROGRAMTITLE: program.title,
    CREDITSUMREQ: rub(wish.sum),
    CREDITDURATIONREQ: wish.months,
    PHONEMOBILE: `7${call.client.phone}`,
    ...(isApproved && {
      CREDITSUM: rub(wish.sum),
      CREDITDURATION: wish.months,
      RATE: rateOfCase(one),
    }),
    CONTRACTSIGNED: contract?.isSigned ? 1 : 0,
    ...(contract && {
      CONTRACTNO: contract.no,
      CONTRACTDATE: dayText(contract.date),
      EXPDATE: dayText(contract.expires),
      HINT: '<p>Прочитайте документы и подпишите их кодом из СМС. Деньги поступят на ваш счёт.</p>',
      HINT_PDN:
        '<p>Прочитайте уведомление: оно показывает, какую часть дохода займут платежи по кредитам.</p>',
    }),
    DOCUMENTS: [...(contract?.documents ?? []), form],
  };
}

/** Its contract is to be concluded, or signed and not yet paid out: it stands in the second list instead. */
const isWaiting = ({ contract, status }: CreditCase) => !!contract && status !== 'ОФОРМЛЕН';

/** The client's applications, and the contracts that come of them. */
export const loanCases: Area = {
  services: {
    CB_GETCREDITCASELIST: (call) => {
      const own = ownCases(call).filter((one) => !isWaiting(one));
      if (!own.length) throw new Refusal(-20685, 'Ошибка. Кредитные заявки не найдены');
      return { CREDITCASELIST: own.map((one) => caseRow(one, call)) };
    },

    CB_GETCONCLUDECONTRACTLIST: (call) => {
      const waiting = ownCases(call).filter(isWaiting);
      if (!waiting.length) throw new Refusal(-20686, 'Ошибка. Кредитные договора не найдены');
      return { CONTRACTLIST: waiting.map((one) => caseRow(one, call)) };
    },
  },
  controls: {
    /** Puts an application in place that the client has signed earlier: `client`, `program`, `sum`, `months`. */
    'credit-application': (bank, { client, program: wanted, sum, months }) => {
      const program = programs.find(({ id }) => id === wanted);
      if (!program) throw new Refusal(-20611, 'Needs a programme');
      const one = {
        id: `ZK${4_810_000 + bank.state(cases).length}`,
        client: String(client),
        program,
        wish: { sum: Number(sum), months: Number(months), options: [] },
        created: addDays(bank.now(), -2),
        status: 'НА ПРОВЕРКЕ',
        scans: [],
      } satisfies Omit<CreditCase, 'form'>;
      const form = paper(bank, one, 'CREDITCASE_ANKETA', 'Заявление на кредит', [
        { facts: [['Программа', program.title]] },
        { stamp: 'Подписано кодом из СМС' },
      ]);
      bank.state(cases).unshift({ ...one, form });
      return { id: one.id };
    },
    /**
     * Moves a client's application, the newest unless `id` names one, to a `status`: of the client's
     * documents, "НА ОФОРМЛЕНИИ" waits for signatures, and "ОФОРМЛЕН" pays the loan out.
     */
    'credit-case': (bank, { client, id, status }) => {
      const own = bank.state(cases).filter((one) => one.client === client);
      const found = id ? own.find((one) => one.id === id) : own[0];
      const wanted = statuses.find((one) => one === status);
      if (!found || !wanted)
        throw new Refusal(
          -20685,
          `Needs a client with an application, and a status out of ${statuses.join(', ')}`,
        );
      moveCase(bank, found, wanted);
      return { id: found.id, status: found.status };
    },
    /** All applications, as the bank keeps them. */
    'credit-cases': (bank) =>
      bank.state(cases).map(({ program, ...one }) => ({ ...one, program: program.id })),
  },
};
