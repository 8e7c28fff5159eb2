import type { Bank } from '../bank.ts';
import type { Area } from '../calls/area.ts';

interface Passport {
  isExpired: boolean;
  /** Of the pages handed in last: 0 none wait, 1 under check, 2 refused. */
  status: number;
}

export const UNDER_CHECK = 1;

const byClient = () => new Map<string, Passport>();

export function passportOf(bank: Bank, login: string): Passport {
  const all = bank.state(byClient);
  const passport = all.get(login) ?? { isExpired: false, status: 0 };
  all.set(login, passport);
  return passport;
}

export const passports: Area = {
  controls: {
    /** Lets a passport expire, or ends its check: `{ login, isExpired, status }`. */
    passport: (bank, { login, ...state }) => Object.assign(passportOf(bank, String(login)), state),
  },
};
