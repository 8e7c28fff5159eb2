import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { addAmounts } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { directionImage } from '@bank/products/model/last-operation-model';

export interface CreditOperationRow {
  OPDATE?: string;
  LOANPAY?: BankAmount;
  LOANREMAIN?: BankAmount;
  PRCPAY?: BankAmount;
}

/** One operation of a loan. */
export class CreditOperationRecord {
  readonly OpDate: Date | null;
  /** Principal; below zero when the loan was paid out to the client. */
  readonly LoanPay?: BankAmount;
  /** Principal left. */
  readonly LoanRemain?: BankAmount;
  /** Interest. */
  readonly PrcPay?: BankAmount;

  constructor(row: CreditOperationRow) {
    this.OpDate = parseDate(row.OPDATE);
    this.LoanPay = row.LOANPAY;
    this.LoanRemain = row.LOANREMAIN;
    this.PrcPay = row.PRCPAY;
  }

  static prepareData(rows: Rows<CreditOperationRow>): CreditOperationRecord[] {
    return rowsOf(rows).map((row) => new CreditOperationRecord(row));
  }
}

/** The operation as the history lists it: seen from the loan, so that a repayment comes in. */
export class CreditOperationViewModel {
  readonly Show = true;
  readonly OpDate: Date | null;
  readonly LoanPay?: BankAmount;
  readonly LoanRemain?: BankAmount;
  readonly PrcPay?: BankAmount;
  readonly PaySum?: BankAmount;
  readonly ImageType: string;
  readonly OperationTitle: string;

  constructor(record: CreditOperationRecord) {
    this.OpDate = record.OpDate;
    this.LoanPay = record.LoanPay;
    this.LoanRemain = record.LoanRemain;
    this.PrcPay = record.PrcPay;
    this.PaySum = this.getPaySum(record.LoanPay, record.PrcPay);
    this.ImageType = directionImage(this.PaySum?.VALUE);
    this.OperationTitle =
      (record.LoanPay?.VALUE ?? 0) < 0 ? 'Получение кредита' : 'Погашение кредита';
  }

  static prepareData(records: Rows<CreditOperationRecord>): CreditOperationViewModel[] {
    return rowsOf(records).map((record) => new CreditOperationViewModel(record));
  }

  /** Principal and interest together, when both are there and in one currency. */
  getPaySum(loanPay?: BankAmount, prcPay?: BankAmount): BankAmount | undefined {
    if (!loanPay || !prcPay || loanPay.CURRENCY !== prcPay.CURRENCY) return undefined;
    return { VALUE: addAmounts(loanPay.VALUE, prcPay.VALUE), CURRENCY: loanPay.CURRENCY };
  }
}
