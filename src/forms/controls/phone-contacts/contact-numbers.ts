import { readPhone } from '@bank/ui-kit/masks/read-phone';

/**
 * "+7" and ten digits for a Russian number. Any other stays as it was saved, its plus included, so
 * that a phone field can tell it from a Russian one and refuse it.
 */
export function normalizeNumber(number: string): string {
  const digits = readPhone(number);
  return digits ? `+7${digits}` : number;
}

/** A contact's numbers, normalised, each once. */
export function removeDuplicates(numbers: readonly string[]): string[] {
  const byDigits = new Map<string, string>();
  for (const number of numbers.map(normalizeNumber)) {
    const digits = number.replace(/\D/g, '');
    if (digits && !byDigits.has(digits)) byDigits.set(digits, number);
  }
  return [...byDigits.values()];
}

/**
 * Whether a search finds a number, however the digits of either are grouped; "+7", "8" and "7" at
 * the beginning stand for each other.
 */
export function checkNumber(query: string, number: string): boolean {
  const [sought, bare] = [query, number].map((text) => text.replace(/[()\s-]/g, ''));
  const prefix = /^(\+7|8|7)/;
  if (!sought) return false;
  if (bare.includes(sought)) return true;
  if (!prefix.test(sought) || !prefix.test(bare)) return false;
  return bare.replace(prefix, '').startsWith(sought.replace(prefix, ''));
}
