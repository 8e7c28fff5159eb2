import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { countText } from '@bank/core/dates/plural-form';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ProductType } from '@bank/core/products/product-enums';
import { isNil } from '@bank/core/utils/values';
import { AmountHtmlFormatter } from '@bank/ui-kit/amounts/amount-html-formatter';
import { CreditDetailModel } from './credit-detail-model';

export interface CreditContractFact {
  text: string;
  /** Markup. */
  value: string;
}

/** The terms of a concluded contract. A fact without a value has no row. */
export class CreditContractInfoModel {
  readonly CreditId?: string;
  readonly CreateDate: Date | null;
  readonly CloseDate: Date | null;
  readonly CreditLimit?: number;
  readonly TotalSum: number;
  readonly InterestRate?: number;
  // Of a credit card only: the days of the grace period, and its rate.
  readonly GracePeriod?: number | string;
  readonly RateChange?: number;
  Items: CreditContractFact[] = [];

  constructor(detail: CreditDetailModel) {
    this.CreditId = detail.CreditId;
    this.CreateDate = detail.CreateDate;
    this.CloseDate = detail.CloseDate;
    this.CreditLimit = detail.CreditLimit;
    this.TotalSum = detail.TotalSum;
    this.InterestRate = detail.InterestRate;
    if (detail.Type === ProductType.card) {
      this.GracePeriod = detail.GracePeriod;
      if (detail.HasRateChange) this.RateChange = detail.RateChange;
    }
    this.setItems(detail);
  }

  static prepareData(details?: readonly CreditDetailModel[] | null): CreditContractInfoModel[] {
    return (details ?? []).map((detail) => new CreditContractInfoModel(detail));
  }

  setItems({ Type, Currency, CreditLimitCur, TotalSumCur }: CreditDetailModel): void {
    const days = Number(this.GracePeriod);
    const terms =
      Type === ProductType.card
        ? {
            'Кредитный лимит': AmountHtmlFormatter(this.CreditLimit ?? 0, CreditLimitCur),
            'Льготный период': days ? countText(days, ['день', 'дня', 'дней']) : '',
            'Процентная ставка льготного периода': rate(this.RateChange),
            'Процентная ставка по истечению льготного периода': rate(this.InterestRate),
          }
        : {
            'Сумма кредита': AmountHtmlFormatter(this.TotalSum, TotalSumCur || Currency),
            'Процентная ставка': rate(this.InterestRate),
          };
    this.Items = Object.entries({
      Договор: escapeMarkup(this.CreditId ?? ''),
      'Дата заключения договора': day(this.CreateDate),
      'Срок завершения договора': day(this.CloseDate),
      ...terms,
    }).flatMap(([text, value]) => (value ? { text, value } : []));
  }
}

const day = (date: Date | null): string => (date ? `${formatDateDots(date)} г.` : '');
const rate = (percent?: number): string => (isNil(percent) ? '' : `${percent}\u00a0%`);
