import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { CashbackProgramModel } from '@bank/loyalty/model/cashback-program-model';

/** A cashback programme with what its page draws from it. */
export class CardCashbackInfoModel extends CashbackProgramModel {
  /** DD.MM.YYYY */
  readonly FormatedStartDate: string;
  /** How much of the least purchases is made. */
  readonly RemainPercent: number;
  /** How much of the most bonuses is accrued. */
  readonly BonusRemainPercent: number;

  constructor(program: CashbackProgramModel) {
    super();
    Object.assign(this, program);
    this.FormatedStartDate = formatDateDots(parseDate(program.Startdate?.slice(0, 10)));
    this.RemainPercent = share(program.Countremain, program.MinCountRemain);
    this.BonusRemainPercent = share(program.BonusRemain, program.MaxBonusAmount);
  }
}

function share(part?: BankAmount, whole?: BankAmount): number {
  return part?.VALUE ? Math.min(100, (100 * part.VALUE) / (whole?.VALUE ?? 0)) : 0;
}
