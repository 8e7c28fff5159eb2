import { formatDate } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { SelfEmployedAccrualsAndDebtsRecord, SelfEmployedKrsbRecord } from './records';

/** The tax that is due first, and whether anything is overdue. */
export class SelfEmployedAccrualsAndDebtsModel {
  readonly accrualsAndDebtsCurrency = '810';
  readonly noTax: boolean;
  readonly debtPenalty: boolean;
  /** A payment of some debt is on its way. */
  readonly debtInProgress: boolean;
  /** Of the charge that is due first: its whole amount, its last day and whether a payment is on its way. */
  readonly accrualsAndDebtsAmount?: number;
  readonly accrualsAndDebtsDate?: string;
  readonly taxInProgress?: boolean;

  constructor(record: SelfEmployedAccrualsAndDebtsRecord | null) {
    const charges = record?.taxChargeList ?? [];
    const dueTime = (text: string): number => parseDate(text)?.getTime() ?? Infinity;
    charges.sort((first, second) => dueTime(first.dueDate) - dueTime(second.dueDate) || 0);
    const [nearest] = charges;
    this.noTax = !nearest;
    if (nearest) {
      this.accrualsAndDebtsAmount = nearest.amount;
      this.accrualsAndDebtsDate = formatDate(parseDate(nearest.dueDate));
      this.taxInProgress = !!nearest.statementId;
    }
    const debts = (record?.krsbList ?? []).filter(isOwed);
    this.debtPenalty = debts.length > 0;
    this.debtInProgress = debts.some(({ statementId }) => statementId);
  }
}

/** The tax service also lists what has been paid too much. */
function isOwed({ debt, penalty }: SelfEmployedKrsbRecord): boolean {
  return !!debt || !!penalty;
}
