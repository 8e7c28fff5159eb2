/*
 * Builds the labelled rows that describe one deposit, ready for display. The constructor lists the
 * candidate rows in display order, helpers turn texts and amounts into the common row shape, and a
 * final filter keeps those that have something to tell. Rows are computed once from the deposit as
 * it stands, so its balance and details must be laid over it before the table is built.
 */
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { NounForms, pluralForm } from '@bank/core/dates/plural-form';
import { toArray } from '@bank/core/utils/object-utils';
import { isNil } from '@bank/core/utils/values';
import { NewMoneyTerms, RateStep } from './deposit-records';
import { DepositViewModel } from './deposit-view-model';
import { DepositAmount } from './deposit-volatile-info-model';

export interface DepositInfoRow {
  /** The label. */
  text: string;
  /** Amounts when `currency` is set, otherwise texts. */
  value: (string | DepositAmount)[];
  /**
   * Not sufficient alone: a row with an empty `value` is dropped even when this is true.
   */
  show: boolean;
  currency?: boolean;
  /** A hint for each entry of `value`. */
  valueItemDescription?: string[];
  /**
   * Set, like `currencyCode`, just by the row that tells the rate in steps.
   */
  newMoneys?: NewMoneyTerms;
  currencyCode?: string;
}

/** The rows of the page about a deposit; those without anything to say are left out. */
export class DepositInfoTableModel {
  readonly Items: DepositInfoRow[];

  /**
   * `full` adds the term, the current rate and the full account number. The current rate also
   * needs a known `Percent`, as its template would otherwise print "undefined%", and gives way to
   * the stepped row once `NewMoneys` is set.
   */
  constructor(deposit: DepositViewModel, full = false) {
    const { Currency, Percent, PercentHistory, NewMoneys } = deposit;
    // An unknown balance becomes 0 here, and `amountRow` then hides it.
    const own = (value?: number | null): DepositAmount => ({
      value: value ?? 0,
      currency: Currency,
    });
    const rows: DepositInfoRow[] = [
      textRow('Дата открытия', formatDateDots(deposit.CreateDate)),
      textRow('Дата закрытия', formatDateDots(deposit.CloseDate)),
      textRow('Срок вклада', deposit.DurationTitle, full),
      textRow('Пополнение', deposit.ReplenishDescription),
      textRow('Снятие', deposit.PartialConsumptionDescription),
      textRow('Досрочное завершение', deposit.EarlyDissolutionDescription),
      textRow('Выплата процентов', deposit.PercentPaymentDescription),
      textRow('Конверсионные операции', deposit.ConversionoperDescription),
      textRow('Продление', deposit.ProlongationDescription),
      textRow('Дата последнего начисления процентов', formatDateDots(deposit.ReplenishEndDate)),
      textRow('Текущая ставка', `${Percent}%`, full && !NewMoneys && !isNil(Percent)),
      amountRow('Сумма вклада', own(deposit.LegerBalance)),
      {
        ...amountRow(
          'Доступная сумма',
          own(deposit.AvailableBalance),
          deposit.ShowAvailableBalance,
        ),
        valueItemDescription: ['Доступная сумма для совершения операции'],
      },
      amountRow('Сумма пополнений', deposit.ReplenishSum),
      {
        text: 'Ставка',
        value: PercentHistory.map(stepText),
        show: !!NewMoneys,
        valueItemDescription: PercentHistory.map((step) => step.DESCRIPTION ?? ''),
        newMoneys: NewMoneys,
        currencyCode: Currency,
      },
      amountRow('Сумма начисленных процентов с момента открытия вклада', deposit.PercentSum),
      textRow('Полный номер счета', deposit.Id, full),
    ];
    this.Items = rows.filter(({ show, value }) => show && value.length > 0);
  }
}

function textRow(text: string, value: string | undefined, show = true): DepositInfoRow {
  return { text, value: toArray(value), show };
}

function amountRow(text: string, amount: DepositAmount, show = true): DepositInfoRow {
  // Zero hides the row whatever `show` says; a negative amount would stay.
  return { text, value: [amount], show: show && !!amount.value, currency: true };
}

const days: NounForms = [' дня', ' дня', ' дней'];

function stepText({ FROM, TO, VALUE }: RateStep): string {
  // A step without `TO` is open-ended, so its noun agrees with `FROM` instead. The forms bring
  // their own leading space: 90 becomes "90 дней".
  return TO
    ? `От ${FROM}  до ${TO}${pluralForm(TO, days)} - ${VALUE}%`
    : `От ${FROM} ${pluralForm(FROM, days)} до окончания - ${VALUE}%`;
}
