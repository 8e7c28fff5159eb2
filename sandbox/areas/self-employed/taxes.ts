/*
 * Turns a taxpayer's receipts into monthly income, tax dues and payment documents. Sums stay in
 * kopecks until a record is built, where they are divided by 100. One month's figures come from
 * the receipts of that month; the dues walk back over the last twelve months and turn unsettled
 * tax into charges, debts and penalties. Accruals and documents both start from the same dues, so
 * for the same moment they agree on identifiers and amounts. Nothing is stored here: the dues are
 * worked out afresh on each call.
 */
import type {
  SelfEmployedAccrualsAndDebtsRecord,
  SelfEmployedIncomeForPeriodRecord,
} from '@bank/self-employed/model/records';
import { addMonths, daysBetween, dayText, momentText } from '../../books/dates.ts';
import type { Client, Kopecks } from '../../books/records.ts';
import { monthOf, type Receipt, type Taxpayer } from './taxpayers.ts';

/** Percent of what individuals pay, and of what companies do. */
const rateOf = ({ incomeType }: Receipt) => (incomeType === 'FROM_INDIVIDUAL' ? 4 : 6);

const total = (receipts: readonly Receipt[]) => receipts.reduce((sum, one) => sum + one.total, 0);
const roubles = (sum: Kopecks) => sum / 100;

const KBK = '18201061201010000510';

/** The treasury's account for taxes. Nobody has these numbers; their check digits are right. */
const treasury = {
  recipientBankName: 'Отделение «Заречье» Банка России // УФК по Заречной области',
  recipientBankBik: '017003944',
  recipientBankAccountNumber: '40102810445370000059',
  recipient: 'Казначейство России (ФНС России)',
  recipientAccountNumber: '03100649000000018500',
  recipientInn: '7707401553',
  recipientKpp: '770801001',
  kbk: KBK,
};

/**
 * A receipt counts in the month of its sale, even if it was cancelled later. The month is taken in
 * local time although the receipt's text is UTC: with a clock three hours ahead, a sale at 22:30
 * UTC on 31 May belongs to June.
 */
function figuresOf({ receipts }: Taxpayer, month: string) {
  const sold = receipts.filter((one) => monthOf(new Date(one.operationTime)) === month);
  const kept = sold.filter((one) => !one.cancelationTime);
  // Rounded receipt by receipt, so the sum stays in whole kopecks: 180,050 at 4 percent gives
  // 7,202, and 1,400,000 at 6 percent gives 84,000.
  const tax = kept.reduce((sum, one) => sum + Math.round((one.total * rateOf(one)) / 100), 0);
  return { total: total(kept), cancelled: total(sold) - total(kept), tax };
}

/** What a month has brought, and its tax. */
export function incomeOf(taxpayer: Taxpayer, month: string): SelfEmployedIncomeForPeriodRecord {
  const figures = figuresOf(taxpayer, month);
  return {
    totalAmount: roubles(figures.total),
    tax: roubles(figures.tax),
    canceledTotalAmount: roubles(figures.cancelled),
  };
}

interface Due {
  id: string;
  type: 'TAX' | 'DEBT' | 'PENALTY';
  month: string;
  amount: Kopecks;
  /** The first day on which it is known, and the last on which it is in time. */
  since: Date;
  until: Date;
}

/** A month's tax is due by the end of the next month; then it is a debt, which grows a penalty. */
export function duesOf(taxpayer: Taxpayer, now: Date): Due[] {
  // Months are stepped from the first day, which exists in all of them; stepping from a 31st could
  // land in the wrong month.
  const thisMonth = new Date(now.getFullYear(), now.getMonth(), 1);
  return Array.from({ length: 12 }, (_, index) => index + 1).flatMap((ago): Due[] => {
    const month = monthOf(addMonths(thisMonth, -ago));
    const amount = figuresOf(taxpayer, month).tax;
    // A month without tax, or one settled elsewhere, yields neither a debt nor a penalty.
    if (!amount || taxpayer.settled.includes(month)) return [];
    const since = addMonths(thisMonth, 1 - ago);
    const next = addMonths(since, 1);
    // Day 0 is the last day of the month before. In June 2024, the tax for May has since 1 June,
    // next 1 July and until 30 June; April's has until 31 May, and its debt starts on 1 June.
    const until = new Date(next.getFullYear(), next.getMonth(), 0);
    if (ago === 1) return [{ id: `N${month}`, type: 'TAX', month, amount, since, until }];
    // A debt of 84,000 kopecks that is 30 days late grows 84,000 * 0.16 * 30 / 300 = 1,344
    // kopecks.
    const penalty = Math.round((amount * 0.16 * daysBetween(until, now)) / 300);
    return [
      { id: `D${month}`, type: 'DEBT', month, amount, since: next, until },
      { id: `P${month}`, type: 'PENALTY', month, amount: penalty, since: next, until },
    ];
  });
}

export function accrualsOf(taxpayer: Taxpayer, now: Date): SelfEmployedAccrualsAndDebtsRecord {
  const dues = duesOf(taxpayer, now);
  // The due's identifier is also the key into the payments, so statementId appears just for a due
  // that has a payment recorded.
  const entry = ({ id }: Due) => ({
    id,
    oktmo: taxpayer.region,
    kbk: KBK,
    ...(taxpayer.payments.has(id) && { statementId: taxpayer.payments.get(id) }),
  });
  return {
    inn: taxpayer.inn,
    taxChargeList: dues
      .filter(({ type }) => type === 'TAX')
      .map((due) => ({
        ...entry(due),
        amount: roubles(due.amount),
        dueDate: dayText(due.until),
        taxPeriodId: due.month,
        paidAmount: 0,
        createTime: momentText(due.since),
      })),
    krsbList: dues
      .filter(({ type }) => type !== 'TAX')
      .map((due) => ({
        ...entry(due),
        debt: due.type === 'DEBT' ? roubles(due.amount) : 0,
        penalty: due.type === 'PENALTY' ? roubles(due.amount) : 0,
        overpayment: 0,
        updateTime: momentText(now),
      })),
  };
}

export function documentsOf(taxpayer: Taxpayer, client: Client, now: Date) {
  // The index joins 4 fixed digits, 6 of the month, the last 8 of the INN and 2 for the type, 20
  // in all. For month 202405, code107 ends in 05.2024.
  return duesOf(taxpayer, now).map(({ id, type, month, amount, since, until }) => ({
    type,
    documentIndex: `1820${month}${String(taxpayer.inn).slice(-8)}${{ TAX: 10, DEBT: 27, PENALTY: 35 }[type]}`,
    fullName: `${client.surname} ${client.name} ${client.patronymic}`,
    address: client.address,
    inn: taxpayer.inn,
    amount: roubles(amount),
    ...treasury,
    oktmo: taxpayer.region,
    code101: '13',
    code106: type === 'TAX' ? 'ТП' : 'ЗД',
    code107: `МС.${month.slice(4)}.${month.slice(0, 4)}`,
    code110: '0',
    dueDate: dayText(until),
    createTime: momentText(new Date(since.getTime() + 9.5 * 3_600_000)),
    sourceId: id,
  }));
}
