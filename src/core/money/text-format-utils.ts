import { PrintableCurrencySign } from '../requests/core-constants';
import { amountParts, spaced, writeMoney } from './amount-text';

/** 9 876,50 ₽ as markup with the kopecks in an element of their own, or as plain text. */
export function formatMoneyHtml(
  amount: number | string | null | undefined,
  currency: string | number | null | undefined,
  withFraction = true,
  plain = false,
): string | undefined {
  return writeMoney(amount, currency, { plain, withFraction, separator: ',' });
}

/** 9 876,50 ₽ as plain text; a currency without a sign is written by its code. */
export function formatMoneyText(
  amount: number | string | null | undefined,
  currency: string | number | null | undefined,
  withMinus = true,
  withFraction = true,
  withCurrency = true,
): string {
  if (amount === null || amount === undefined) return '';
  const shown = typeof amount === 'number' && !withMinus ? Math.abs(amount) : amount;
  const { whole, fraction } = amountParts(shown);
  const sign = withCurrency ? (printableCurrencySign(currency) ?? currency ?? '') : '';
  return `${whole}${withFraction ? `,${spaced(fraction)}` : ''}${sign}`;
}

export function printableCurrencySign(
  currency: string | number | null | undefined,
): string | undefined {
  return PrintableCurrencySign[currency ?? ''];
}

/** 01:15 of 75 seconds; minutes go on past the hour. Empty for a negative count or none. */
export function formatMinutesSeconds(count: number | string | null | undefined): string {
  const seconds = Number.parseInt(String(count), 10);
  if (!(seconds >= 0)) return '';
  const two = (value: number): string => String(value).padStart(2, '0');
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`;
}

/**
 * +7 (999) 123-45-67 of a Russian number: its ten digits, alone or after +7, 7 or 8. Any other
 * number comes back as it is.
 */
export function formatPhone(phone: string | null | undefined): string | undefined {
  return (
    phone?.replace(/^(?:\+?7|8)?(\d{3})(\d{3})(\d{2})(\d{2})$/, '+7 ($1) $2-$3-$4') || undefined
  );
}

export function capitalize(text: string | null | undefined): string | undefined {
  if (!text) return undefined;
  const lower = text.toLowerCase();
  return lower.charAt(0).toUpperCase() + lower.slice(1);
}

/** "Анна-Мария" of "АННА-МАРИЯ". */
export function capitalizeName(name: string | undefined): string {
  return (name ?? '').toLowerCase().replace(/(?:^|-)./g, (start) => start.toUpperCase());
}
