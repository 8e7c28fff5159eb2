/*
 * Lets a client repay a loan ahead of its schedule: notices, a form with its sums, a preview of
 * the new schedule, a code by SMS and the payment itself. `planned` is the centre: the preview,
 * the check before signing and the payment all run it, so the same rules and arithmetic hold at
 * each step. The code is sent, accepted and spent for the subject that `signed` builds. Until the
 * payment, the loan and its schedule stay as they were.
 */
import { addMonths, daysBetween, startOfDay } from '../books/dates.ts';
import { debtOf } from '../books/debts.ts';
import { loanSchedule } from '../books/loan-schedule.ts';
import type { Instalment, Kopecks, Loan } from '../books/records.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { kopecksOf, money } from '../calls/wire.ts';
import { Refusal } from '../refusals.ts';
import { describedFields, when } from './described-field.ts';
import { sumText } from './history/statement-row.ts';
import { keepPaper, scheduleBlocks } from './loan-papers.ts';
import { EARLY_PAY_TYPE, loanById, ownProgram } from './loans.ts';

const KIND = 'ERALYPAYTYPE';
/**
 * The values of the form's kind field; `planned` refuses a PAYTYPE outside these three.
 */
const [LESS_PAYMENT, LESS_TERM, FULL] = ['1', '2', '3'];

/** The key of the conditions begins with a Cyrillic letter. */
const ifFull = { EDIT: 0, MANDATORY: 0, СONDITIONS: when(KIND, FULL, 'PREFILL') };
/**
 * The conditions of both partial kinds are joined into one flat list, so that either choice
 * applies to the sum.
 */
const ifPartial = {
  MANDATORY: 0,
  СONDITIONS: [LESS_PAYMENT, LESS_TERM].flatMap((kind) => when(KIND, kind, 'PREFILL', 'MANDATORY')),
};

const form = describedFields(
  ['ACCOUNT', 'SelectProduct', 'Счет списания'],
  [
    KIND,
    'Select',
    'Вид погашения',
    {
      VALUELIST: {
        'Частичное: уменьшить платеж': LESS_PAYMENT,
        'Частичное: сократить срок': LESS_TERM,
        'Полное погашение': FULL,
      },
    },
  ],
  ['SUM', 'Amount', 'Сумма погашения', ifPartial],
  ['SUMALL', 'Amount', 'Основной долг', ifFull],
  ['SUMPAY', 'Amount', 'К оплате с процентами', ifFull],
);

const loanOf = (call: Call) => loanById(call, call.text('CREDITNO'));
/**
 * Sending, accepting and spending a code must name the same subject, so all three build it here.
 */
const signed = (call: Call) => ({ type: 'EARLYPAY', subject: loanOf(call).id });

/**
 * Returns the reason instead of throwing, because the notices show it as text while `planned`
 * turns it into a refusal. A zero balance on the loan's account means that it is repaid.
 */
function obstacle(loan: Loan, { bank }: Call): string | undefined {
  if (loan.kind === 'card') return 'Долг по кредитной карте погашается её пополнением';
  return bank.books.balance(loan.account) ? undefined : 'Кредит уже погашен';
}

