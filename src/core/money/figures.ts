import { amountParts, groupDigits } from './amount-text';

type Figure = number | string | null | undefined;

/**
 * A sum without its currency: "1 234,50" of 1234.5, and "1 234" of a whole one. An empty value, and
 * a text that is no number, stay as they are.
 */
export function formatSum(value: Figure): string {
  const text = String(value ?? '');
  if (!number.test(text)) return text;
  const { whole, fraction } = amountParts(value as number | string);
  return Number(fraction) ? `${whole},${fraction.padEnd(2, '0')}` : whole;
}

/** Any other figure, with the digits that it has: "1 301,107" of 1301.107. */
export function formatFigure(value: Figure): string {
  const text = String(value ?? '');
  const [, whole, fraction] = number.exec(text) ?? [];
  if (!whole) return text;
  return groupDigits(whole) + (fraction ? `,${fraction}` : '');
}

const number = /^(-?\d+)(?:[.,](\d+))?$/;
