import { readAmount } from '@bank/core/money/kopecks';
import { isNil } from '@bank/core/utils/values';
import { Amount } from './document-records';

export interface CommissionRecord {
  amount?: Amount;
  /** "true" when the fee is known. */
  success?: string;
}

export class CommissionResult {
  /** 0 when the bank names no fee; null when it names one that cannot be read. */
  readonly Amount: number | null;
  readonly Success: boolean;

  constructor({ amount, success }: CommissionRecord) {
    this.Amount = isNil(amount) || amount === '' ? 0 : readAmount(String(amount));
    this.Success = success === 'true' && this.Amount !== null;
  }
}

export interface RateRecord {
  amount?: Amount;
  payAmount?: Amount;
}

/** What has to leave one account, and what arrives on the other, as the bank wrote them. */
export class RateResult {
  readonly Amount: Amount;
  readonly PayAmount: Amount;

  constructor({ amount, payAmount }: RateRecord) {
    this.Amount = amount ?? 0;
    this.PayAmount = payAmount ?? 0;
  }
}

export interface AffordableProductsRecord<Rows> {
  accIdProducts?: Rows;
  corrAccIdProducts?: Rows;
}

/** The products that a type of document may be paid from and to. The model of their lists belongs to the products' area. */
export class AffordableProductsModel<Rows, List> {
  readonly AccIdProducts: List;
  readonly CorrAccIdProducts: List;

  constructor(
    record: AffordableProductsRecord<Rows> | null | undefined,
    ListModel: new (rows?: Rows) => List,
  ) {
    this.AccIdProducts = new ListModel(record?.accIdProducts);
    this.CorrAccIdProducts = new ListModel(record?.corrAccIdProducts);
  }
}
