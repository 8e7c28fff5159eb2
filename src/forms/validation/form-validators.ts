import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { addCalendarMonths, daysBetween, isValidDate, startOfDay } from '@bank/core/dates/calendar';
import { formatDateDots } from '@bank/core/dates/date-format-utils';
import { passesLuhn } from './luhn';
import { validatePhone } from './phone-validator';
import {
  checkCommonParams,
  checkValidInn,
  chekInn10,
  chekInn12,
  findUinError,
  validateRsCheckSum,
} from './tax-and-account-numbers';
import { getValidatorErrorMessage } from './validator-messages';

// The lengths and first digits of the card networks, МИР (2200-2204) and both ranges of 5 and 2 included.
const cardNumber = new RegExp(
  [
    '4\\d{12}(\\d{3})?',
    '5[1-5]\\d{14}',
    '(222[1-9]|22[3-9]\\d|2[3-6]\\d\\d|27[01]\\d|2720)\\d{12}',
    '220[0-4]\\d{12,15}',
    '6(011|5\\d\\d)\\d{12}',
    '3[47]\\d{13}',
    '3(0[0-5]|[68]\\d)\\d{11}',
    '(2131|1800|35\\d{3})\\d{11}',
  ]
    .map((network) => `^${network}$`)
    .join('|'),
);

const emailName = "[\\w!#$%&'*+/=?^{|}~`-]+";
const emailLabel = '[a-z\\d]([a-z\\d-]*[a-z\\d])?';
const email = new RegExp(`^${emailName}(\\.${emailName})*@(${emailLabel}\\.)+${emailLabel}$`, 'i');

const isEmpty = (value: unknown): boolean =>
  value === null || value === undefined || (value as { length?: number }).length === 0;
const textOf = (value: unknown): string => (isEmpty(value) ? '' : String(value));
const digitsOf = (value: unknown): string => textOf(value).replace(/\D/g, '');

/** A validator that lets an empty value pass: the required check speaks of those. */
function check(key: string, passes: (text: string) => boolean): ValidatorFn {
  return ({ value }) => (isEmpty(value) || passes(String(value)) ? null : { [key]: true });
}

/** Corrects the value to its first four digits and reports what is still wrong. */
function fourDigits(key: string): ValidatorFn {
  return (control) => {
    if (isEmpty(control.value)) return null;
    const digits = digitsOf(control.value).slice(0, 4);
    if (digits !== control.value) control.setValue(digits);
    return digits.length === 4 ? null : { [key]: true };
  };
}

/** A value that begins with a number; blanks and a comma inside it are no fault. */
export const numberOnlyValidator: ValidatorFn = ({ value }) =>
  isEmpty(value) ||
  typeof value === 'number' ||
  !Number.isNaN(parseFloat(String(value).replace(/\s/, '').replace(',', '')))
    ? null
    : { numberOnly: {} };

/** The checks that forms put on their fields. */
export class FormValidators {
  static readonly getValidatorErrorMessage = getValidatorErrorMessage;
  static readonly checkValidInn = checkValidInn;
  static readonly chekInn10 = chekInn10;
  static readonly chekInn12 = chekInn12;
  static readonly validateRsCheckSum = validateRsCheckSum;
  static readonly checkCommonParams = checkCommonParams;

  static readonly creditCardValidator: ValidatorFn = ({ value }) =>
    cardNumber.test(textOf(value)) ? null : { invalidCreditCard: true };

  /** Leaves only the digits in the control. */
  static readonly creditCardLuhnAlgorithmValidator: ValidatorFn = (control) => {
    if (isEmpty(control.value)) return null;
    const digits = digitsOf(control.value);
    if (digits && digits !== control.value) {
      control.setValue(digits, {
        onlySelf: true,
        emitEvent: false,
        emitModelToViewChange: false,
      });
    }
    return passesLuhn(digits) ? null : { invalidCreditCard: true };
  };

  static readonly P2PcheckLuhn = check('P2PcheckLuhn', passesLuhn);

  static readonly emailValidator = check('invalidEmailAddress', (text) => email.test(text));

