import { ValidatorFn } from '@angular/forms';
import { isNil } from '@bank/core/utils/values';
import { CreditPrefill } from '@bank/loans/model/credit-anketa';

/** The number that a field's text begins with: blanks don't count, and a comma is a point. */
export function readNumber(value: unknown): number | undefined {
  if (typeof value === 'number') return value;
  if (isNil(value) || value === '') return undefined;
  return parseFloat(String(value).replace(/\s/g, '').replace(',', '.'));
}

/** What the bank knows of the client as a number; 0 without one. */
export function numberFact(known: CreditPrefill, name: string): number {
  return Number(known.get(name) ?? 0) || 0;
}

/** Wants a number from `minimum` on. Only some keys have a message. */
export function isNumberValidatorCustom(minimum: number, key = 'invalidValue'): ValidatorFn {
  return ({ value }) => {
    const number = readNumber(value);
    if (number !== undefined && number >= minimum) return null;
    return { [key]: { [key]: minimum } };
  };
}
