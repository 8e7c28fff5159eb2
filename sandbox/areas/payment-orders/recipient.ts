import { bank } from '../../books/numbers.ts';

export type Direction =
  | 'INDIVIDUAL'
  | 'INDIVIDUAL_ENTREPRENEUR'
  | 'LEGAL'
  | 'INTRABANK_TRANSFERS'
  | 'GOVERNANCE2'
  | 'TAX_CUSTOM';

/** Whom an account belongs to can be read off its first digits. */
export function directionOf(bic: string, account: string): Direction {
  if (account.startsWith('031')) return 'TAX_CUSTOM';
  if (account.startsWith('03')) return 'GOVERNANCE2';
  if (/^(40817|423)/.test(account)) return bic === bank.bic ? 'INTRABANK_TRANSFERS' : 'INDIVIDUAL';
  return account.startsWith('40802') ? 'INDIVIDUAL_ENTREPRENEUR' : 'LEGAL';
}

/** The parts of a payment code, by their names; none for any other text. */
export function readCode(code: string): Record<string, string> | undefined {
  const [header, ...parts] = code.split('|');
  if (!/^ST0001\d$/.test(header.trim())) return undefined;
  return Object.fromEntries(parts.map((part) => part.split(/=(.*)/, 2)));
}
