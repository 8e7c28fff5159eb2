import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { BankAmount } from '@bank/core/money/bank-amount';
import { CreditDetailModel } from './credit-detail-model';

/** One grace period of a credit card, ready to be drawn. Places on its line are in per cent. */
export interface GracePeriodView {
  title: string;
  isFirst: boolean;
  start: string;
  end: string;
  /** The day on which its debt is determined. */
  fixed: string;
  debtLabel: string;
  debt?: BankAmount;
  hint: string;
  elapsed: number;
  fixedAt: number;
}

const periods = [
  [1, 'Первый льготный период', 'Сумма задолженности по первому льготному периоду:'],
  [2, 'Второй льготный период', 'Сумма задолженности по второму льготному периоду:'],
  [3, 'Третий льготный период', 'Сумма задолженности по третьему льготному периоду:'],
  [4, 'Четвёртый льготный период', 'Сумма задолженности по четвёртому льготному периоду:'],
] as const;

/** The periods that have data. */
export function gracePeriodsOf(detail: CreditDetailModel): GracePeriodView[] {
  return periods
    .filter(([number]) => detail[`isGp${number}Info`])
    .map(([number, title, debtLabel]) => {
      const [start, end, fixed] = (['Start', 'End', 'Fix'] as const).map(
        (name) => detail[`Gp${number}${name}Date`],
      );
      return {
        title,
        isFirst: number === 1,
        start: formatDateDots(start),
        end: formatDateDots(end),
        fixed: formatDateDots(fixed),
        debtLabel,
        debt: detail[`Gp${number}Amount`],
        hint: `Определение задолженности: ${formatDateDots(fixed)}`,
        elapsed: onLine(Number(detail[`Gp${number}Percent`])),
        fixedAt: onLine((100 * (Number(fixed) - Number(start))) / (Number(end) - Number(start))),
      };
    });
}

function onLine(percent: number): number {
  return Math.min(100, Math.max(0, Math.round(percent) || 0));
}
