import { BonusOperationModel } from '@bank/loyalty/model/bonus-operation-model';

type Bonus = Pick<BonusOperationModel, 'BonusAmount' | 'BonusType' | 'BonusStatus'>;

/** The sign before a bonus, as markup. An increased cashback has none until it is credited. */
export function getBonusSignPrefix({ BonusAmount, BonusType, BonusStatus }: Bonus): string {
  if (BonusAmount < 0) return '-&nbsp;';
  return !BonusType || BonusStatus ? '+&nbsp;' : '';
}
