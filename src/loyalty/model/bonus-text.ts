import { pluralForm } from '@bank/core/dates/plural-form';
import { formatSum } from '@bank/core/money/figures';

/** "2 750,50", and "2 750" for a whole number. */
export function bonusText(amount: number | string | undefined): string {
  return formatSum(amount || 0);
}

/** The form of "бонус" after a number. */
export function bonusWord(count: number): string {
  return Number.isInteger(count) ? pluralForm(count, ['бонус', 'бонуса', 'бонусов']) : 'бонусов';
}

/** "до 5%": a rate above 1 is the most that can be had. It stays as the bank wrote it. */
export function getTextOptionRate(rate: number | undefined): string {
  return `${Number(rate) > 1 ? 'до ' : ''}${rate ?? ''}%`;
}
