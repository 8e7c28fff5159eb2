import { CoreConstants, PrintableCurrencySign } from '@bank/core/requests/core-constants';

/** The sign after an amount, by a currency's number or letters, or after a number of months. */
export function amountSign(code: string | undefined): string {
  if (!code) return '';
  if (code === 'month') return 'мес';
  const signs = PrintableCurrencySign;
  return signs[code] ?? signs[CoreConstants.BaseCode[code]] ?? signs['Other'];
}
