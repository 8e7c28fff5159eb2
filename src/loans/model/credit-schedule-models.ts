import { daysBetween } from '@bank/core/dates/calendar';
import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { addAmounts, compareAmounts } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { CreditOperationRecord } from './credit-operation-models';

export enum CreditScheduleRowKind {
  /** Still to come. */
  Plan = 'plan',
  /** Made. */
  Fact = 'fact',
  /** The first one still to come. */
  Next = 'next',
}

export interface CreditScheduleRecord {
  DATE?: string;
  DEBTSUM?: BankAmount;
  DECRSUM?: BankAmount;
  PRCSUM?: BankAmount;
}

/** One payment of a loan's schedule. */
export class CreditScheduleItem {
  readonly Date: Date | null;
  /** The debt left after it. */
  readonly DebtSum?: BankAmount;
  /** Its principal. */
  readonly DecrSum?: BankAmount;
  /** Its interest. */
  readonly Prcsum?: BankAmount;
  /** Known once the schedule was compared with the operations. */
  Type?: CreditScheduleRowKind;

  constructor(record: CreditScheduleRecord) {
    this.Date = parseDate(record.DATE);
    this.DebtSum = record.DEBTSUM;
    this.DecrSum = record.DECRSUM;
    this.Prcsum = record.PRCSUM;
  }

  static prepareData(records: Rows<CreditScheduleRecord>): CreditScheduleItem[] {
    return rowsOf(records).map((record) => new CreditScheduleItem(record));
  }
}

export class CreditScheduleRowViewModel {
  readonly Date: Date | null;
  readonly DebtSum?: BankAmount;
  readonly DecrSum?: BankAmount;
  readonly Prcsum?: BankAmount;
  /** Principal and interest together. */
  readonly Paysum?: BankAmount;
  readonly Type?: CreditScheduleRowKind;

  constructor(item: CreditScheduleItem) {
    const { DecrSum, Prcsum } = item;
    this.Date = item.Date;
    this.DebtSum = item.DebtSum;
    this.DecrSum = DecrSum;
    this.Prcsum = Prcsum;
    this.Type = item.Type;
    if (DecrSum && Prcsum) {
      this.Paysum = { VALUE: addAmounts(DecrSum.VALUE, Prcsum.VALUE), CURRENCY: Prcsum.CURRENCY };
    }
  }

  static prepareData(items: Rows<CreditScheduleItem>): CreditScheduleRowViewModel[] {
    return rowsOf(items).map((item) => new CreditScheduleRowViewModel(item));
  }
}

/** Gives every row its kind by the loan's operations. */
export function markSchedule(
  rows: readonly CreditScheduleItem[],
  operations: readonly CreditOperationRecord[],
): void {
  const now = new Date();
  for (const row of rows) {
    const isMade = operations.some((operation) => settles(operation, row, now));
    row.Type = isMade ? CreditScheduleRowKind.Fact : CreditScheduleRowKind.Plan;
  }
  const next = rows.find(
    (row) => row.Type === CreditScheduleRowKind.Plan && !!row.Date && row.Date > now,
  );
  if (next) next.Type = CreditScheduleRowKind.Next;
}

/** A past row with nothing to pay is settled by any operation. Operations carry a time of day, rows don't. */
function settles(
  { OpDate, LoanPay }: CreditOperationRecord,
  row: CreditScheduleItem,
  now: Date,
): boolean {
  if (!row.Date || !row.DecrSum) return false;
  if (row.DecrSum.VALUE === 0 && row.Prcsum?.VALUE === 0 && row.Date < now) return true;
  return (
    !!OpDate &&
    !!LoanPay &&
    daysBetween(OpDate, row.Date) === 0 &&
    compareAmounts(LoanPay.VALUE, row.DecrSum.VALUE) === 0
  );
}