  /** Whether the password is good enough is for the server to say: older ones have digits only. */
  static readonly passwordValidator = check('invalidPassword', (text) =>
    /^(?=.*\d)[a-zA-Z\d@!#$%^&*]{6,100}$/.test(text),
  );

  static readonly passwordCodeValidator = fourDigits('invalidPasswordCode');
  static readonly pinCodeValidator = fourDigits('invalidPinCode');

  static readonly notAllZero: ValidatorFn = ({ value }) =>
    typeof value === 'string' && /^0*$/.test(value) ? { pattern: true } : null;

  /** How many services were rendered: a whole number above zero. */
  static readonly quantityValidator = check('quantityError', (text) => /^[1-9]\d*$/.test(text));

  static readonly innValidator = check('innCheckSum', checkValidInn);

  static checkUin(): ValidatorFn {
    return ({ value }) => findUinError(textOf(value));
  }

  /** For a group with select fields `CardExpMonth` and `CardExpYear`: the month carries the error. */
  static readonly validateExpireDate: ValidatorFn = (group) => {
    const month = group.get('CardExpMonth');
    const year = group.get('CardExpYear');
    if (!month || !year) return null;
    const today = new Date();
    const isPast =
      Number(year.value?.Value) === today.getFullYear() &&
      Number(month.value?.Value) < today.getMonth() + 1;
    const keys = Object.keys(month.errors ?? {});
    if (isPast) {
      if (!month.hasError('invalidExpData')) month.setErrors({ invalidExpData: true });
    } else if (keys.length === 1 && keys[0] === 'invalidExpData') {
      month.setErrors(null);
    }
    return null;
  };

  /** A length between both bounds; a bound of 0 is none. */
  static minMaxLength(min: number, max: number): ValidatorFn {
    return ({ value }) => {
      const { length } = textOf(value);
      if (length >= min && (!max || length <= max)) return null;
      if (!min) return { maxlength: { requiredLength: max } };
      if (!max) return { minlength: { requiredLength: min } };
      return { invalidMinMaxLength: { minLength: min, maxLength: max } };
    };
  }

  static notValueValidator(list: readonly unknown[] = []): ValidatorFn {
    return ({ value }) =>
      !isEmpty(value) && list.includes(value) ? { invalidNotValue: true } : null;
  }

  /** For select fields: the chosen item's value must fit the pattern. */
  static regexpSelectItem(pattern: RegExp | string): ValidatorFn {
    return ({ value }) =>
      value?.Value && String(value.Value).search(pattern) < 0 ? { pattern: true } : null;
  }

  static getEqualsValidator(expected: unknown, message: string): ValidatorFn {
    return ({ value }) => (isEmpty(value) || value === expected ? null : { equals: { message } });
  }

  /** For a field that repeats another one; it is checked again whenever the other one changes. */
  static getControlCompareValidator(
    other: AbstractControl,
    compare = (otherValue: unknown, ownValue: unknown): boolean => otherValue === ownValue,
  ): ValidatorFn {
    let isFollowing = false;
    return (control) => {
      if (!isFollowing) {
        isFollowing = true;
        other.valueChanges.subscribe(() => control.updateValueAndValidity());
      }
      return compare(other.value, control.value)
        ? null
        : { equals: { message: 'Значения отличаются' } };
    };
  }

  static boolValidator(expected: boolean): ValidatorFn {
    return ({ value }) => (value === expected ? null : { boolError: true });
  }

  static minNumber(min: number): ValidatorFn {
    return ({ value }) =>
      !isEmpty(value) && parseFloat(String(value).replace(/\s/g, '').replace(',', '.')) < min
        ? { minNumber: { requiredLength: min } }
        : null;
  }

  /** For values that carry their date in `jsdate`. */
  static minDateValidator(minDate: Date): ValidatorFn {
    return ({ value }) => {
      const date = value?.jsdate;
      if (!isValidDate(date) || !isValidDate(minDate) || startOfDay(date) >= startOfDay(minDate)) {
        return null;
      }
      return {
        invalidMinDate: { minDate: formatDateDots(minDate), valueDate: formatDateDots(date) },
      };
    };
  }

  /** For a period with `From` and `To`: the bank writes statements for four months at most. */
  static statementDateError(): ValidatorFn {
    return ({ value }): ValidationErrors | null =>
      isValidDate(value?.From) &&
      isValidDate(value?.To) &&
      daysBetween(value.From, addCalendarMonths(value.To, -4)) > 0
        ? {
            statementDateError: {
              message:
                'Вы пытаетесь запросить выписку за недопустимый период. Пожалуйста, укажите период, не превышающий 4 месяцев',
            },
          }
        : null;
  }

  static readonly validatePhone = validatePhone;

  static validatePhoneFromRegexp(pattern: RegExp | string, code?: string): ValidatorFn {
    return ({ value }) =>
      isEmpty(value) || (digitsOf(code) + value).search(pattern) >= 0
        ? null
        : { patternWithLabel: true };
  }
}
