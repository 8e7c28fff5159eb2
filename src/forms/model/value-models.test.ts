/*
 * Pins down how the value models turn given numbers and texts into shown text, a sent value and
 * errors. Most tests build a model from a name, a value and options, then read `Control.value`,
 * `CurrentValue` and `errors`, so the work of the constructor is checked as well as that of later
 * calls. Tables run one body over many rows, with a new model for each row. In the longer tests
 * one model carries its options, product and bounds from step to step, so the order of the calls
 * is part of what is checked.
 */
import { AmountControlModel, AmountControlModelOptions } from './amount-control-model';
import { InputMaskOptions } from './input-mask-options';
import { NumberControlModel } from './number-control-model';
import { PhoneControlModel, PhoneControlModelOptions } from './phone-control-model';
import { MultiPaymentType, SubPaymentControlModel } from './sub-payment-control-model';
import { TextAreaControlModel } from './text-area-control-model';
import { TextControlModel } from './text-control-model';

const amount = (value?: number | string, options: AmountControlModelOptions = {}) =>
  new AmountControlModel('Amount', value, options);

describe('an amount', () => {
  // Each row holds the input, the text in the field and the number sent. Halves go up even where
  // the binary number lies a little lower: 1.005 must show 1,01, which a plain `toFixed(2)` would
  // make 1.00. A negative amount becomes 0, while a word without digits leaves the field empty and
  // still sends 0.
  it.each([
    [1500, '1 500,00', 1500],
    ['1500,50', '1 500,50', 1500.5],
    ['5.678,90', '5 678,90', 5678.9],
    [0, '0,00', 0],
    [1000000, '1 000 000,00', 1000000],
    [3300.2999999999997, '3 300,30', 3300.3],
    [0.1 + 0.2, '0,30', 0.3],
    [1.005, '1,01', 1.01],
    [-150, '0,00', 0],
    ['нет', '', 0],
  ])('of %s shows %s and sends %d', (value, shown, sent) => {
    const model = amount(value);
    expect([model.Control.value, model.CurrentValue]).toEqual([shown, sent]);
    // A later value must go the same way as the one given to the constructor. The cast only
    // satisfies the compiler: the rows with strings still pass strings.
    model.setValue(value as number);
    expect([model.Control.value, model.CurrentValue]).toEqual([shown, sent]);
  });

  // Fractions are cut, not rounded: 56789,678 gives 56789,67. `valueClear` turns the dot of "руб."
  // into a second comma, and `valueToString` keeps the first comma only, so 5,6,7 becomes 5,67. Of
  // 14 digits without a comma 13 stay, and a comma takes the place of the last one.
  it.each<[keyof AmountControlModel, string, unknown, AmountControlModelOptions?]>([
    ['valueClear', '2 345.6', '2345,6'],
    ['valueClear', '5 678,90 руб.', '5678,90,'],
    ['valueToString', '56789,678', '56789,67'],
    ['valueToString', '5,6,7', '5,67'],
    ['valueToString', '7.650,25', '7650,25'],
    ['valueToString', '8'.padEnd(14, '0'), `${'8'.padEnd(13, '0')},`],
    ['valueToString', '12,5', '12', { fractionSize: 0 }],
    ['valueToNumber', '2 345,60', 2345.6],
    ['valueToNumber', '12,', 12],
    ['valueToNumber', 'руб. 1500', 1500],
    ['valueSeparate', '1234567,8', '1 234 567,8'],
    ['setFraction', '12', '12,00'],
    ['setFraction', '12', '12', { autoFractionZero: false }],
    ['setFraction', '12,', '12,00'],
    ['setFraction', '10,0', '10,', { saveTrailingZeros: false }],
    ['hideZeroFraction', '12,00', '12'],
    ['hideZeroFraction', '2 345,60', '2 345,6'],
    ['setToInteger', '12,5', '12'],
  ])('%s of %s is %s', (operation, text, result, options) => {
    const model = amount(undefined, options);
    // The name may stand for any member, hence the cast to a function; `call` passes the model as
    // `this`.
    expect((model[operation] as (text: string) => unknown).call(model, text)).toBe(result);
  });

  it('keeps its bounds and added checks with every product', () => {
    // 600 lies above both balances' limits, so each step must report a maximum. The smaller of
    // option and balance counts: 100 against 500 gives 100, 1000 against 500 gives 500. Options
    // that bring only a label must drop neither the bound nor the added check.
    const model = amount(600, { maxValue: 500 });
    model.addValidators([() => ({ added: true })]);
    model.setOptions({ label: 'Сумма' });
    model.setProduct({ Balance: 100 }, true);
    expect(model.errors).toMatchObject({ added: true, maxValue: { maxValue: 100 } });
    model.setProduct({ Balance: 1000 }, true);
    expect(model.errors).toMatchObject({ added: true, maxValue: { maxValue: 500 } });
  });

  // Kopecks are cut, so 99.99 gives 99 and not 100. Noise of binary arithmetic must be gone before
  // the cut, or 2.9999999999999996 would end as 2.
  it.each([{ fractionSize: 0 }, { isIntegerOnly: true }])('with %j is cut', (options) => {
    expect(amount(99.99, options).CurrentValue).toBe(99);
    expect(amount(2.9999999999999996, options).CurrentValue).toBe(3);
  });

  it('goes by the product that it is taken from', () => {
    const model = amount(6000);
    // Flag and errors are compared together because they can differ, as the balance of 0 shows
    // below.
    const expectLimit = (isOver: boolean, errors: object | null): void =>
      expect([model.IsAmountOverlimit, model.errors]).toEqual([isOver, errors]);
    expectLimit(false, null);
    model.setProduct({ Currency: '810', Balance: '5 000,50' }, true);
    expectLimit(true, { maxValue: { maxValue: 5000.5 } });
    // Leaving the readonly state must not lose the limit that came with the product.
    model.setReadonly(false);
    expectLimit(true, { maxValue: { maxValue: 5000.5 } });
    model.setMaxValue();
    expect([model.CurrentValue, model.Currency]).toEqual([5000.5, '810']);
    // Without the second argument the amount is still marked as over the limit, but the control
    // gets no error.
    model.setProduct({ Balance: 0 });
    expectLimit(true, null);
    model.setProduct(null);
    expectLimit(false, null);
    model.setMaxValue();
    expect(model.Control.value).toBe('0,00');
  });
});

