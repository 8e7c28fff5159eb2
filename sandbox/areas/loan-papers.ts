/*
 * Builds the PDF papers of loans and registers them among the bank's files. `loanDocuments` picks
 * the papers that a loan has and hands each to `keepPaper`, which stores a function instead of
 * finished content and returns the reference that replies carry. The text is therefore composed
 * from the loan as it is at the time of fetching.
 */
import type { Bank } from '../bank.ts';
import type { Client, Instalment, Loan } from '../books/records.ts';
import type { Call } from '../calls/call.ts';
import { type Block, pdf } from '../web/pdf.ts';
import { sumText } from './history/statement-row.ts';

export const dayDots = (date: Date) => date.toLocaleDateString('ru-RU');

/** Keeps a PDF for the client, to be made when it is asked for, and describes it as replies do. */
export function keepPaper(
  { bank, client }: { bank: Bank; client: Pick<Client, 'login'> },
  { id, type, title }: { id?: string; type: string; title: string },
  blocks: () => Block[],
) {
  // `blocks` must stay inside this function: calling it at once would freeze the figures at the
  // time of the listing.
  const content = () => pdf(title, blocks());
  const file = { client: client.login, name: `${title}.pdf`, type, content };
  // `DOCEXTID` repeats the type, and code such as `isNotice` recognises a paper by it. The id is
  // undefined unless the caller gives one, as `loanDocuments` does with the loan's id and the
  // type.
  return { DESCR: title, DOCEXTID: type, FILEUUID: bank.books.files.put({ ...file, id }) };
}

/**
 * Cells follow the order of `head`. The payment is not stored but added up: 800,000 of principal
 * and 200,000 of interest give 1,000,000 kopecks. `sums` names the money columns by index, the
 * date being column 0.
 */
export const scheduleTable = (schedule: readonly Instalment[]): Block => ({
  head: ['Дата', 'Платёж, ₽', 'Основной долг, ₽', 'Проценты, ₽', 'Остаток, ₽'],
  rows: schedule.map(({ date, principal, interest, left }) => [
    dayDots(date),
    ...[principal + interest, principal, interest, left].map(sumText),
  ]),
  sums: [1, 2, 3, 4],
});

export const scheduleBlocks = (loan: Loan, schedule: readonly Instalment[]): Block[] => [
  `${loan.title}, договор № ${loan.no} от ${dayDots(loan.opened)}`,
  scheduleTable(schedule),
];

/** The documents of a contract, as they stand when one is fetched. */
export function loanDocuments(loan: Loan, call: Call) {
  const { surname, name, patronymic } = call.client;
  const paper = (type: string, title: string, blocks: () => Block[]) =>
    keepPaper(call, { id: `${loan.id}-${type}`, type, title }, blocks);
  const terms = paper('CONTRACT', 'Индивидуальные условия договора', () => [
    {
      facts: [
        ['Заёмщик', `${surname} ${name} ${patronymic}`],
        ['Договор', `№ ${loan.no} от ${dayDots(loan.opened)}`],
        ['Программа', loan.title],
        [loan.kind === 'card' ? 'Кредитный лимит' : 'Сумма кредита', `${sumText(loan.sum)} ₽`],
        ['Ставка', `${loan.rate.toLocaleString('ru-RU')}% годовых`],
        ['Срок возврата', dayDots(loan.closes)],
        ['Счёт для погашения', loan.repaidFrom],
      ],
    },
    'Заёмщик вправе вернуть кредит досрочно, полностью или частично, без комиссии.',
    { stamp: 'Договор заключён' },
  ]);
  // A card has a limit and no table of payments, so it gets the terms alone.
  if (loan.kind === 'card') return [terms];
  return [terms, paper('SCHEDULE', 'График платежей', () => scheduleBlocks(loan, loan.schedule))];
}
