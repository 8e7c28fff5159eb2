/*
 * Turns the details of a loan or a card into a table of its debt. The constructor copies each
 * part, with 0 for a missing one, and then builds `Items` from those fields in the order of
 * `parts`.
 */
import { CreditDebtKind, CreditDebtRow } from './credit-debt-kind';
import { CreditDetailModel } from './credit-detail-model';

/**
 * Each name has to be both a key of `CreditDebtKind` and a numeric field of the class, because one
 * name looks up the label and the value.
 */
const parts = [
  'CurrentDebt',
  'CurPerrcent',
  'DelayedDebt',
  'DelayedPercent',
  'PenaltyDelDebt',
  'PenaltyDel',
] as const;

/** The parts of a debt. The total is the bank's figure, not the sum of the rows. */
export class CreditDebtTableModel {
  readonly CurrentDebt: number;
  readonly CurPerrcent: number;
  readonly DelayedDebt: number;
  readonly DelayedPercent: number;
  readonly PenaltyDelDebt: number;
  readonly PenaltyDel: number;
  readonly Currency: string;
  readonly Summary: number;
  readonly Items: CreditDebtRow[];

  constructor(detail: CreditDetailModel) {
    this.CurrentDebt = detail.CurrentDebt ?? 0;
    this.CurPerrcent = detail.CurPerrcent ?? 0;
    this.DelayedDebt = detail.DelayedDebt?.VALUE ?? 0;
    this.DelayedPercent = detail.DelayedPercent?.VALUE ?? 0;
    this.PenaltyDelDebt = detail.PenaltyDelDebt?.VALUE ?? 0;
    this.PenaltyDel = detail.PenaltyDel ?? 0;
    // `||` is needed because the details hold an empty string when no currency is known.
    this.Currency = detail.Currency || '810';
    this.Summary = detail.Summary?.VALUE ?? 0;
    // Reads the fields through `this`, so it must come after they are set.
    this.Items = parts.map((part) => ({ text: CreditDebtKind[part], value: this[part] }));
  }

  static prepareData(details?: readonly CreditDetailModel[] | null): CreditDebtTableModel[] {
    return (details ?? []).map((detail) => new CreditDebtTableModel(detail));
  }
}