describe('a number', () => {
  it('is checked while disabled, also after a silent value and new bounds', () => {
    const model = new NumberControlModel('Count', 5, { maxValue: 10 });
    // The flag has to be on before the value changes, since the check by hand runs only then.
    // Angular itself does not validate a disabled control.
    model.ignoreEnableValidation = true;
    model.setEnableState(false);
    model.setValue(11, false);
    expect(model.ignoredEnableErrors).toEqual({ maxValue: { maxValue: 10 } });
    // New bounds must repeat the check without a new value: 11 breaks a maximum of 10 but fits 20.
    model.replaceOptions({ maxValue: 20 });
    expect(model.ignoredEnableErrors).toBeNull();
  });

  it('keeps its bounds, to the kopeck, and can be told to ignore them', () => {
    const options = { minValue: 10, maxValue: 99.999, dontValidateMaxValue: true };
    const model = new NumberControlModel('Count', '100,01', options);
    // The bound is rounded in the caller's own object, 99.999 to 100, so 100,01 is over it.
    // `dontValidateMaxValue` takes effect with `updateOptions`, not yet in the constructor, and
    // leaves the minimum in force.
    expect([options.maxValue, model.errors]).toEqual([100, { maxValue: { maxValue: 100 } }]);
    model.updateOptions();
    expect(model.errors).toBeNull();
    model.setValue('9');
    expect(model.errors).toEqual({ minValue: { minValue: 10 } });
  });

  // A sign or an exponent must not carry a value past the maximum, while a maximum of null sets no
  // limit.
  it.each([
    ['5', null, true],
    ['+9', 10, true],
    ['+999', 10, false],
    ['1e9', 10, false],
    ['Infinity', 10, false],
  ])('%s with the maximum %s is valid: %s', (value, maxValue, isValid) => {
    expect(new NumberControlModel('Count', value, { maxValue }).Control.valid).toBe(isValid);
  });

  it('becomes a number by force', () => {
    // The expression has no global flag, yet both letters must go: 1a2b gives the number 12. The
    // text is set on `Control` directly, so it does not pass through the model's `setValue`.
    const options = { forceRegexpReplaceMask: true, regexpReplaceMask: /\D/ };
    const model = new NumberControlModel('Count', null, options);
    model.Control.setValue('1a2b');
    expect(model.CurrentValue).toBe(12);
  });
});

