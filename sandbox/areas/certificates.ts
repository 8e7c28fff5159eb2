/*
 * Draws up certificates about a client's loans, income, mortgage interest and account
 * restrictions, and lists loan contracts. The certificates table picks a builder by statement
 * type; each one gathers its figures from the books, checks its own fields and hands a title and
 * blocks to bankFile. The income and mortgage papers read their dates through dayOf and total the
 * operations themselves. The contract list and the loan certificate share loansOf and isRepaid, so
 * they agree on which loans are closed.
 */
import type { StatmentContractRecord } from '@bank/other/model/statment-contract-model';
import { debtOf } from '../books/debts.ts';
import { bank } from '../books/numbers.ts';
import type { Loan } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Refusal } from '../refusals.ts';
import { bankFile, type Block } from '../web/pdf.ts';
import { sumText } from './history/statement-row.ts';
import { dayDots } from './loan-papers.ts';
import { loanByNumber } from './loans.ts';

/**
 * One refusal for dates that can't be read and for reporting dates that don't fit the year.
 */
const WRONG_PERIOD = new Refusal(-20402, 'Период указан неверно');

const holderOf = ({ client }: Call) => `${client.surname} ${client.name} ${client.patronymic}`;
const stamp = (call: Call): Block => ({
  stamp: `Документ сформирован ${dayDots(call.bank.now())}`,
});
const loansOf = ({ bank, client }: Call) =>
  bank.books.loans.filter((loan) => loan.client === client.login);
/**
 * A credit card never counts as repaid, even with no debt, since it can be drawn on again. Other
 * loans do once no principal is left.
 */
const isRepaid = ({ bank }: Call, loan: Loan) =>
  loan.kind !== 'card' && debtOf(bank.books, loan, bank.now()).principal === 0;

/** A day by its parts: "31.12.2025", or "2025.12.31" with the year first. */
function dayOf(call: Call, field: string): Date {
  const parts = call.text(field).split('.').map(Number);
  // A first part above 31 can't be a day, so it is taken for a year: "2025.12.31" gives 2025, 12,
  // 31 and is turned round to 31, 12, 2025.
  const [day, month, year] = parts[0] > 31 ? parts.reverse() : parts;
  const date = new Date(year, month - 1, day);
  // Parts that are missing or not numbers end up here as an invalid date.
  if (Number.isNaN(date.getTime())) throw WRONG_PERIOD;
  return date;
}

function repaidLoans(call: Call) {
  const loans = loansOf(call);
  // Every loan gets a row, the running ones too; the last column tells them apart.
  const rows = loans.map((loan) => [
    `№ ${loan.no} от ${dayDots(loan.opened)}`,
    loan.title,
    isRepaid(call, loan) ? 'Закрыт' : 'Действует',
  ]);
  return bankFile('Справка о закрытых кредитах', 'Справка о закрытых кредитах', [
    { facts: [['Клиент', holderOf(call)]] },
    `${bank.name} сообщает о кредитах клиента на ${dayDots(call.bank.now())}.`,
    loans.length
      ? { head: ['Договор', 'Программа', 'Состояние'], rows, wide: 1 }
      : 'Кредитов в банке клиент не имеет и не имел.',
    stamp(call),
  ]);
}

/** What a civil servant declares: balances and debts on the reporting date, interest received in the year. */
function income(call: Call) {
  const { books, now } = { books: call.bank.books, now: call.bank.now() };
  const date = dayOf(call, 'REPDATE');
  const year = Number(call.text('REPPER'));
  // The date can't lie in the future and must fall in the reported year or the next: for 2025,
  // both 31.12.2025 and 01.01.2026 will do. A year that isn't a number matches neither and is
  // refused.
  if (date > now || ![year, year + 1].includes(date.getFullYear())) throw WRONG_PERIOD;
  const rows = books.accounts
    .filter(
      ({ client, kind, opened }) =>
        client === call.client.login && kind !== 'loan' && opened < date,
    )
    .map((account) => {
      // The balance is the sum of all operations before the date, so it is right only if the books
      // hold the account's whole history. Operations on the date itself don't count, as it starts
      // at midnight.
      const lines = books.operations(account.number).filter(({ at }) => at < date);
      // Taken from the lines already cut at the date, so interest paid later in the same year is
      // left out.
      const interest = lines.filter(
        ({ kind, at }) => kind === 'interest' && at.getFullYear() === year,
      );
      const total = (list: typeof lines) => list.reduce((sum, { amount }) => sum + amount, 0);
      const sign = account.currency === '810' ? '₽' : '$';
      // Totals stay in the account's own currency, with the dollar sign for everything but "810".
      return [
        account.number,
        ...[total(lines), total(interest)].map((sum) => `${sumText(sum)} ${sign}`),
      ];
    });
  return bankFile(`Справка для госслужащих ${year}`, 'Справка для государственных служащих', [
    {
      facts: [
        ['Клиент', holderOf(call)],
        ['Отчётный год', String(year)],
        ['Отчётная дата', dayDots(date)],
      ],
    },
    rows.length
      ? { head: ['Счёт', 'Остаток', 'Проценты за год'], rows, sums: [1, 2] }
      : 'На отчётную дату у клиента не было счетов.',
    stamp(call),
  ]);
}

