import { BankAmount } from '@bank/core/money/bank-amount';
import { addAmounts } from '@bank/core/money/kopecks';
import { ProductModel } from '@bank/core/products/product-model';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface DepositPayoutAccountRecord {
  ACCNO: string;
  AMOUNT?: BankAmount;
  /** "open:primary" for the client's main account. */
  STAT?: string;
  DESCR?: string;
}

/** An account that can receive the money of a deposit being closed. */
export class DepositPayoutAccountModel extends ProductModel {
  override GroupName = 'account';
  readonly AccountNo: string;
  readonly Amount?: BankAmount;

  constructor(record: DepositPayoutAccountRecord) {
    super({
      id: record.ACCNO,
      number: record.ACCNO,
      balance: record.AMOUNT?.VALUE,
      currency: record.AMOUNT?.CURRENCY,
      title: record.DESCR,
    });
    this.AccountNo = record.ACCNO;
    this.Amount = record.AMOUNT;
    this.Status = record.STAT;
  }

  static prepareData(records: Rows<DepositPayoutAccountRecord>): DepositPayoutAccountModel[] {
    return rowsOf(records).map((record) => new DepositPayoutAccountModel(record));
  }
}

/** What closing a deposit pays, and where the money may go. */
export interface DepositPayout {
  DepositSum: { Value?: number; Currency?: number };
  /** The interest. */
  PrcSum: { Value?: number; Currency?: number };
  Accounts: DepositPayoutAccountModel[];
}

export function totalOf({
  DepositSum,
  PrcSum,
}: Pick<DepositPayout, 'DepositSum' | 'PrcSum'>): number {
  return addAmounts(Number(DepositSum.Value ?? 0), Number(PrcSum.Value ?? 0));
}
