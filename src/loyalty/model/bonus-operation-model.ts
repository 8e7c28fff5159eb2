import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface BonusOperationRecord {
  back_id?: string | number | null;
  front_id?: string | number | null;
  bonus_amount?: number;
  bonus_type?: string | number | boolean | null;
  bonus_status?: string | number | boolean | null;
  operation_amount?: number;
}

/** The bonus of one operation of a card or an account. */
export class BonusOperationModel {
  /** The identifiers by which a statement finds its operation. */
  readonly BackId?: string | number | null;
  readonly FrontId?: string | number | null;
  /** Below zero when bonuses were taken back. */
  readonly BonusAmount: number;
  /** Set for an increased cashback. */
  readonly BonusType?: string | number | boolean | null;
  /** Set once the bonus is credited. */
  readonly BonusStatus?: string | number | boolean | null;
  readonly OperationAmount: number;

  constructor(record: BonusOperationRecord) {
    this.BackId = record.back_id;
    this.FrontId = record.front_id;
    this.BonusAmount = parseAmount(record.bonus_amount);
    this.BonusType = record.bonus_type;
    this.BonusStatus = record.bonus_status;
    this.OperationAmount = parseAmount(record.operation_amount);
  }

  /** Nothing for a list that is missing or empty. */
  static prepareData(list: Rows<BonusOperationRecord>): BonusOperationModel[] | undefined {
    const records = rowsOf(list);
    return records.length ? records.map((record) => new BonusOperationModel(record)) : undefined;
  }
}
