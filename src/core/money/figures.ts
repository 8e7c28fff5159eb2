import { amountParts } from './amount-text';

/**
 * A sum without its currency: "1 234,50" of 1234.5, and "1 234" of a whole one. An empty value, and
 * a text that is no number, stay as they are.
 */
export function formatSum(value: number | string | null | undefined): string {
  const text = String(value ?? '');
  if (!/^-?\d+([.,]\d+)?$/.test(text)) return text;
  const { whole, fraction } = amountParts(value as number | string);
  return Number(fraction) ? `${whole},${fraction.padEnd(2, '0')}` : whole;
}
