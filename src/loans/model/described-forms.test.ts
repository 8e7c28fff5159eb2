import { ControlType, ExtraControlType } from '@bank/forms/model/control-type';
import { CreditAnketaFieldRecord, parseCreditAnketa, toPrefill } from './credit-anketa';
import { CreditRestructuringFormModel } from './credit-restructuring-form-model';
import { DescribedFormModel } from './described-form-model';
import { EarlyPayFormModel } from './early-pay-form-model';

const field = (NAME: string, TYPE: string, more: object = {}): CreditAnketaFieldRecord => ({
  PID: { NAME },
  PROPERTIES: { TYPE, EDIT: 1, ...more },
});
const when = (source: string, compare: unknown, ...targets: string[]) => ({
  СONDITIONS: targets.map((target) => ({ field: source, target, compare })),
});
const codes = (...list: string[]) => ({
  VALUELIST: Object.fromEntries(list.map((code) => [`№${code}`, code])),
});
const account = (ACCOUNTNO: string, VALUE: number, STATUS = 'OPEN') => ({
  ACCOUNTNO,
  STATUS,
  AMOUNT: { VALUE, CURRENCY: 810 },
});
const shown = (form: DescribedFormModel) => form.shownControls.map(({ Name }) => Name);

function earlyPay(fields: CreditAnketaFieldRecord[], prefill: object = { ERRORCODE: 0 }) {
  const form = new EarlyPayFormModel();
  form.initialize(parseCreditAnketa({ CREDITPROGRAM: fields }), toPrefill(prefill));
  return form;
}

function restructuring(fields: CreditAnketaFieldRecord[], prefill: object = {}, more: object = {}) {
  const form = new CreditRestructuringFormModel();
  form.initialize(parseCreditAnketa({ RESTRUCTPARAMS: fields, ...more }), toPrefill(prefill));
  return form;
}

describe.each([
  ['an early repayment', earlyPay],
  ['a restructuring', restructuring],
])('the form of %s', (_, build) => {
  const list = { VALUELIST: { Один: '1', Пусто: '' } };

  it.each([
    ['Integer', {}, '12a3', { Type: ControlType.Text, InputMode: 'decimal', CurrentValue: '123' }],
    ['String50', {}, 7, { MaxLength: 50, CurrentValue: '7' }],
    [
      'String200',
      { EDIT: 0, MANDATORY: 1 },
      '',
      { MaxLength: 200, Readonly: true, IsRequired: true },
    ],
    ['Date', {}, '2024-03-05', { CurrentValue: new Date(2024, 2, 5) }],
    ['Amount', {}, 1500.5, { ShowFastButton: false, CurrentValue: 1500.5 }],
    ['Select', list, '1', { ListItems: [{ Name: 'Один', Value: '1' }], CurrentValue: '1' }],
    ['RadioButton', list, null, { Items: [{ Label: 'Один', Model: '1' }], CurrentValue: null }],
    ['Checkbox', {}, null, { CurrentValue: false, Readonly: false, errors: { required: true } }],
    [
      'Checkbox',
      { TEXT: 'Условия' },
      null,
      { Readonly: true, ValidationReadonly: true, Detail: 'Условия' },
    ],
  ])('draws %s %j, prefilled with %j', (kind, more, value, expected) => {
    expect(
      build([field('A', kind, more)], { A: value, ERRORCODE: 0 }).getControl('A'),
    ).toMatchObject(expected);
  });

  it('follows the order of the fields, and leaves out kinds that it does not know', () => {
    const form = build([
      field('B', 'Date', { ORDER: 10 }),
      field('X', 'Slider'),
      field('A', 'Date', { ORDER: 9 }),
    ]);
    expect(shown(form).slice(0, 2)).toEqual(['A', 'B']);
    expect(form.getControl('X')).toBeNull();
  });

  it.each([
    ['EDIT', (form: DescribedFormModel) => !form.getControl('B').Readonly, true],
    ['MANDATORY', (form: DescribedFormModel) => !form.Valid, false],
    ['PREFILL', (form: DescribedFormModel) => shown(form).includes('B'), false],
  ])(
    'follows a condition on %s, but neither a prefill nor a cleared choice',
    (target, holds, atFirst) => {
      const form = build(
        [field('A', 'Select', codes('1', '2')), field('B', 'String50', when('A', '2', target))],
        { A: '2' },
      );
      const after = (value: string | null) => (form.setFormValue('A', value), holds(form));
      expect([holds(form), after('1'), after('2'), after(null), after('1')]).toEqual([
        atFirst,
        false,
        true,
        true,
        false,
      ]);
    },
  );

  it('compares without conversion', () => {
    const form = build([
      field('A', 'Select', codes('3')),
      field('B', 'Date', when('A', 3, 'PREFILL')),
    ]);
    form.setFormValue('A', '3');
    expect(shown(form)).not.toContain('B');
  });

  it('waits for photos that are still being made smaller', () => {
    const form = build([field('A', 'String50')], { A: '7', ERRORCODE: 0 });
    form.getControl('A')?.Control.markAsPending();
    expect(form.Valid).toBe(false);
    form.getControl('A')?.Control.updateValueAndValidity();
    expect(form.Valid).toBe(true);
  });
});