describe('a text', () => {
  // Each value breaks exactly one rule. The pattern is given as text and so must match the whole
  // value; as a compiled expression without anchors it would accept 12a.
  it.each([
    [{ minLength: 3 }, 'аб', 'minlength'],
    [{ regexp: '\\d+' }, '12a', 'pattern'],
    [{ accbik: { check: () => false } }, '1', 'bikacc'],
  ])('with %j refuses %s', (options, value, key) => {
    expect(Object.keys(new TextControlModel('Text', value, options).errors ?? {})).toEqual([key]);
  });

  it('keeps its mask until the options take it off', () => {
    const model = new TextControlModel('Card', '', { tvMask: InputMaskOptions.CardMaskOptions });
    // Options without a `tvMask` key leave the mask alone; only a key that is present, here with
    // null, removes it.
    model.setOptions({ label: 'Карта' });
    expect(model.TvMask).not.toBeNull();
    model.replaceOptions({ tvMask: null });
    model.setValue('*4417');
    expect(model.CurrentValue).toBe('*4417');
  });

  it('judges every value alike by a global expression', () => {
    // With its global flag kept, the expression would stop at index 1 after testing 1 and begin
    // there with 2, finding nothing.
    const model = new TextControlModel('Text', '1', { regexp: /\d/g });
    model.setValue('2');
    expect(model.errors).toBeNull();
  });

  // A phone name without a mask gets the form +7 and ten digits, but `MPHONE` the bare ten. With a
  // mask, the mask does the reading. `Account` is no phone name, so its leading 8 stays. A number
  // field is cut to its length, 12345 to 123.
  it.each([
    ['Phone', '8 900 111-22-33', {}, '+79001112233'],
    ['MPHONE', '+7 900 111-22-33', { regexpReplaceMask: /\D/, maxLength: 10 }, '9001112233'],
    ['Phone', '89001112233', { tvMask: InputMaskOptions.PhoneMaskOptions }, '9001112233'],
    ['Account', '8 900 111-22-33', { regexpReplaceMask: /\D/ }, '89001112233'],
    ['Count', '12345', { inputType: 'number', maxLength: 3 }, '123'],
    [
      'Card',
      '4111111111111111',
      { tvMask: InputMaskOptions.CardMaskOptions },
      '4111 1111 1111 1111',
    ],
  ])('named %s takes %s with %j as %s', (name, given, options, taken) => {
    const model = new TextControlModel(name, given, options);
    expect([model.CurrentValue, model.Control.value]).toEqual([taken, taken]);
  });
});

it('a phone completes the options that it was given', () => {
  const options: PhoneControlModelOptions = { inputType: 'text', label: 'Телефон' };
  const model = new PhoneControlModel('Phone', '79001112233', options);
  // The constructor writes into the object it was given: the type `text` is replaced by `tel`, and
  // a mask is added.
  expect([options.inputType, options.tvMask?.mask]).toEqual(['tel', '+9 (999) 999-99-99']);
  expect([model.Type, model.InputType, model.CurrentValue, model.errors]).toEqual([
    'Phone',
    'tel',
    '79001112233',
    null,
  ]);
  // A number that was begun but not finished is an error, whereas the lone 7 below is none.
  model.setValue('7900');
  expect(model.errors).toHaveProperty('phone');
  expect(new PhoneControlModel('Phone', '7').errors).toBeNull();
});

it('a text without line breaks keeps the words of copied lines apart', () => {
  const lines = 'ООО «Ромашка\r\nи партнёры»\n';
  // A run of line breaks becomes one blank rather than nothing, and the break at the end leaves no
  // blank behind.
  const model = new TextAreaControlModel('Note', lines, { regexpReplaceMask: /[\r\n]+/ });
  expect(model.CurrentValue).toBe('ООО «Ромашка и партнёры»');
  expect(new TextAreaControlModel('Note', lines, {}).CurrentValue).toBe(lines);
});

it('a long text is refused beyond its length', () => {
  const model = new TextAreaControlModel('Note', '1234', { maxLength: 3 });
  expect(model.errors).toHaveProperty('maxlength');
});

describe('the amount of a bill', () => {
  // Each `Value` is its key in lower case, so an expected result shows which entry it came from.
  const bill = (defaultValue: string, keys: string[]) =>
    new SubPaymentControlModel({
      info: keys.map((AddInfoKey) => ({ AddInfoKey, Value: AddInfoKey.toLowerCase() })),
      name: 'Вода',
      account: '12',
      billType: MultiPaymentType.POST_PAY,
      index: 1,
      options: {},
      defaultValue,
    });

  it('is not paid when the bill is overpaid, whatever becomes of its marks', () => {
    const model = bill('-150,00', ['SumSTrs']);
    expect([model.Name, model.Label, model.CurrentValue]).toEqual(['SubPayment1', 'Вода (12)', 0]);
    let changes = 0;
    model.ValueChanges.subscribe(() => changes++);
    // Each mark reports one change although it is set to false, and neither may bring back the
    // negative sum.
    model.deleted = false;
    model.unavailable = false;
    expect([model.CurrentValue, changes]).toEqual([0, 2]);
  });

  it('takes its place among the fields of payment and template', () => {
    const field = (FIELDID: string, FIELDNAME: string, FIELDVALUE: string | number) => ({
      FIELDID,
      FIELDNAME,
      FIELDVALUE,
    });
    // The payment leaves the sum out and numbers the rest without a gap. The template puts the
    // current 12.5 in the sum's old place, or last if the bill has no such entry.
    const model = bill('10', ['A', 'SumSTrs', 'B']);
    model.setValue(12.5);
    expect(model.toAddInfoModel()).toEqual([field('1', 'A', 'a'), field('2', 'B', 'b')]);
    expect(model.toTemplateInfoModel()).toEqual([
      field('1', 'A', 'a'),
      field('2', 'SumSTrs', 12.5),
      field('3', 'B', 'b'),
    ]);
    expect(bill('10', ['A']).toTemplateInfoModel()).toEqual([
      field('1', 'A', 'a'),
      field('2', 'SumSTrs', 10),
    ]);
    expect(model.toVendorAttributes()[1]).toEqual({ Name: 'SumSTrs', Value: 'sumstrs' });
  });
});
