/**
 * Amounts are decimal, numbers are binary: 0.1 + 0.2 is not 0.3, and 1.005 × 100 is less than
 * 100.5. So amounts are added, compared and rounded here, as whole kopecks.
 */

/**
 * The amount times 100, a part of a kopeck included. Fifteen digits are exact; what follows them is
 * noise of the binary form and goes.
 */
export function inKopecks(amount: number): number {
  return Number((amount * 100).toPrecision(15));
}

/** The amount in whole kopecks, half a kopeck going away from zero. */
export function toKopecks(amount: number): number {
  const kopecks = inKopecks(amount);
  return Math.sign(kopecks) * Math.round(Math.abs(kopecks)) + 0;
}

export function fromKopecks(kopecks: number): number {
  return kopecks / 100;
}

/** The amount without fractions of a kopeck, such as a computed fee or interest has. */
export function roundAmount(amount: number): number {
  return fromKopecks(toKopecks(amount));
}

/** The exact sum; an amount to take away comes with a minus. */
export function addAmounts(...amounts: readonly number[]): number {
  return fromKopecks(amounts.reduce((sum, amount) => sum + toKopecks(amount), 0));
}

/** Below zero when the first amount is smaller, 0 when they are the same to the kopeck, above zero when it is larger. */
export function compareAmounts(first: number, second: number): number {
  return toKopecks(first) - toKopecks(second);
}

/** Points or commas between groups of three digits: 5.678,90 or 1,234,567. */
const grouping =
  /^\d+(?:(?:\.\d{3})+(?=,)|(?:,\d{3})+(?=\.)|(?:\.\d{3}){2,}(?!\d)|(?:,\d{3}){2,}(?!\d))/;

/** Digits with their separators, without those that only group them. */
export function removeGrouping(digits: string): string {
  return digits.replace(grouping, (whole) => whole.replace(/[.,]/g, ''));
}

/**
 * The amount that a text begins with, as people type and paste it: with blanks of any kind, a comma
 * or a point before the kopecks, and a sign. Null when there is none.
 */
export function readAmount(text: string | null | undefined): number | null {
  const [, minus, written] = /^\+?([-−–]?)([\d.,]*)/.exec((text ?? '').replace(/\s/g, '')) ?? [];
  const amount = Number.parseFloat(removeGrouping(written).replace(',', '.'));
  if (Number.isNaN(amount)) return null;
  return minus && amount ? -amount : amount;
}

/** An amount that a form or the bank gives as a number or a text; 0 when it gives none. */
export function parseAmount(value: unknown): number {
  if (typeof value === 'number') return value || 0;
  return (typeof value === 'string' && readAmount(value)) || 0;
}