describe('an early repayment', () => {
  const KIND = 'ERALYPAYTYPE';
  const fields = [
    field('ACCOUNT', 'SelectProduct', { MANDATORY: 1 }),
    field(KIND, 'Select', codes('1', '3')),
    field('SUM', 'Amount', { MANDATORY: 1, ...when(KIND, '1', 'PREFILL') }),
    field('SUMALL', 'Amount', when(KIND, '3', 'PREFILL')),
    field('SUMPAY', 'Amount', when(KIND, '3', 'PREFILL')),
    field('NOTE', 'String50'),
    field('CONSENT', 'Checkbox'),
  ];
  const prefill = {
    ACCOUNT: [account('1', 100), account('2', 5000, 'OPEN:PRIMARY')],
    SUMPAY: 9000.01,
  };
  const filled = (values: object) => {
    const form = earlyPay(fields, prefill);
    for (const [name, value] of Object.entries({ NOTE: 'есть', CONSENT: true, ...values }))
      form.setFormValue(name, value);
    return form;
  };

  it.each([
    [{}, false, {}],
    [{ [KIND]: '1' }, false, { PAYTYPE: '1' }],
    [{ [KIND]: '1', SUM: 5000 }, true, { PAYTYPE: '1', PAYSUM: 5000 }],
    [{ [KIND]: '1', SUM: 5000.01 }, false, { PAYTYPE: '1', PAYSUM: 5000.01 }],
    [
      { [KIND]: '1', SUM: 500, ACCOUNT: '1' },
      false,
      { PAYTYPE: '1', PAYSUM: 500, PAYACCOUNTNO: '1' },
    ],
    [{ [KIND]: '1', SUM: 500, NOTE: '' }, false, { PAYTYPE: '1', PAYSUM: 500 }],
    [{ SUM: 7000, [KIND]: '3', NOTE: '' }, true, { PAYTYPE: '3', PAYSUM: 9000.01 }],
    [{ [KIND]: '3', CONSENT: false }, false, { PAYTYPE: '3', PAYSUM: 9000.01 }],
    [
      { [KIND]: '3', ACCOUNT: null },
      false,
      { PAYTYPE: '3', PAYSUM: 9000.01, PAYACCOUNTNO: undefined },
    ],
  ])('with %j may be sent: %s', (values, isComplete, sent) => {
    const form = filled(values);
    expect([form.isComplete, form.toDto()]).toEqual([isComplete, { PAYACCOUNTNO: '2', ...sent }]);
  });

  it('takes a sum that the account holds by now', () => {
    const form = filled({ [KIND]: '1', SUM: 6000 });
    const before = form.isComplete;
    form.renewFigures(toPrefill({ ACCOUNT: account('2', 9000) }));
    expect([before, form.isComplete, form.toDto().PAYACCOUNTNO]).toEqual([false, true, '2']);
  });

  it('unlocks all but the boxes when the bank knows nothing', () => {
    const form = earlyPay(
      [field('A', 'Amount', { EDIT: 0 }), field('B', 'Checkbox', { EDIT: 0 })],
      {},
    );
    expect(form.controls.map(({ Readonly }) => Readonly)).toEqual([false, true]);
  });
});

