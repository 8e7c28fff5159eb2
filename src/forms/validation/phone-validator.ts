import { ValidatorFn } from '@angular/forms';

/**
 * Eleven digits. `code` is what the field prints before its value, such as "+7". It stands apart
 * from the other validators, since the sign-in page needs no other.
 */
export function validatePhone(
  startsWith7 = false,
  prefix?: string | number,
  code = '',
): ValidatorFn {
  const start = String(prefix ?? (startsWith7 ? 7 : ''));
  const beginning = prefix ? ` и начинаться с "${prefix}"` : start && ` и начинаться с ${start}`;
  const message = `Телефон должен состоять из 11 цифр${beginning}`;
  return ({ value }) => {
    const typed = String(value ?? '');
    if (!typed) return null;
    const number = (code.replace(/\D/g, '') + typed).replace(/^\+/, '');
    return /^\d{11}$/.test(number) && number.startsWith(start) ? null : { phone: { message } };
  };
}