function mortgageInterest(call: Call) {
  const loan = loanByNumber(call, call.text('DOGNUM'));
  if (loan.direction !== '14') throw new Refusal(-20612, 'Договор не ипотечный');
  const [from, till] = [dayOf(call, 'BEGINDATE'), dayOf(call, 'ENDDATE')];
  // Midnight after the last day, so that operations made during that day are included. Day 32 of
  // December rolls over to 1 January.
  const end = new Date(till.getFullYear(), till.getMonth(), till.getDate() + 1);
  // Only the interest part of each operation is added; operations without one count as zero.
  const paid = call.bank.books
    .operations(loan.account)
    .filter(({ at }) => at >= from && at < end)
    .reduce((sum, { interest = 0 }) => sum + interest, 0);
  return bankFile(`Проценты по ипотеке ${from.getFullYear()}`, 'Справка об уплаченных процентах', [
    {
      facts: [
        ['Заёмщик', holderOf(call)],
        ['ИНН', call.client.inn],
        ['Договор', `№ ${loan.no} от ${dayDots(loan.opened)}`],
        ['Период', `${dayDots(from)} – ${dayDots(till)}`],
        ['Уплачено процентов', `${sumText(paid)} ₽`],
      ],
    },
    stamp(call),
  ]);
}

/**
 * The words end with a blank because they are set right before the next word. Status 2 adds none,
 * so its sentence speaks of restrictions in general.
 */
const restrictions: Record<string, string> = { 0: 'исполненных ', 1: 'действующих ', 2: '' };

function arrests(call: Call) {
  const kind = restrictions[call.text('RESTRICT')];
  // Compared with undefined because the empty text for status 2 is a valid value that a plain
  // truth test would refuse.
  if (kind === undefined) throw new Refusal(-20404, 'Статус документа указан неверно');
  return bankFile('Справка об арестах и взысканиях', 'Справка об арестах и взысканиях', [
    { facts: [['Клиент', holderOf(call)]] },
    `На ${dayDots(call.bank.now())} ${kind}арестов и взысканий по счетам клиента нет.`,
    stamp(call),
  ]);
}

/** By `STATEMENTTYPE` of CB_GETPDFFILE. */
export const certificates: Record<string, (call: Call) => Promise<object>> = {
  credits_statement: repaidLoans,
  income_statement: income,
  to_tax_statement: mortgageInterest,
  restrict: arrests,
};

export const loanContracts: Area = {
  services: {
    CB_GETALLCREDITSLIST: (call) => {
      const directions = call.text('DIRECTIONID');
      // An empty field means all directions; otherwise it is a list such as "14,3", matched
      // exactly, so blanks after the commas would break a match.
      const loans = loansOf(call).filter(
        ({ direction }) => !directions || directions.split(',').includes(direction),
      );
      if (!loans.length) throw new Refusal(-20602, 'Кредитные договоры не найдены');
      // The closing date is given only for a repaid loan and is the one stored in the loan; a
      // running loan gets an empty text.
      return {
        CREDITS: loans.map((loan): StatmentContractRecord => ({
          NO: loan.no,
          CREATE_DATE: dayDots(loan.opened),
          CLOSE_DATE: isRepaid(call, loan) ? dayDots(loan.closes) : '',
          PROG_TITLE: loan.title,
        })),
      };
    },
  },
};