describe('a restructuring', () => {
  const WAR_PERIOD = 'Срок мобилизации / срок участия в СВО плюс 30 дней';
  const programme = () =>
    restructuring([
      field('PROGRAMCAUSE', 'Select', codes('1', '2', '5')),
      field('PROGRAMCAUSEOTHER', 'String200', {
        MANDATORY: 1,
        ...when('PROGRAMCAUSE', '5', 'VISIBLE'),
      }),
      field('PROGRAMTYPE', 'Select', codes('1', '2')),
      field('PROGRAMPERIOD', 'Select', codes('6')),
      field('PROGRAMPAY', 'Amount'),
      field('PROGRAMDATE', 'Date'),
    ]);

  beforeEach(() => vi.setSystemTime(new Date(2024, 2, 10, 12)));
  afterEach(() => vi.useRealTimers());

  it('fixes the programme of the mobilised, and frees it for another cause', () => {
    const form = programme();
    const [period, pay] = [form.getControl('PROGRAMPERIOD'), form.getControl('PROGRAMPAY')];
    form.setFormValue('PROGRAMPAY', 3000);
    form.setFormValue('PROGRAMCAUSEOTHER', 'Пожар');
    form.setFormValue('PROGRAMCAUSE', '1');
    form.setFormValue('PROGRAMCAUSE', '1');
    expect(form.toDto()).toEqual({
      PROGRAMCAUSE: '1',
      PROGRAMCAUSEOTHER: null,
      PROGRAMTYPE: '2',
      PROGRAMPERIOD: WAR_PERIOD,
      PROGRAMPAY: 0,
      PROGRAMDATE: '',
    });
    expect([period.Readonly, pay.Readonly, period.ListItems]).toMatchObject([
      true,
      true,
      [{ Visible: true }, { Visible: false }],
    ]);

    form.setFormValue('PROGRAMCAUSEOTHER', 'Пожар');
    form.setFormValue('PROGRAMCAUSE', '5');
    expect(form.toDto()).toMatchObject({
      PROGRAMCAUSEOTHER: 'Пожар',
      PROGRAMTYPE: '1',
      PROGRAMPERIOD: null,
      PROGRAMPAY: 3000,
    });
    expect([period.Readonly, pay.Readonly, period.ListItems.length]).toEqual([false, false, 1]);
  });

  it.each([
    ['1', new Date(2022, 8, 20), false],
    ['1', new Date(2022, 8, 21), true],
    ['2', new Date(2024, 2, 9), false],
    ['2', new Date(2024, 2, 10), true],
    ['2', null, false],
    // Only this cause shows the required field that is left empty.
    ['5', new Date(2024, 2, 10), false],
  ])('with the cause %s and the date %s is valid: %s', (cause, date, isValid) => {
    const form = programme();
    form.setFormValue('PROGRAMCAUSE', cause);
    form.setFormValue('PROGRAMDATE', date);
    expect(form.Valid).toBe(isValid);
  });

  it.each([
    [{ PROGRAMSALARY: 40_000, PROGRAMCOMMONSALARY: 30_000 }, '-25.0'],
    [{ PROGRAMCOMMONSALARY: 30_000, PROGRAMSALARY: 20_000 }, '50.0'],
    [{ PROGRAMCOMMONSALARY: 30_000 }, '100'],
    [{ PROGRAMCOMMONSALARY: 30_000, PROGRAMSALARY: 0 }, '100'],
    [{ PROGRAMSALARY: 0, PROGRAMCOMMONSALARY: 0 }, null],
    [{ PROGRAMSALARY: 40_000 }, null],
    [{ PROGRAMSALARY: 40_000, PROGRAMCOMMONSALARY: null }, '-100.0'],
  ])('makes of the incomes %j a change of %s', (incomes, change) => {
    const form = restructuring([
      field('PROGRAMSALARY', 'Amount'),
      field('PROGRAMCOMMONSALARY', 'Integer'),
      field('PROGRAMSALARYCHANGE', 'Integer'),
    ]);
    for (const [name, value] of Object.entries(incomes)) form.setFormValue(name, value);
    expect(form.toDto()['PROGRAMSALARYCHANGE']).toBe(change);
    expect(form.getFormValue('PROGRAMSALARYCHANGE')).toBe(change);
  });

  it.each([
    ['SURNAME', 'String50', 'Ёлкина-Smith2', 'Ёлкина-', true],
    ['MIDDLENAME', 'String50', 'Рашид оглы', 'Рашид оглы', true],
    ['LIVESTREET', 'String200', 'ул. 8 Марта, 5/2', 'ул. 8 Марта 5/2', true],
    ['PASSPORTDEPARTMENT', 'Integer', '770-094', '770094', true],
    ['PASSPORTNO', 'Integer', '4511', '4511', false],
    ['PHONEMOBILE', 'Phone', '9135551234', '9135551234', true],
    ['PHONEMOBILE', 'Phone', '913555', '913555', false],
  ])('masks %s (%s): %s', (name, kind, typed, sent, isValid) => {
    const form = restructuring([field(name, kind)], { [name]: typed });
    expect([form.toDto()[name], form.Valid]).toEqual([sent, isValid]);
  });

  it('sends a name without the blank that a phone has put behind it', () => {
    const form = restructuring([field('NAME', 'String50')]);
    const name = form.getControl('NAME');
    name?.setValue('Рашид ');
    name?.OnBlur.next(undefined);
    expect(form.toDto()['NAME']).toBe('Рашид');
  });

  it('sends a name that only the bank can write as it came', () => {
    const surname = field('SURNAME', 'String50', { EDIT: 0, MANDATORY: 1 });
    const form = restructuring([surname], { SURNAME: 'Smith' });
    expect([form.toDto()['SURNAME'], form.Valid]).toEqual(['Smith', true]);
  });

  it('sends the hidden fields that the bank has filled, and applies no condition to the borrower', () => {
    const form = restructuring(
      [field('A', 'Select', codes('1'))],
      { CONTRACTNO: '17-1', UNKNOWN: null },
      {
        CREDITPROGRAM: [field('CONTRACTNO', 'String50'), field('UNKNOWN', 'String50')],
        PERSONALDATA: [field('PHONE', 'Phone', when('A', '2', 'VISIBLE'))],
      },
    );
    form.setFormValue('A', '1');
    expect(form.toDto()).toStrictEqual({ PHONE: null, A: '1', CONTRACTNO: '17-1' });
    expect(form.shownControls).toMatchObject([
      { Type: ExtraControlType.Phone },
      { Name: 'A' },
      { Name: 'Files' },
    ]);
  });
});
