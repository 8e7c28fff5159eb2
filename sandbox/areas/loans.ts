/*
 * Answers the calls about a client's running loans: lists, details, schedules and past operations.
 * Each lookup starts from `ownLoans`, so a contract of another client is refused just like one
 * that does not exist. `contract` builds the part common to lists and details from the debt at the
 * present moment, and `detailed` adds the papers and then either early repayment or grace periods.
 * The books count in kopecks, and `money` puts the amounts into the form of replies.
 */
import type { CreditOperationRow } from '@bank/loans/model/credit-operation-models';
import type { CreditDetailRecord } from '@bank/loans/model/credit-records';
import type { CreditScheduleRecord } from '@bank/loans/model/credit-schedule-models';
import { daysBetween, dayText } from '../books/dates.ts';
import { debtOf, gracePeriods } from '../books/debts.ts';
import type { Loan } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { money } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { cardRow } from './cards.ts';
import { loanDocuments } from './loan-papers.ts';

/** What an early repayment must name as `CREDITTYPE`. */
export const EARLY_PAY_TYPE = 'ANNUITY';

/**
 * A loan keeps only its direction, so its programme is taken to be the first one there: direction
 * 14 gives `1401`.
 */
const programOf = ({ direction }: Loan) => `${direction}01`;

const descriptions: Record<Loan['direction'], string> = {
  '11': 'Кредит на любые цели без залога и поручителей. Платежи равные, списываются со счёта в дату платежа. Погасить досрочно можно в любой день без комиссии.',
  '12': 'Кредит на покупку автомобиля под его залог.',
  '13': 'Покупки каждого месяца образуют свой льготный период. Внесите их сумму до его окончания, и проценты не начислятся.',
  '14': 'Кредит на покупку квартиры под её залог. Ставка не меняется весь срок, пока действует страховка жилья. Погасить досрочно можно в любой день без комиссии.',
};

/**
 * The only place where loans are tied to the client. A new lookup should go through it too, or it
 * would reach loans of others.
 */
const ownLoans = ({ bank, client }: Call) =>
  bank.books.loans.filter((loan) => loan.client === client.login);

/**
 * Turns a failed search into a refusal, so `loanById` and `loanByNumber` return a loan or throw.
 */
function known(loan: Loan | undefined): Loan {
  if (!loan) throw new Refusal(-20610, 'Кредитный договор не найден');
  return loan;
}

/** By its `ID`, which comes in letters of either case. */
export const loanById = (call: Call, wanted: string): Loan =>
  known(ownLoans(call).find(({ id }) => id.toLowerCase() === wanted.toLowerCase()));

/** By the number of its contract, its `NO`. */
export const loanByNumber = (call: Call, number: string): Loan =>
  known(ownLoans(call).find(({ no }) => no === number));

/** Refuses a `CREDITPROGRAM` under which the client has no loan. */
export function ownProgram(call: Call): void {
  if (!ownLoans(call).some((loan) => programOf(loan) === call.text('CREDITPROGRAM'))) {
    throw new Refusal(-20611, 'Кредитная программа не найдена');
  }
}

/** What the list and the details of a contract have in common. */
function contract(loan: Loan, call: Call): CreditDetailRecord {
  const { bank } = call;
  // Worked out anew for each reply, as debt and interest depend on the bank's present time.
  const debt = debtOf(bank.books, loan, bank.now());
  const isCard = loan.kind === 'card';
  // Closed cards are left out both of `CARDS` and of the linked cards below.
  const cards = bank.books.cards.filter((card) => card.loan === loan.id && !card.closed);
  const account = bank.books.account(loan.account);
  // A credit counts as closed once no principal is left, but a card stays open at zero, since its
  // limit can be used again. The next payment appears only if there is one. `AvailableBalance` is
  // the exception to `money`: it is a plain text in roubles, so 1,234,500 kopecks become `12345`.
  return {
    ID: loan.id,
    NO: loan.no,
    TYPE: loan.kind,
    PROGRAMTITLE: loan.title,
    DIRECTIONID: loan.direction,
    STATUS: debt.principal === 0 && !isCard ? 'close' : 'open',
    ACCOUNTNO: loan.account,
    CUSTACCOUNT: loan.repaidFrom,
    CREATEDATE: dayText(loan.opened),
    CLOSEDATE: dayText(loan.closes),
    TERMDAY: daysBetween(loan.opened, loan.closes),
    RATE: loan.rate,
    RATECHANGE: 0,
    SUMMARY: money(debt.total),
    CURDEBT: money(debt.principal),
    CURPRC: money(debt.interest),
    DELAYEDDEBT: money(0),
    ...(debt.next && { PAYDATE: dayText(debt.next.date), PAYSUM: money(debt.next.sum) }),
    ...(isCard
      ? { CREDITLIMIT: money(loan.sum), NOTUSECREDITLINE: money(debt.unused) }
      : { TOTALSUM: money(loan.sum) }),
    CARDS: account ? cards.map((card) => cardRow(card, account, call)) : [],
    __HostData__: {
      Properties: {
        AvailableBalance: String(debt.unused / 100),
        LinkedCards: cards.map(({ hash }) => ({ Pid: { PAN: hash } })),
      },
    },
  };
}

