import { ValidatorFn } from '@angular/forms';

/**
 * A payment to the budget must be recognisable by something: UIN, payer's INN or document number.
 * `others` gives the other two, or nothing where the rule does not hold.
 */
export function zeroUinValidator(others: () => unknown[] | false): ValidatorFn {
  return ({ value }) => {
    const numbers = others();
    const isNameless = numbers && [value, ...numbers].every((number) => number === '0');
    return isNameless ? { zeroUinWithInnAndDocNum: true } : null;
  };
}
