import { BonusFlow, BonusHistoryEntryModel } from '../../model/bonus-history-entry-model';
import { bonusText } from '../../model/bonus-text';

/** Bonuses come only by an income that is not taken back. */
export function isGain({ OperType, ConvertBonus }: BonusHistoryEntryModel): boolean {
  return OperType === BonusFlow.INCOME && ConvertBonus >= 0;
}

/** "+ 1 500", and "- 1 500" of whatever takes bonuses away. */
export function signedBonus(entry: BonusHistoryEntryModel): string {
  return `${isGain(entry) ? '+' : '-'} ${bonusText(Math.abs(entry.ConvertBonus))}`;
}
