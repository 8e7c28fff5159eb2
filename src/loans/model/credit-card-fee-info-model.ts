import { CreditDebtKind, CreditDebtRow } from './credit-debt-kind';
import { CreditDetailModel } from './credit-detail-model';

/** The fees owed on a credit card. The total is the bank's figure, not the sum of the rows. */
export class CreditCardFeeInfoModel {
  readonly ServiceFee: number;
  readonly CashFee: number;
  readonly Currency: string;
  readonly Summary: number;
  readonly Items: CreditDebtRow[];

  constructor(detail: CreditDetailModel) {
    this.ServiceFee = detail.ServiceFee ?? 0;
    this.CashFee = detail.CashFee ?? 0;
    this.Currency = detail.Currency || '810';
    this.Summary = detail.FeeSummary?.VALUE ?? 0;
    this.Items = [
      { text: CreditDebtKind.ServiceFee, value: this.ServiceFee },
      { text: CreditDebtKind.CashFee, value: this.CashFee },
    ];
  }

  static prepareData(details?: readonly CreditDetailModel[] | null): CreditCardFeeInfoModel[] {
    return (details ?? []).map((detail) => new CreditCardFeeInfoModel(detail));
  }
}
