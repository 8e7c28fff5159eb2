import { writeMoney } from '@bank/core/money/amount-text';

/** The amount with its currency's sign for the value column of detail lists: 9 876.50 ₽, or 9 876₽ for a whole one. */
export function AmountHtmlFormatter(
  amount: number | string | null | undefined,
  currency: string | number | null | undefined,
  withFraction = true,
  plain = false,
  separator = '.',
): string | undefined {
  return writeMoney(amount, currency, { plain, withFraction, separator, hideZeroFraction: true });
}