/** A contract with everything that the bank knows of it. */
function detailed(loan: Loan, call: Call): CreditDetailRecord {
  const { bank } = call;
  // `loanDocuments` registers files as it goes, so building the details also writes to the bank's
  // files.
  const details = {
    ...contract(loan, call),
    // The statement of a credit card's account is asked for by this value.
    ACCOUNTSHORT: loan.kind === 'card' ? loan.account : `*${loan.repaidFrom.slice(-4)}`,
    PAYMENTTYPE: 'Аннуитетный',
    CREDITPROGRAM: programOf(loan),
    DESCR: descriptions[loan.direction],
    DELAYEDPRC: money(0),
    PENALTYDELDEBT: money(0),
    DOCUMENTS: loanDocuments(loan, call),
  };
  // Ordinary credits end here; what follows is about grace periods and concerns cards.
  if (loan.kind === 'credit') return { ...details, EARLYPAY: { TYPE: EARLY_PAY_TYPE } };
  const { principal } = debtOf(bank.books, loan, bank.now());
  const operations = bank.books.operations(loan.account);
  // Each period becomes a flat set of fields numbered from one, such as `GP1STARTDATE` and
  // `GP2STARTDATE`.
  const periods = gracePeriods(operations, principal, bank.now()).map((period, index) => {
    const name = `GP${index + 1}`;
    return {
      [`${name}STARTDATE`]: dayText(period.start),
      [`${name}FIXDATE`]: dayText(period.fixed),
      [`${name}ENDDATE`]: dayText(period.end),
      [`${name}AMOUNT`]: money(period.owed),
    };
  });
  // The sets are merged into one object, and only their numbers keep a later period from
  // overwriting an earlier one.
  return Object.assign(details, { GRACEPERIOD: 120 }, ...periods);
}

export const loans: Area = {
  services: {
    // The light form of the list: it leaves out descriptions, papers and grace periods, and
    // registers no files.
    CB_GETCREDITINFO_BASE: (call) => ({
      CONTRACTS: ownLoans(call).map((loan) => contract(loan, call)),
    }),

    CB_GETCREDITINFO: (call) => ({
      CONTRACTS: ownLoans(call).map((loan) => detailed(loan, call)),
    }),

    // This call goes by the loan's `ID`, whereas the schedule and the history go by the number of
    // the contract.
    CB_GETDETAILEDCREDITINFO: (call) => detailed(loanById(call, call.text('CONTRACTID')), call),

    CB_GETCREDITSCHEDULE: (call) => ({
      SCHEDULE: loanByNumber(call, call.text('CONTRACTNO')).schedule.map((row) => ({
        DATE: dayText(row.date),
        DEBTSUM: money(row.left),
        DECRSUM: money(row.principal),
        PRCSUM: money(row.interest),
      })) satisfies CreditScheduleRecord[],
    }),

    /** Principal is below zero where the loan was paid out. */
    CB_GETCREDITOPERATIONHIST: (call) => {
      const loan = loanByNumber(call, call.text('CONTRACTNO'));
      // Both days are included. They are compared as text, which works because the year comes
      // first, then the month and the day.
      const [from, to] = [call.text('BEGINDATE'), call.text('ENDDATE')];
      // Starts from nothing owed and runs through the operations from the oldest. A payout of
      // −30,000,000 kopecks brings it to 30,000,000, and a repayment of 1,000,000 then to
      // 29,000,000.
      let left = 0;
      const rows = call.bank.books.operations(loan.account).map(({ at, amount, interest }) => {
        const day = dayText(at);
        left -= amount;
        return {
          OPDATE: day,
          LOANPAY: money(amount),
          LOANREMAIN: money(left),
          PRCPAY: money(interest ?? 0),
        } satisfies CreditOperationRow;
      });
      // The period is cut out only after the whole history has been counted, or the remainders
      // would miss earlier operations. The newest row comes first in the reply.
      return { OPERATION: rows.filter(({ OPDATE }) => OPDATE >= from && OPDATE <= to).reverse() };
    },
  },
};
