/*
 * Rates, and what is computed with them, have four decimals and are exact: binary numbers would round
 * some halves down.
 */
const PLACES = 4;

type Figure = number | string;

/** A figure as whole units of its last decimal. */
interface Exact {
  units: bigint;
  places: number;
}

const powerOfTen = (places: number): bigint => 10n ** BigInt(places);

/** Nothing for a figure that is absent, zero or no plain decimal. */
function readExact(figure: Figure | null | undefined): Exact | undefined {
  const text = String(figure ?? '').replace(/\s/g, '');
  const [, whole, fraction = ''] = /^(\d+)(?:[.,](\d*))?$/.exec(text) ?? [];
  const units = BigInt((whole ?? '') + fraction);
  return units ? { units, places: fraction.length } : undefined;
}

function quotient(dividend: bigint, divisor: bigint): string {
  const rounded = (2n * dividend * powerOfTen(PLACES) + divisor) / (2n * divisor);
  const digits = String(rounded).padStart(PLACES + 1, '0');
  return `${digits.slice(0, -PLACES)},${digits.slice(-PLACES)}`;
}

/** Whether the bank exchanges at this rate: 0 is none. */
export function isRate(rate: Figure | null | undefined): rate is Figure {
  return !!readExact(rate);
}

/** "8000,0000"; nothing when either figure is absent or zero. */
export function multiplied(amount: Figure | null, rate: Figure | null | undefined) {
  const [first, second] = [readExact(amount), readExact(rate)];
  if (!first || !second) return undefined;
  return quotient(first.units * second.units, powerOfTen(first.places + second.places));
}

export function divided(amount: Figure | null, rate: Figure | null | undefined) {
  const [first, second] = [readExact(amount), readExact(rate)];
  if (!first || !second) return undefined;
  return quotient(first.units * powerOfTen(second.places), second.units * powerOfTen(first.places));
}

export function rateText(rate: Figure | null | undefined): string | undefined {
  return multiplied(1, rate);
}
