import { escapeMarkup } from '../markup/escape';
import { CurrencySign, PrintableCurrencySign } from '../requests/core-constants';
import { fromKopecks, inKopecks } from './kopecks';

export interface AmountParts {
  /** The roubles in groups of three digits: "-9 876". */
  whole: string;
  /** The kopecks without a separator, "00" when there are none. */
  fraction: string;
}

/**
 * The parts in which amounts are shown. A number is rounded to kopecks, half a kopeck going up; a
 * text, with a point or a comma before its fraction, is taken as the bank wrote it.
 */
export function amountParts(amount: number | string): AmountParts {
  const text =
    typeof amount === 'number' ? fromKopecks(Math.round(inKopecks(amount))).toFixed(2) : amount;
  const [whole, fraction] = text.split(/[.,]/);
  return { whole: groupDigits(whole || '0'), fraction: fraction || '00' };
}

/** Puts a blank before every three digits, counted from the right. */
export function groupDigits(digits: string): string {
  return digits.replace(/\B(?=(\d{3})+(?!\d))/g, ' ');
}

export interface MoneyLook {
  /** Text with the printable sign instead of markup. */
  plain: boolean;
  withFraction: boolean;
  separator: string;
  hideZeroFraction?: boolean;
}

/** The amount with its currency's sign; nothing for a value that is neither a number nor a text. */
export function writeMoney(
  amount: number | string | null | undefined,
  currency: string | number | null | undefined,
  look: MoneyLook,
): string | undefined {
  if (typeof amount !== 'number' && typeof amount !== 'string') return undefined;
  const parts = amountParts(amount);
  const fraction = spaced(parts.fraction);
  const shown = look.withFraction && !(look.hideZeroFraction && fraction.trim() === '00');
  const kopecks = shown ? look.separator + fraction : '';
  if (look.plain) {
    return (
      parts.whole +
      kopecks +
      (currency ? (printable(currency) ?? PrintableCurrencySign['Other']) : '')
    );
  }
  return (
    `<span>${escapeMarkup(parts.whole)}</span>` +
    (kopecks && `<span class='balance_kopek'>${escapeMarkup(kopecks)}</span>`) +
    (currency ? currencySignMarkup(currency) : '')
  );
}

/** The kopecks before a sign: two digits, or more, keep a blank between them and it. */
export function spaced(fraction: string): string {
  return fraction + (fraction.length === 1 ? '0' : ' ');
}

/** The element of a currency's sign. It holds the sign itself, which every font and screen reader knows. */
export function currencySignMarkup(currency: string | number): string {
  const markup = CurrencySign[currency] ?? CurrencySign['Other'];
  return markup.replace(/>[^<]*</, `>${printable(currency) ?? PrintableCurrencySign['Other']}<`);
}

function printable(currency: string | number): string | undefined {
  return PrintableCurrencySign[currency];
}
