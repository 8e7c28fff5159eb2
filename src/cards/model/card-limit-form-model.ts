import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { isNil } from '@bank/core/utils/values';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { CardLimitChange, CardLimitItemModel, LimitTokenType } from './card-limit-models';

const periodTexts: Record<string, string | undefined> = {
  week: 'До конца недели',
  month: 'До конца месяца',
  quarter: 'До конца квартала',
  year: 'До конца года',
  calendar: 'Календарная дата/время',
  infinite: 'Бесконечный',
  single_operation: 'Ограничение на одну операцию',
  sliding: 'Скользящий период',
  XXX: 'До конца месяца',
  XXXX: 'До конца года доступно',
};

const ofDay = 'До конца дня';

/** A limit as its card's pages show it. */
export class CardLimitViewModel {
  Id?: string | number;
  Title?: string;
  Period?: string;
  Current?: number;
  Max?: number;
  MaxChangeLimit?: number;
  /** The bank names a most; it may be 0. */
  MaxLimitShow?: boolean;
  ResetDateTime?: string;
  Remain?: number;
  /** The share that is spent, in whole percent. */
  RestPercent?: string;

  static prepareData(limit: CardLimitItemModel): CardLimitViewModel {
    const [Current, Max] = [parseAmount(limit.Current), parseAmount(limit.Permanent?.Max)];
    return Object.assign(new CardLimitViewModel(), {
      Id: limit.Id,
      Title: limit.Title,
      Period: periodTexts[limit.Permanent?.PeriodType ?? ''] ?? ofDay,
      Current,
      Max,
      MaxChangeLimit: parseAmount(limit.MaxUpperBound),
      MaxLimitShow: !isNil(limit.MaxUpperBound),
      ResetDateTime: limit.Permanent?.ResetDateTime,
      Remain: Math.max(0, addAmounts(Max, -Current)),
      RestPercent: String(Current > 0 ? Math.min(100, Math.round((100 * Current) / Max)) : 0),
    });
  }

  /** A save changes more than the amount: a month's limit would count for each day. */
  get becomesDaily(): boolean {
    return this.Period !== ofDay;
  }

  /** Whatever its period was, a limit is saved as a permanent daily one. */
  toDto(tokenId: string, tokenType: LimitTokenType, form: CardLimitFormModel): CardLimitChange {
    return {
      TokenType: tokenType,
      TokenId: tokenId,
      LimitId: form.data.Id,
      LimitType: 'permanent',
      Max: String(form.getFormValue<number>('ChangeLimit') ?? 0),
      PeriodType: 'day',
      DayOfPeriod: '1',
      ResetDateTime: form.data.ResetDateTime,
      Unlimited: false,
    };
  }
}

export class CardLimitFormModel extends FormModel<CardLimitViewModel> {
  constructor(
    readonly data: CardLimitViewModel,
    /** Ends the labels of the two amounts. */
    private readonly _sign = '',
  ) {
    super(() => new CardLimitViewModel());
    this.initialize();
  }

  override fromModel(): void {
    // The controls are built from `data`.
  }

  override updateModel(): void {
    // `CardLimitViewModel.toDto` reads the form.
  }

  protected override getControls(): ControlModel[] {
    const { Period, Current, Max, MaxChangeLimit, MaxLimitShow } = this.data;
    const period = { label: 'Период обновления', readonly: true };
    const amount = (label: string) => ({
      label: `${label} ${this._sign}`,
      readonly: true,
      currency: '810',
    });
    return [
      new TextControlModel('Period', Period, period),
      new AmountControlModel('Current', Current, amount('Израсходовано')),
      new AmountControlModel('Max', Max, amount('Лимит')),
      new TextControlModel('ChangePeriod', 'Ежедневный', period),
      new AmountControlModel('ChangeLimit', Max, {
        ...(MaxLimitShow && { maxValue: MaxChangeLimit }),
        // For screen readers only.
        label: 'Новый лимит',
        showLabel: false,
        // An emptied field would be saved as 0, and stop the card.
        required: true,
        hideRequiredStar: true,
        currency: '810',
        showFastButton: false,
        autoFractionZero: false,
        decimalSeparator: ',',
        isIntegerOnly: true,
      }),
    ];
  }
}
