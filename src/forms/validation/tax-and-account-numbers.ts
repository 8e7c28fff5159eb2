import { ValidationErrors } from '@angular/forms';

const tenth = [2, 4, 10, 3, 5, 9, 4, 6, 8];
const eleventh = [7, ...tenth];
const twelfth = [3, ...eleventh];
const account = [7, 1, 3];

function weigh(digits: string, weights: readonly number[]): number {
  return weights.reduce((sum, weight, index) => sum + weight * Number(digits[index]), 0);
}

function checkDigit(digits: string, weights: readonly number[]): number {
  return (weigh(digits, weights) % 11) % 10;
}

/** The check digit of a company's taxpayer number. */
export function chekInn10(digits: string): boolean {
  return checkDigit(digits, tenth) === Number(digits[9]);
}

/** The two check digits of a person's taxpayer number. */
export function chekInn12(digits: string): boolean {
  return (
    checkDigit(digits, eleventh) === Number(digits[10]) &&
    checkDigit(digits, twelfth) === Number(digits[11])
  );
}

/** A taxpayer number: a company's, a person's, a foreign company's five characters, "0" or none. */
export function checkValidInn(text: string): boolean {
  if (text.length === 12) return chekInn12(text);
  if (text.length === 10) return chekInn10(text);
  return text.length === 5 || text === '0' || text === '';
}

/** Whether an account number belongs to the bank with this BIK, by the account's control key. */
export function validateRsCheckSum(accountNumber: string, bik: string | null | undefined): boolean {
  if (!bik) return false;
  const key = bik.slice(-3) + accountNumber;
  const weights = Array.from(key, (_, index) => account[index % account.length]);
  return key.length === 23 && weigh(key, weights) % 10 === 0;
}

const uinError = (message: string): ValidationErrors => ({ uin: { message } });

/**
 * What a payment identifier may not be: all zeros. `null` passes a value that needs no further
 * check, nothing leaves the verdict to the caller.
 */
export function checkCommonParams(
  value: string | null | undefined,
  allowZero = true,
): ValidationErrors | null | undefined {
  if (!value || (allowZero && value === '0')) return null;
  return value.length > 1 && /^0+$/.test(value)
    ? uinError('Все знаки УИН не могут одновременно принимать значение "0".')
    : undefined;
}

/** The identifier of a payment to the budget (УИН). */
export function findUinError(value: string | null | undefined): ValidationErrors | null {
  if (!value || (value !== '0' && value.length !== 20 && value.length !== 25)) {
    return uinError('УИН должен состоять из 20 или 25 цифр, или 0.');
  }
  const verdict = checkCommonParams(value);
  if (verdict !== undefined) return verdict;
  if (/\D/.test(value)) return uinError('УИН содержит недопустимые символы.');
  return value.slice(19) === '000000'
    ? uinError('Знаки с 20 по 25 не могут одновременно принимать значение "0".')
    : null;
}
