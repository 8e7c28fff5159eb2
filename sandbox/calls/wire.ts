import type { Currency, Kopecks } from '../books/records.ts';

/** Passwords, PINs and codes travel as `#bm#`, Base64 of the URI-encoded text, `#em#`. */
export function unwrapPassword(wrapped: string): string {
  const [, packed] = /^#bm#(.*)#em#$/s.exec(wrapped) ?? [];
  return packed === undefined ? '' : decodeURIComponent(atob(packed));
}

/** An amount as the bank's own services write it. */
export const money = (sum: Kopecks, currency: Currency = '810') => ({
  VALUE: sum / 100,
  CURRENCY: Number(currency),
});

/** An amount as the application sends it, a number or a text with a point or a comma. */
export function kopecksOf(value: unknown): Kopecks {
  const text = String(value ?? '')
    .replace(/\s/g, '')
    .replace(',', '.');
  return /^\d+(\.\d{1,2})?$/.test(text) ? Math.round(Number(text) * 100) : NaN;
}
