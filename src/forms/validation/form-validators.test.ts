/*
 * Runs the form validators against tables of values and compares the text a client would read, not
 * the error objects. Each value goes through a real FormControl, whose first error is turned into
 * its message. A second group is mainly about validators that do more than judge a value: they
 * rewrite it, follow another control or put an error on a field of their group. The test functions
 * are not imported, so the runner has to provide them as globals.
 */
import { FormControl, FormGroup, ValidatorFn } from '@angular/forms';
import { DateLimitsValidator } from './date-limits-validator';
import { FormValidators, numberOnlyValidator } from './form-validators';
import { getValidatorErrorMessage } from './validator-messages';

/** What the client reads under a field labelled "Поле". */
function messageOf(validator: ValidatorFn, value: unknown): string | undefined {
  // Angular runs the validator while the control is being constructed, so the errors can be read
  // at once, without any setValue.
  const control = new FormControl(value, validator);
  // Only the first error counts. Without errors the list is empty, error stays undefined and so
  // does the result, which is what ok stands for.
  const [error] = Object.entries(control.errors ?? {});
  return error && getValidatorErrorMessage('Поле', ...error);
}

const ok = undefined;
/**
 * A date with a time but no zone is read as local time, whereas a bare date would be read as UTC
 * and could land on the day before.
 */
const day = (text: string): Date => new Date(`${text}T12:00`);
/**
 * Both limits lie at noon, yet 1 March at midnight has to pass, because the validator compares
 * whole days. 29.02 and 01.04 are the nearest days refused.
 */
const limits = new DateLimitsValidator(day('2024-03-01'), day('2024-03-31'), 'DD.MM.YYYY');
const wrongCard = 'Неверный номер карты';
const wrongPhone = 'Телефон должен состоять из 11 цифр';
const wrongInn = 'Неверный формат ИНН';
const uinLength = 'УИН должен состоять из 20 или 25 цифр, или 0.';
/**
 * In the statement case, 2024-05-01 less four months is 2024-01-01: a start on that day passes,
 * one on 2023-12-31 is a day too early.
 */
const period = (From: string, To: string) => ({ From: day(From), To: day(To) });

/**
 * A row holds a title, one validator and pairs of a value with the expected message. The validator
 * is built once per row and shared by its values. That is why the chosen item '12' appears twice:
 * a global pattern must not carry its position from one run into the next. In the row for the
 * smallest number, '1 000' is read as 1000 and '9,99' as 9.99, just below 10.
 */
