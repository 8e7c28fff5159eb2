import { BankAmount } from '@bank/core/money/bank-amount';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface CashbackOperationRecord {
  APPROVAL?: string;
  BONUS?: BankAmount;
  OPDATE?: string;
  DATE?: string;
  DESCR?: string;
  MBR?: string | number;
  MCC?: string | number;
  PAN?: string;
  PLACE?: string;
  SUM?: BankAmount;
}

export interface CashbackPeriodRecord {
  BEGINDATE?: string;
  ENDDATE?: string;
  BONUSSUM?: BankAmount;
  COUNTSUM?: BankAmount;
  DEBTSUM?: BankAmount;
  PAYSUM?: BankAmount;
  INSTANTBONUSPAYOUT?: number;
  OPERATIONS?: Rows<CashbackOperationRecord>;
}

export class CashbackOperationModel {
  /** By this code a statement finds the operation. */
  readonly Approval?: string;
  readonly Bonus?: BankAmount;
  readonly Opdate?: string;
  readonly Date?: string;
  readonly Descr?: string;
  readonly Mbr?: string | number;
  readonly Mcc?: string | number;
  readonly Pan?: string;
  readonly Place?: string;
  readonly Sum?: BankAmount;

  constructor(
    record: CashbackOperationRecord,
    /** 1 when its month pays out at once. */
    readonly InstantBonusPayout?: number,
  ) {
    this.Approval = record.APPROVAL;
    this.Bonus = record.BONUS;
    this.Opdate = record.OPDATE;
    this.Date = record.DATE;
    this.Descr = record.DESCR;
    this.Mbr = record.MBR;
    this.Mcc = record.MCC;
    this.Pan = record.PAN;
    this.Place = record.PLACE;
    this.Sum = record.SUM;
  }
}

/** One month of the cashback on purchases by card. */
export class CashbackPeriodModel {
  readonly BeginDate?: string;
  readonly EndDate?: string;
  readonly Bonussum?: BankAmount;
  readonly Countsum?: BankAmount;
  readonly Debtsum?: BankAmount;
  /** Paid out for the month. */
  readonly Paysum?: BankAmount;
  readonly InstantBonusPayout?: number;
  readonly Operations: CashbackOperationModel[];

  constructor(record: CashbackPeriodRecord) {
    this.BeginDate = record.BEGINDATE;
    this.EndDate = record.ENDDATE;
    this.Bonussum = record.BONUSSUM;
    this.Countsum = record.COUNTSUM;
    this.Debtsum = record.DEBTSUM;
    this.Paysum = record.PAYSUM;
    this.InstantBonusPayout = record.INSTANTBONUSPAYOUT;
    this.Operations = rowsOf(record.OPERATIONS).map(
      (operation) => new CashbackOperationModel(operation, record.INSTANTBONUSPAYOUT),
    );
  }
}