/** The repayment that a call describes, checked, with the schedule that it gives. Interest is paid first. */
function planned(call: Call) {
  const { bank, client } = call;
  const loan = loanOf(call);
  const reason = obstacle(loan, call);
  if (reason) throw new Refusal(-20700, reason);
  const kind = call.text('PAYTYPE');
  if (
    ![LESS_PAYMENT, LESS_TERM, FULL].includes(kind) ||
    call.text('CREDITTYPE') !== EARLY_PAY_TYPE
  ) {
    throw new Refusal(-20701, 'Не указан вид погашения');
  }
  const from = bank.books.account(call.text('PAYACCOUNTNO'));
  // The optional chain lets one test cover a missing account, another client's account and an
  // account that is not current.
  if (from?.client !== client.login || from.kind !== 'current')
    throw new Refusal(-20703, 'Счёт списания не найден');

  const sum = kopecksOf(call.fields['PAYSUM']);
  const { principal: owed, interest, total } = debtOf(bank.books, loan, bank.now());
  // Full repayment takes the exact total, interest included, as CB_EARLYPAYINFO gives it in
  // SUMPAY; a sum that has gone stale since then is refused.
  if (kind === FULL && sum !== total) {
    throw new Refusal(-20702, `Для полного погашения нужно внести ${sumText(total)} ₽`);
  }
  // A sum that only covers the interest would leave the principal as it is. The negated form
  // refuses NaN, too.
  if (!(sum > interest)) {
    throw new Refusal(
      -20702,
      `Сумма должна быть больше начисленных процентов: ${sumText(interest)} ₽`,
    );
  }
  if (kind !== FULL && sum >= total) {
    throw new Refusal(-20702, 'Сумма покрывает весь долг: выберите полное погашение');
  }
  if (sum > bank.books.available(from)) throw new Refusal(-20705, 'На счёте недостаточно средств');
  // With 50 000 roubles owed, 500 of interest and 10 500 paid, 10 000 goes to the principal and
  // `left` below becomes 40 000.
  const principal = sum - interest;
  const repayment = {
    loan,
    from,
    principal,
    interest,
    title: `Досрочное погашение: ${loan.title.toLowerCase()}`,
  };
  bank.books.checkRepayment(repayment);

  const early = { date: startOfDay(bank.now()), principal, interest, left: owed - principal };
  // Instalments that leave at least today's debt count as made. With 90, 80 and 70 left in the
  // schedule and 80 owed, the first two are kept and the third is still to come. The slice below
  // relies on `left` never rising along the schedule.
  const made = loan.schedule.filter(({ left }) => left >= owed);
  const coming = loan.schedule.slice(made.length);
  // When nothing is left, the early payment is the last row of the schedule.
  const rest = early.left ? rescheduled(loan, early, coming, kind === LESS_TERM) : [];
  return { repayment, schedule: [...made, early, ...rest] };
}

/** On the same days of the month. The first payment owes interest only from the early one on. */
function rescheduled({ rate }: Loan, early: Instalment, coming: Instalment[], shortens: boolean) {
  // Needs at least one coming payment, as taking the date from an empty list would throw.
  const [{ date }] = coming;
  // The first of the coming payments may itself be a short one.
  const usual = coming[1] ?? coming[0];
  // A shorter term keeps the usual payment and looks for the number of months; the cap keeps
  // rounding from making the term longer than it was. Otherwise the number of months stays and the
  // payment shrinks.
  const months = shortens
    ? Math.min(coming.length, monthsToRepay(early.left, rate, usual.principal + usual.interest))
    : coming.length;
  // The new schedule is opened a month before the first coming payment, not today, to keep the old
  // payment dates.
  const opened = addMonths(date, -1);
  const schedule = loanSchedule({ sum: early.left, rate, months, opened, payDay: date.getDate() });
  // Replaces the interest of the first payment by that for the actual days. The rate is in percent
  // a year of 365 days, hence 36 500: 4 000 000 kopecks at 12% for 10 days give 13 151 kopecks.
  schedule[0].interest = Math.round((early.left * rate * daysBetween(early.date, date)) / 36_500);
  return schedule;
}

/**
 * The annuity formula solved for the number of payments. A debt of 100 000 at 12% is 1% a month;
 * with payments of 10 000 it takes -ln(0.9) / ln(1.01) ≈ 10.6, so 11 months. The rate must be
 * above zero and the payment above a month's interest, or the logarithms give no usable number.
 */
function monthsToRepay(debt: Kopecks, rate: number, payment: Kopecks): number {
  const monthly = rate / 100 / 12;
  return Math.ceil(-Math.log(1 - (debt * monthly) / payment) / Math.log(1 + monthly));
}