const cases: [string, ValidatorFn, [unknown, string | undefined][]][] = [
  [
    'a card number',
    FormValidators.creditCardValidator,
    [
      ['4111111111111111', ok],
      ['5555555555554444', ok],
      ['2200000000000004', ok],
      ['2204000000000000000', ok],
      ['2720990000000000', ok],
      ['2205000000000000', wrongCard],
      ['2721000000000000', wrongCard],
      ['4111 1111 1111 1111', wrongCard],
    ],
  ],
  [
    'a card number with its check digit',
    FormValidators.creditCardLuhnAlgorithmValidator,
    [
      ['', ok],
      ['4111 1111 1111 1111', ok],
      ['4111 1111 1111 1112', wrongCard],
      ['номер', wrongCard],
    ],
  ],
  [
    'a card number without blanks',
    FormValidators.P2PcheckLuhn,
    [
      ['4111111111111111', ok],
      ['4111 1111 1111 1111', 'Неверный формат номера карты'],
    ],
  ],
  [
    'an e-mail',
    FormValidators.emailValidator,
    [
      ['', ok],
      ['maria.petrova@mail.example.ru', ok],
      ['m.a-b@example.ru', ok],
      ['maria@example', 'Проверьте правильность ввода E-mail'],
      ['мария@example.ru', 'Проверьте правильность ввода E-mail'],
      ['maria@-example.ru', 'Проверьте правильность ввода E-mail'],
    ],
  ],
  [
    'a password',
    FormValidators.passwordValidator,
    [
      ['123456', ok],
      ['secret1!', ok],
      [
        'secret',
        'Пароль должен быть длиной не менее 6 символов и содержать английские буквы и цифры.',
      ],
      [
        'пароль1',
        'Пароль должен быть длиной не менее 6 символов и содержать английские буквы и цифры.',
      ],
    ],
  ],
  [
    'a PIN',
    FormValidators.pinCodeValidator,
    [
      ['98a76', ok],
      ['987', 'Некорректный пин-код'],
    ],
  ],
  [
    'a length up to 3',
    FormValidators.minMaxLength(0, 3),
    [
      ['', ok],
      ['1234', 'Максимальная длина 3 символов'],
    ],
  ],
  ['a length from 3', FormValidators.minMaxLength(3, 0), [['12', 'Минимальная длина 3 символов']]],
  [
    'a length between',
    FormValidators.minMaxLength(2, 3),
    [['1', 'Поле "Поле" должно быть не менее 2 и не больше 3 символов']],
  ],
  [
    'a value that is new',
    FormValidators.notValueValidator(['a']),
    [
      ['b', ok],
      ['a', 'Введенное значение совпадает с уже имеющимся в списке оповещений'],
    ],
  ],
  [
    'a number that is not all zeros',
    FormValidators.notAllZero,
    [
      [null, ok],
      ['010', ok],
      ['000', 'Неверный формат'],
      ['', 'Неверный формат'],
    ],
  ],
  [
    'a chosen item',
    FormValidators.regexpSelectItem(/^\d+$/g),
    [
      [{ Value: '12' }, ok],
      [{ Value: '12' }, ok],
      [{}, ok],
      [{ Value: 'x' }, 'Неверный формат'],
    ],
  ],
  [
    'an expected value',
    FormValidators.getEqualsValidator(true, 'Согласитесь'),
    [
      [true, ok],
      [null, ok],
      [false, 'Согласитесь'],
    ],
  ],
  [
    'a smallest number',
    FormValidators.minNumber(10),
    [
      ['10,00', ok],
      ['1 000', ok],
      ['9,99', 'Поле "Поле" должно быть больше или равно 10'],
      [0, 'Поле "Поле" должно быть больше или равно 10'],
    ],
  ],
  [
    'a quantity',
    FormValidators.quantityValidator,
    [
      ['12', ok],
      ...['0', '-5', '012', '1.5', '+3'].map((text): [string, string] => [
        text,
        'Укажите корректное количество оказанных услуг',
      ]),
    ],
  ],
  [
    'a number',
    numberOnlyValidator,
    [
      ['1 000,5', ok],
      ['12 шт', ok],
      ['шт', 'Значение может быть только числом'],
    ],
  ],
  [
    'a date within limits',
    limits.isValidMinMaxDate(),
    [
      ['', ok],
      ['31.03.2024', ok],
      [new Date(2024, 2, 1), ok],
      ['31.02.2024', 'Недопустимый формат даты'],
      ['29.02.2024', 'Дата не может быть ранее, чем 01.03.2024'],
      ['01.04.2024', 'Дата не может быть позднее, чем 31.03.2024'],
    ],
  ],
  [
    'a period within limits',
    limits.isValidMinMaxDateRange(),
    [
      [period('2024-03-01', '2024-03-31'), ok],
      [{}, 'Недопустимый формат промежутка дат'],
      [period('2024-02-01', '2024-03-31'), 'Дата не может быть ранее, чем 01.03.2024'],
      [period('2024-03-01', '2024-04-01'), 'Дата не может быть позднее, чем 31.03.2024'],
    ],
  ],
  [
    'the period of a statement',
    FormValidators.statementDateError(),
    [
      [period('2024-01-01', '2024-05-01'), ok],
      [
        period('2023-12-31', '2024-05-01'),
        'Вы пытаетесь запросить выписку за недопустимый период. Пожалуйста, укажите период, не превышающий 4 месяцев',
      ],
    ],
  ],
  [
    'a phone',
    FormValidators.validatePhone(),
    [
      ['+79001112233', ok],
      ['12025550123', ok],
      ['9001112233', wrongPhone],
    ],
  ],
  [
    'a phone behind a printed +7',
    FormValidators.validatePhone(true, 7, '+7'),
    [
      ['9001112233', ok],
      ['900111223', `${wrongPhone} и начинаться с "7"`],
    ],
  ],
  [
    'a Russian phone',
    FormValidators.validatePhone(true),
    [['12025550123', `${wrongPhone} и начинаться с 7`]],
  ],
  [
    'a taxpayer number',
    FormValidators.innValidator,
    [
      ['7707083893', ok],
      ['500100732259', ok],
      ['0', ok],
      ['12345', ok],
      ['7707083894', wrongInn],
      ['500100732258', wrongInn],
      ['1', wrongInn],
      ['12', wrongInn],
    ],
  ],
  [
    'a payment identifier',
    FormValidators.checkUin(),
    [
      ['0', ok],
      ['18810'.padEnd(20, '1'), ok],
      ['18810'.padEnd(25, '1'), ok],
      ['', uinLength],
      ['12345', uinLength],
      ['0'.repeat(20), 'Все знаки УИН не могут одновременно принимать значение "0".'],
      ['1881O'.padEnd(20, '1'), 'УИН содержит недопустимые символы.'],
      [
        '1'.repeat(19).padEnd(25, '0'),
        'Знаки с 20 по 25 не могут одновременно принимать значение "0".',
      ],
    ],
  ],
];

