import { CreditProgramViewModel } from '../../model/credit-program-view-model';

/** The terms for which a schedule is asked. */
export interface ScheduleTerms {
  sum: string;
  term: string;
  rate?: string;
}

/** 11 342,57 */
export function inRussian(value: number | null | undefined): string {
  return (value ?? 0).toLocaleString('ru-RU');
}

/** The full cost of a loan, as the programme names it; empty without one. */
export function fullCostText({ minPskValue, maxPskValue }: CreditProgramViewModel): string {
  if (!maxPskValue) return '';
  return minPskValue ? `${minPskValue} - ${maxPskValue}%` : `до ${maxPskValue}%`;
}
