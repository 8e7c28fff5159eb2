import { addAmounts, parseAmount } from '@bank/core/money/kopecks';
import { formatMoneyText } from '@bank/core/money/text-format-utils';

/** What an operation takes from its source. */
export interface OperationSums {
  Sum: number | string | null | undefined;
  /** Absent when the bank names it later. */
  Fee?: number | string | null;
  Currency?: string | number;
  SumName?: string;
  TotalName?: string;
}

const money = (amount: number, currency?: string | number): string =>
  formatMoneyText(amount, currency || '810');

export function sumText({ Sum, Currency }: OperationSums): string {
  return money(parseAmount(Sum), Currency);
}

/** Nothing for a fee that is not known yet. */
export function feeText({ Fee, Currency }: Pick<OperationSums, 'Fee' | 'Currency'>): string {
  if (Fee === undefined) return '';
  const fee = parseAmount(Fee);
  return fee ? money(fee, Currency) : 'Без комиссии';
}

export function totalText({ Sum, Fee, Currency }: OperationSums): string {
  return money(addAmounts(parseAmount(Sum), parseAmount(Fee)), Currency);
}