describe.each(cases)('%s', (_, validator, values) => {
  it.each(values)('%j: %s', (value, message) => {
    // The whole text is compared, so rewording a message means changing it here as well.
    expect(messageOf(validator, value)).toBe(message);
  });
});

describe('validators that look further than their value', () => {
  it('leave only the digits of codes and cards in the control', () => {
    // 98a765 loses its letter, giving 98765, and is then cut to four digits. The validator calls
    // setValue itself, so the value is already changed once the constructor returns.
    expect(new FormControl('98a765', FormValidators.pinCodeValidator).value).toBe('9876');
    const card = new FormControl('4111 1111', FormValidators.creditCardLuhnAlgorithmValidator);
    // The correction does not depend on the verdict: 41111111 has a weighted sum of 18 and fails
    // the check, yet its blank is gone.
    expect(card.value).toBe('41111111');
  });

  it('check a repeated code again when the first one changes', () => {
    const first = new FormControl('1');
    // The validator's first run, during construction, subscribes to the other control; without it
    // the change below would go unnoticed.
    const second = new FormControl('1', FormValidators.getControlCompareValidator(first));
    expect(second.valid).toBe(true);
    first.setValue('2');
    expect(second.errors).toEqual({ equals: { message: 'Значения отличаются' } });
  });

  it('put the error of an expired card on its month', () => {
    // Months count from 0 here, so this is May 2025 and a card for 04/2025 is past. Only Date is
    // replaced; timers stay real.
    vi.useFakeTimers({ now: new Date(2025, 4, 10), toFake: ['Date'] });
    const month = new FormControl({ Value: '04' });
    const year = new FormControl({ Value: '2025' });
    const group = new FormGroup(
      { CardExpMonth: month, CardExpYear: year },
      FormValidators.validateExpireDate,
    );
    expect(month.errors).toEqual({ invalidExpData: true });
    // The validator returns null for the group, which is invalid only through its month.
    expect(group.valid).toBe(false);
    // A new year runs the group's validator again. 2026 is not the current year, and as
    // invalidExpData is the month's only error, it is cleared.
    year.setValue({ Value: '2026' });
    expect(group.valid).toBe(true);
    vi.useRealTimers();
  });

  // The refused rows each depart from the accepted first one in a single argument: the account's
  // ninth digit, the bank's last digit, or the bank number as a whole.
  it.each([
    ['40702810200000000001', '044525225', true],
    ['40702810300000000001', '044525225', false],
    ['40702810200000000001', '044525226', false],
    ['40702810200000000001', '', false],
  ])('tell whether account %s belongs to bank %s', (account, bik, belongs) => {
    expect(FormValidators.validateRsCheckSum(account, bik)).toBe(belongs);
  });
});
