import { parseDate } from '@bank/core/dates/read-date';
import { parseAmount } from '@bank/core/money/kopecks';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** Kinds of bonus movements, and the filter of a history by kind. */
export enum BonusFlow {
  ALL = '',
  INCOME = 'income',
  CONVERT = 'convert',
  BURN = 'burn',
}

export interface BonusHistoryEntryRecord {
  entry_name?: string;
  create_date?: string;
  type_id?: string;
  type_name?: string;
  logo_id?: string | number;
  bonus_amount?: number;
  acct_no?: string;
  comment?: string;
  rub_amount?: number;
}

/** One movement of bonuses. */
export class BonusHistoryEntryModel {
  readonly OperName: string;
  readonly OperDate: Date | null;
  readonly OperType?: string;
  readonly OperSubName: string;
  /** Of a logo record. */
  readonly IconId?: string | number;
  readonly ConvertBonus: number;
  readonly ExrtraInfo: { AccNo?: string; Comment?: string; ConvertRubles?: number };

  constructor(record: BonusHistoryEntryRecord) {
    this.OperName = record.entry_name ?? '';
    this.OperDate = parseDate(record.create_date);
    this.OperType = record.type_id;
    this.OperSubName = record.type_name ?? '';
    this.IconId = record.logo_id;
    this.ConvertBonus = parseAmount(record.bonus_amount);
    this.ExrtraInfo = {
      AccNo: record.acct_no,
      Comment: record.comment,
      ConvertRubles: record.rub_amount,
    };
  }

  /** Nothing for a list that is missing or empty. */
  static prepareData(list: Rows<BonusHistoryEntryRecord>): BonusHistoryEntryModel[] | undefined {
    const records = rowsOf(list);
    return records.length ? records.map((record) => new BonusHistoryEntryModel(record)) : undefined;
  }
}

/** The picture of an entry, by the `IconId` that names it. */
export interface BonusIconRecord {
  id: string | number;
  logo_base64?: string;
}

export interface BonusHistoryPage {
  /** Ever. */
  AllEarnedBonus: number;
  PeriodEarnedBonus: number;
  HasNext: boolean;
  Operations: BonusHistoryEntryModel[];
}
