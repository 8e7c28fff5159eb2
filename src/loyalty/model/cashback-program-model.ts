import { BankAmount } from '@bank/core/money/bank-amount';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface CashbackProgramCardRecord {
  DESCR?: string;
  EXPDATE?: string;
  MBR?: string | number;
  PAN?: string;
  TARIF?: string;
}

export interface CashbackProgramRecord {
  BONUSREMAIN?: BankAmount;
  BONUSREMAINHINT?: string;
  CARDS?: Rows<CashbackProgramCardRecord>;
  COUNTACC?: unknown;
  COUNTREMAIN?: BankAmount;
  COUNTREMAINHINT?: string;
  DEBTREMAIN?: unknown;
  HINT?: string;
  MANUALURL?: string;
  MAXBONUSAMOUNT?: BankAmount;
  MINCOUNTREMAIN?: BankAmount;
  NAME?: string;
  PROGID?: string | number;
  STARTDATE?: string;
  INSTANTBONUSPAYOUT?: number;
}

export class CashbackProgramCardModel {
  readonly Descr?: string;
  readonly Expdate?: string;
  readonly Mbr?: string | number;
  readonly Pan?: string;
  readonly Tarif?: string;

  constructor(record: CashbackProgramCardRecord = {}) {
    this.Descr = record.DESCR;
    this.Expdate = record.EXPDATE;
    this.Mbr = record.MBR;
    this.Pan = record.PAN;
    this.Tarif = record.TARIF;
  }
}

/** The monthly cashback on purchases by card. */
export class CashbackProgramModel {
  /** Accrued this month. */
  readonly BonusRemain?: BankAmount;
  readonly BonusRemainHint?: string;
  readonly Cards?: CashbackProgramCardModel[];
  readonly CountAcc?: unknown;
  /** This month's purchases. */
  readonly Countremain?: BankAmount;
  readonly CountremainHint?: string;
  readonly Debtremain?: unknown;
  /** The description; may hold markup. */
  readonly Hint?: string;
  readonly Manualurl?: string;
  /** The most that a month can bring. */
  readonly MaxBonusAmount?: BankAmount;
  /** The least purchases of a month that bring anything. */
  readonly MinCountRemain?: BankAmount;
  readonly Name?: string;
  readonly ProgId?: string | number;
  readonly Startdate?: string;
  /** 1 when bonuses are paid out at once. */
  readonly InstantBonusPayout?: number;

  constructor(record: CashbackProgramRecord = {}) {
    this.BonusRemain = record.BONUSREMAIN;
    this.BonusRemainHint = record.BONUSREMAINHINT;
    this.Cards = record.CARDS
      ? rowsOf(record.CARDS).map((card) => new CashbackProgramCardModel(card))
      : undefined;
    this.CountAcc = record.COUNTACC;
    this.Countremain = record.COUNTREMAIN;
    this.CountremainHint = record.COUNTREMAINHINT;
    this.Debtremain = record.DEBTREMAIN;
    this.Hint = record.HINT;
    this.Manualurl = record.MANUALURL;
    this.MaxBonusAmount = record.MAXBONUSAMOUNT;
    this.MinCountRemain = record.MINCOUNTREMAIN;
    this.Name = record.NAME;
    this.ProgId = record.PROGID;
    this.Startdate = record.STARTDATE;
    this.InstantBonusPayout = record.INSTANTBONUSPAYOUT;
  }
}
