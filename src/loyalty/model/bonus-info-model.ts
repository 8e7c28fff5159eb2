import { parseDate } from '@bank/core/dates/read-date';
import { parseAmount } from '@bank/core/money/kopecks';

export interface BonusInfoRecord {
  bonus?: number | string;
  bonus_new?: number | string;
  bonus_date?: string;
  bonus_current_period?: number | string;
  current_period_date?: string;
}

/** The client's bonuses: at hand, at the next accrual, and gathered in the current period. */
export class BonusInfoModel {
  readonly Balance: number;
  /** Below zero when bonuses will be written off. */
  readonly BonusUpcoming: number | null;
  readonly BonusDateUpcoming: Date | null;
  readonly BonusCurrentPeriod: number | null;
  readonly BonusCurrentPeriodDate: Date | null;

  /** Without a record: what a client has who takes no part. Fails for one without a balance. */
  constructor(record?: BonusInfoRecord) {
    if (record && (record.bonus ?? '') === '') throw new Error('The reply holds no balance');
    this.Balance = parseAmount(record?.bonus);
    this.BonusUpcoming = record ? parseAmount(record.bonus_new) : null;
    this.BonusDateUpcoming = parseDate(record?.bonus_date);
    this.BonusCurrentPeriod = record ? parseAmount(record.bonus_current_period) : null;
    this.BonusCurrentPeriodDate = parseDate(record?.current_period_date) ?? this.BonusDateUpcoming;
  }
}
