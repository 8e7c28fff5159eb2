/*
 * Gathers what falls due for one client within a month from today: loan payments, expiring cards
 * and closing deposits. Open deposits are also listed with their next monthly day. Every list
 * starts from the records under the client's login, and loan payments are worked out once and then
 * split by the kind of loan.
 */
import type { UpcomingEventsRecord } from '@bank/dashboard/model/upcoming-events-model';
import { addMonths, dayText, startOfDay } from '../books/dates.ts';
import { debtOf } from '../books/debts.ts';
import { maskedCard } from '../books/numbers.ts';
import type { Area } from '../calls/area.ts';

/** The next day, today included, on which something monthly falls due. */
function nextMonthly(first: Date, now: Date): Date {
  // From 15 March 2024 to 20 May 2025 it is 12 + 4 - 2 = 14 months. 15 May has passed by then, so
  // the answer is 15 June, counted again from the first date so that a day moved by a short month
  // does not carry over.
  const months = (now.getFullYear() - first.getFullYear()) * 12 + now.getMonth() - first.getMonth();
  const thisMonth = addMonths(first, months);
  return thisMonth >= startOfDay(now) ? thisMonth : addMonths(first, months + 1);
}

export const events: Area = {
  services: {
    /** What is due in the coming month, a list a kind. */
    CB_GETEVENTLIST: ({ bank, client }) => {
      const { books } = bank;
      const now = bank.now();
      // The lower bound is midnight, so that something due today still counts in the evening.
      const isSoon = (date: Date) => date >= startOfDay(now) && date <= addMonths(now, 1);
      const own = <T extends { client: string }>(list: readonly T[]) =>
        list.filter(({ client: login }) => login === client.login);
      // A loan with no next payment, or with one too far off, adds nothing. The kind travels
      // beside the row, so it can sort the rows without getting into the reply.
      const payments = own(books.loans).flatMap((loan) => {
        const { next } = debtOf(books, loan, now);
        if (!next || !isSoon(next.date)) return [];
        const card = books.cards.find(({ loan: id }) => id === loan.id);
        const row = {
          PAYDATE: dayText(next.date),
          NAME: loan.title,
          CONTRACTNO: loan.no,
          PAYSUM: { VALUE: next.sum / 100, CURRENCY: '810' },
          ...(card && { CARD: [{ PAN: maskedCard(card.pan) }] }),
        };
        return [{ kind: loan.kind, row }];
      });
      // A deposit is dropped only when its account is found and closed.
      const deposits = own(books.deposits).filter(({ account }) => !books.account(account)?.closed);
      return {
        CREDITPAYMENT: payments.filter(({ kind }) => kind === 'credit').map(({ row }) => row),
        CREDITCARDPAYMENT: payments.filter(({ kind }) => kind === 'card').map(({ row }) => row),
        CARDEXPIRE: own(books.cards)
          .filter(({ expires, closed }) => !closed && isSoon(expires))
          .map(({ pan, expires }) => ({ PAN: maskedCard(pan), CLOSEDATE: dayText(expires) })),
        DEPOSITCLOSE: deposits
          .filter(({ closes }) => isSoon(closes))
          .map(({ closes, title, account }) => ({
            CLOSEDATE: dayText(closes),
            NAME: title,
            ACCOUNTNO: account,
          })),
        DEPOSIT: deposits.map(({ opened, title, account }) => ({
          OPDATE: dayText(nextMonthly(opened, now)),
          NAME: title,
          ACCOUNTNO: account,
        })),
        REGULARPAYMENT: [],
        PASSPORTEXPIRE: [],
        CREDITCLOSE: [],
      } satisfies UpcomingEventsRecord;
    },
  },
};
