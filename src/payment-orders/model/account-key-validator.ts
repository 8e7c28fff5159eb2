import { ValidatorFn } from '@angular/forms';
import { validateRsCheckSum } from '@bank/forms/validation/tax-and-account-numbers';

const wrongAccount = { check: { message: 'Проверьте правильность введённого счета' } };

/** An account of the treasury has no control key. */
export const isTreasuryAccount = (account: string): boolean => account.startsWith('03');

/** An account at a cash settlement centre of the Bank of Russia is keyed by its region. */
function keyedBy(bik: string, corrAccount: string): string {
  const isSettlementCentre = /^04.*00[01]$/.test(bik) && corrAccount === '0';
  return isSettlementCentre ? `0${bik.slice(4, 6)}` : bik;
}

/**
 * Whether the recipient's account belongs to the recipient's bank, by the account's control key.
 * The requisites of the bank are asked for at every check. Without a BIK there is nothing to hold
 * the account against.
 */
export function accountKeyValidator(
  bankOf: () => { bik?: string | null; corrAccount?: string | null },
): ValidatorFn {
  return ({ value }) => {
    const account = String(value ?? '').replace(/\s/g, '');
    const { bik, corrAccount } = bankOf();
    if (!account || isTreasuryAccount(account) || !bik) return null;
    return validateRsCheckSum(account, keyedBy(bik, corrAccount ?? '')) ? null : wrongAccount;
  };
}
