/*
 * Translates the bank's record of a deposit's details into fields named like those of the deposit,
 * parsing dates and filling gaps on the way. Most fields are set even when the bank sent nothing,
 * some with a substitute such as null or an empty text. The two sums are the exception and exist
 * on the object only if the record has them. `depositAmount` converts those sums to the shape the
 * screens use.
 */
import { parseDate } from '@bank/core/dates/read-date';
import { BankAmount } from '@bank/core/money/bank-amount';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { DepositDetailRecord, NewMoneyTerms, RateStep } from './deposit-records';

export interface DepositAmount {
  value?: number;
  currency?: number | string;
}

export function depositAmount({ VALUE, CURRENCY }: BankAmount): DepositAmount {
  return { value: VALUE, currency: CURRENCY };
}

/** What changes of a deposit during its term. The fields have the deposit's names and are laid over it. */
export class DepositVolatileInfoModel {
  readonly Id: string;
  readonly Number: string;
  readonly AccountNo: string;
  readonly FormattedNumber: string;
  readonly ContractNo?: string;
  readonly ContractType?: string;
  readonly CreateDate: Date | null;
  readonly CloseDate: Date | null;
  readonly Duration?: number;
  readonly Image?: string;
  readonly Image_S?: string;
  readonly Percent?: number;
  readonly ProfitAmount: number | null;
  readonly PercentHistory: RateStep[];
  readonly Status: string;
  readonly TransactonType: TransactionTypeModel;
  readonly Type?: string;
  readonly NewMoneys?: NewMoneyTerms;
  // These two are no fields until the bank tells them, so that the deposit keeps what it has.
  declare readonly PercentSum?: DepositAmount;
  /**
   * `declare` makes the compiler emit no field. An ordinary declaration could create the key with
   * the value undefined, which would then replace the deposit's sum when the objects are merged.
   */
  declare readonly ReplenishSum?: DepositAmount;

  constructor(record: DepositDetailRecord) {
    this.Id = this.Number = record.ACCOUNTFULL;
    this.AccountNo = this.FormattedNumber = record.ACCOUNTNO;
    this.ContractNo = record.CONTRACTNO;
    this.ContractType = record.CONTRACTTYPE;
    this.CreateDate = parseDate(record.CREATEDATE);
    this.CloseDate = parseDate(record.CLOSEDATE);
    this.Duration = record.DURATION;
    this.Image = record.IMAGE;
    this.Image_S = record.IMAGE_S;
    this.Percent = record.PERCENT;
    // The same source as `PercentSum`, but here a missing sum becomes null and the key exists in
    // either case.
    this.ProfitAmount = record.PERCENTSUM?.VALUE ?? null;
    this.PercentHistory = rowsOf(record.PERCENTHISTORY);
    this.Status = record.STATUS ?? '';
    // A missing record is read as an empty one, so there is always an object whose flags can be
    // asked.
    this.TransactonType = new TransactionTypeModel(record.TRANSACTONTYPE ?? {});
    this.Type = record.TYPE;
    this.NewMoneys = record.NEWMONEYS;
    // Assigned only when present, since even assigning undefined would create the key.
    if (record.PERCENTSUM) this.PercentSum = depositAmount(record.PERCENTSUM);
    if (record.REPLENISHSUM) this.ReplenishSum = depositAmount(record.REPLENISHSUM);
  }
}
