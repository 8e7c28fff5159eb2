import { formatFigure, formatPercent } from '@bank/core/money/figures';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';

/** The terms for which a schedule is asked. */
export interface ScheduleTerms {
  sum: string;
  term: string;
  rate?: string;
}

/** The full cost of a loan, as the programme names it; empty without one. */
export function fullCostText({ minPskValue, maxPskValue }: CreditProgramViewModel): string {
  if (!maxPskValue) return '';
  const most = formatPercent(maxPskValue);
  return minPskValue ? `${formatFigure(minPskValue)} - ${most}` : `до ${most}`;
}
