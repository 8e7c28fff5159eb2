/*
 * Turns a deposit product into labelled rows of its conditions, ready to be drawn. The constructor
 * builds all the rows in their display order, with `periodText` wording the rate steps and
 * `option` wording the yes-or-no conditions, and then drops the rows whose `value` is empty. An
 * empty array is therefore the way for a row to say that it has nothing to show. The rows are
 * built once and do not follow later changes of the product.
 */
import { NounForms, pluralForm } from '@bank/core/dates/plural-form';
import { isNil } from '@bank/core/utils/values';
import { DepositProductModel } from './deposit-product-model';
import { RateStep } from './deposit-records';

export interface DepositParameter {
  /** The label. */
  text: string;
  /** The row's key. */
  title: string;
  /** Texts; a number is an amount in the product's currency. */
  value: (string | number)[];
  description?: string;
  /** A hint for each entry of `value`. */
  valueItemDescription?: (string | undefined)[];
  /** The key of its icon. */
  cssClass: string;
}

/** What a client compares before opening a deposit; rows without a value are left out. */
export class DepositProductParametersModel {
  readonly Items: DepositParameter[];

  constructor(of: DepositProductModel) {
    // In the rate row the values and their hints are both mapped from `PercentHistory`, so they
    // match by index; filtering or sorting one without the other would put hints on the wrong
    // rates.
    const rows: DepositParameter[] = [
      {
        text: 'Процентная ставка',
        title: 'Percents',
        value: of.PercentHistory.map(periodText),
        description: of.PercentHistoryDescription,
        valueItemDescription: of.PercentHistory.map((period) => period.DESCRIPTION),
        cssClass: 'percents',
      },
      {
        text: 'Минимальная сумма вклада',
        title: 'MinRemain',
        value: isNil(of.MinRemain) ? [] : [Number(of.MinRemain)],
        cssClass: 'min-remains',
      },
      {
        text: 'Срок вклада',
        title: 'Duration',
        value: of.Duration ? [of.DurationTitle] : [],
        cssClass: 'duration',
      },
      option('Пополнение вклада', 'Replenish', of.Replenish, of.ReplenishDescription, 'replenish'),
      option(
        'Частичное снятие',
        'Partialconsumption',
        of.PartialConsumption,
        of.PartialConsumptionDescription,
        'patrial-consumption',
      ),
      option(
        'Досрочное завершение',
        'Earlydissolution',
        of.EarlyDissolution,
        of.EarlyDissolutionDescription,
        'early-dissolution',
      ),
      option(
        'Продление срока',
        'Prolongation',
        of.Prolongation,
        of.ProlongationDescription,
        'prolongation',
      ),
      option('Увеличение ставки', 'Incrate', of.Incrate, of.IncrateDescription, 'incrate'),
      option(
        'Конверсионные операции',
        'Conversionoper',
        of.Conversionoper,
        of.ConversionoperDescription,
        'conversion',
      ),
      option(
        'Капитализация вклада',
        'Capitalized',
        of.DepCapital,
        of.DepCapitalDescription,
        'capitalize',
      ),
    ];
    // Only the rates, the minimum and the term can drop out here, since `option` always gives a
    // text. A minimum of 0 is kept as a value, but a term of 0 days is not.
    this.Items = rows.filter(({ value }) => value.length > 0);
  }
}

/**
 * A condition that is not offered still gets its row, with "Нет", so the client sees that it was
 * considered.
 */
function option(
  text: string,
  title: string,
  isOffered: boolean,
  description: string | undefined,
  cssClass: string,
): DepositParameter {
  return { text, title, value: [isOffered ? 'Да' : 'Нет'], description, cssClass };
}

/**
 * The forms follow "от" and "до" and so stand in the genitive, where the second and third are
 * alike. Each brings its own leading space, because the templates below put none before it.
 */
const days: NounForms = [' дня', ' дней', ' дней'];

function periodText({ FROM, TO, VALUE }: RateStep): string {
  // A step from 1 to 91 at 5 reads "От 1 до 91 дня - 5%"; one from 92 without an end reads "От 92
  // дней до окончания - 5%". The noun agrees with the number right before it.
  return TO
    ? `От ${FROM} до ${TO}${pluralForm(TO, days)} - ${VALUE}%`
    : `От ${FROM}${pluralForm(FROM, days)} до окончания - ${VALUE}%`;
}