export const earlyRepayment: Area = {
  services: {
    CB_EARLYPAYMESSAGE: (call) => {
      const loan = loanOf(call);
      const reason = obstacle(loan, call);
      const { interest } = debtOf(call.bank.books, loan, call.bank.now());
      const notices = [
        { NO: 1, TEXT: 'Деньги спишутся сегодня, без комиссии.' },
        {
          NO: 2,
          TEXT: `Сначала погашаются начисленные проценты — ${sumText(interest)}\u00a0₽, остальное идёт в основной долг.`,
        },
      ];
      // An obstacle replaces both notices.
      return { MESSAGES: reason ? [{ NO: 3, TEXT: reason }] : notices };
    },

    CB_GETEARLYPAYANKETA: (call) => {
      ownProgram(call);
      return { CREDITANKETA: { CREDITPROGRAM: form } };
    },

    CB_EARLYPAYINFO: (call) => {
      const { books } = call.bank;
      const loan = loanOf(call);
      const { principal, total } = debtOf(books, loan, call.bank.now());
      // Roubles only, and open current accounts of the loan's own client.
      const accounts = books.accounts.filter(
        ({ client, kind, currency, closed }) =>
          client === loan.client && kind === 'current' && currency === '810' && !closed,
      );
      return {
        ACCOUNT: accounts.map((account) => ({
          ACCOUNTNO: account.number,
          AMOUNT: money(books.available(account)),
          STATUS: account.primary ? 'OPEN:PRIMARY' : 'OPEN',
          TYPE: 'CHECKING',
        })),
        SUM: null,
        SUMALL: principal / 100,
        SUMPAY: total / 100,
      };
    },

    CB_EARLYPAYGRAPH: (call) => {
      // Only the paper shows this schedule; the loan keeps its old one.
      const { repayment, schedule } = planned(call);
      const paper = { type: 'EARLYPAY_SCHEDULE', title: 'График после досрочного погашения' };
      return keepPaper(call, paper, () => scheduleBlocks(repayment.loan, schedule));
    },

    CB_EARLYPAYCHECKAVAILABLESIGN: (call) => {
      // Run for its refusals alone, so that an impossible repayment stops before a code is asked
      // for.
      planned(call);
      return { PHONE: `7${call.client.phone}` };
    },

    CB_EARLYPAYSENDSMS: (call) => {
      const { bank, client } = call;
      const { ATTEMPTLEFT } = bank.signings.send(
        client,
        signed(call),
        'для досрочного погашения кредита',
      );
      return { ATTEMPTLEFT };
    },

    CB_EARLYPAYCHECKSMSCODE: (call) => {
      if (!call.bank.signings.accept(call.client, signed(call), call.text('CODE'))) {
        throw new Refusal(-20704, 'Неверный код');
      }
      return {};
    },

    CB_EARLYPAYMENT: (call) => {
      const { bank, client } = call;
      bank.signings.spend(client, signed(call));
      // Worked out anew from the call, not kept from the preview, so the debt, the interest and
      // the money available are those of this moment. It must run before `repay`, which changes
      // the debt that it starts from.
      const { repayment, schedule } = planned(call);
      bank.books.repay({ ...repayment, at: bank.now() });
      // Comes after `repay`, so a repayment that throws leaves the old schedule in place. The
      // early payment is in the list at least, so a last row exists; after full repayment the loan
      // closes today.
      Object.assign(repayment.loan, { schedule, closes: schedule[schedule.length - 1].date });
      return {};
    },
  },
  controls: {
    /** Brings a client `amount` kopecks, as much as a whole loan takes. */
    windfall: (bank, { client, amount }) => {
      const to = bank.books.accounts.find((one) => one.client === client && one.primary);
      if (!to) throw new Refusal('Transfer.Account');
      return bank.books.receive({
        to,
        amount: Number(amount),
        at: bank.now(),
        title: 'Продажа квартиры',
      });
    },
  },
};
