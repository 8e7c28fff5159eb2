import { compareAmounts } from '@bank/core/money/kopecks';
import { BonusOperationModel } from '@bank/loyalty/model/bonus-operation-model';
import { StatementRecord } from './statement-record';

/** The bonus line of an operation: one with its identifier and its sum. A sum alone proves nothing. */
export function bonusOf(
  record: StatementRecord,
  lines: readonly BonusOperationModel[],
): BonusOperationModel | undefined {
  return lines.find((line) => {
    const [theirs, own] =
      line.FrontId && record.FrontId
        ? [line.FrontId, record.FrontId]
        : [line.BackId, record.BackId];
    return (
      !!own &&
      String(theirs) === own &&
      line.BonusAmount !== 0 &&
      compareAmounts(Math.abs(line.OperationAmount), record.Amount ?? 0) === 0
    );
  });
}
