/*
 * Converts the bank's records of a deposit's operations into models for display. Date and balance
 * are each exposed under two names with the same value.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { directionImage } from '@bank/products/model/last-operation-model';
import { DepositOperationRecord } from './deposit-records';

export class DepositOperationModel {
  readonly Title?: string;
  readonly Date: Date | null;
  readonly DocDate: Date | null;
  /** Below zero when money left the deposit. */
  readonly Amount: number;
  /** What the deposit held afterwards. */
  readonly Balance?: number;
  readonly Remain?: number;
  readonly Currency: number;
  readonly ImageType: string;

  constructor(record: DepositOperationRecord) {
    this.Title = record.REMARK;
    this.Date = this.DocDate = parseDate(record.VALUEDATE);
    // An operation without a value counts as 0, so `directionImage` below still gets a number; it
    // needs the sign, which is why `Amount` has to be set first.
    this.Amount = record.VALUE?.VALUE ?? 0;
    this.Balance = this.Remain = record.REMAIN?.VALUE;
    this.Currency = record.VALUE?.CURRENCY ?? 810;
    this.ImageType = directionImage(this.Amount);
  }

  static prepareData(records: Rows<DepositOperationRecord>): DepositOperationModel[] {
    return rowsOf(records).map((record) => new DepositOperationModel(record));
  }
}
