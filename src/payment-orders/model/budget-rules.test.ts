import { ProductModel } from '@bank/core/products/product-model';
import { TransactionTypeModel } from '@bank/core/products/transaction-type-model';
import { PaymentOrderRequestModel } from '@bank/payments/engine/model/payment-order-request-model';
import { BudgetRules } from './budget-rules';
import { codeItem, PaymentOrderTaxFormModel } from './payment-order-tax-form-model';

const TAX = '18210102010011000110';
const CUSTOMS = '15311009000011000180';
const ACCOUNT = '40817810500000000017';

const reasons = [
  { Code: '0', Title: 'Не указано' },
  ...['ТП', 'ЗД', 'ТР', 'АП'].map((Code) => ({ Code, Title: Code, Tags: ['tax'] })),
  { Code: '00', Title: 'Таможня', Tags: ['customs'] },
];

function budgetForm(values: Record<string, unknown> = {}): PaymentOrderTaxFormModel {
  const form = new PaymentOrderTaxFormModel(true);
  const TransactonType = new TransactionTypeModel({ OUTGOING: 1 });
  const product = { Id: '1', Number: ACCOUNT, Currency: '810', Status: 'open', TransactonType };
  form.setSrcProducts([Object.assign(new ProductModel(), product)]);
  form.initialize();
  form.groundList = reasons;
  form.groundListSelect = reasons.map(codeItem);
  form.setCurrencies(['810']);
  form.setVatRates(['0', '10', '20']);
  const rules = new BudgetRules(form);
  rules.follow();
  rules.checkAll();
  enter(form, values);
  return form;
}

function enter(form: PaymentOrderTaxFormModel, values: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(values)) form.setFormValue(name, value);
}

const read = (form: PaymentOrderTaxFormModel, ...names: string[]) =>
  names.map((name) => form.getFormValue<unknown>(name));
const locked = (form: PaymentOrderTaxFormModel, ...names: string[]) =>
  names.filter((name) => form.getControl(name)?.Readonly);
const wrong = (form: PaymentOrderTaxFormModel, ...names: string[]) =>
  names.filter((name) => form.getControl(name)?.Control.invalid);
const grounds = (form: PaymentOrderTaxFormModel) =>
  form.getControl('Ground')?.ListItems.map(({ Value }: { Value: string }) => Value);

describe('a payment to the budget', () => {
  it('needs nothing that a payment without taxes does not show', () => {
    const form = budgetForm();
    expect(read(form, 'TaxPay', 'Ground', 'Tax1')).toEqual([false, '0', '0']);
    expect(
      wrong(form, 'Ground', 'Tax1', 'Tax2', 'Tax3', 'taxTamozh', 'DocNumber', 'DocDate'),
    ).toEqual([]);
  });

  it.each([
    [TAX, ['ТП', 'ЗД', 'ТР', 'АП'], 'ТП'],
    [CUSTOMS, ['00'], '00'],
  ])('becomes a tax payment by its code %s', (Kbk, codes, ground) => {
    const form = budgetForm({ Kbk });
    expect([form.TaxPay, grounds(form), ...read(form, 'Ground')]).toEqual([true, codes, ground]);
  });

  it('follows a change of the code from the tax service to the customs', () => {
    const form = budgetForm({ Kbk: TAX, Ground: 'АП', DocDate: '05.03.2024' });
    enter(form, { Kbk: CUSTOMS });
    expect(read(form, 'Ground', 'Tax1', 'DocDate')).toEqual(['00', '0', '0']);
    expect(locked(form, 'Tax1', 'taxTamozh')).toEqual(['Tax1']);
  });

  it.each([
    ['МС', ['7', '07', '12'], ['13', '0']],
    ['05', ['1', '12'], ['13']],
    ['КВ', ['04'], ['05', '4']],
    ['ПЛ', ['02'], ['03']],
    ['ГД', ['00'], ['01']],
  ])('takes only the parts of the period %s', (Tax1, right, mistaken) => {
    const form = budgetForm({ Kbk: TAX, Tax1, Tax3: '2024' });
    const isWrong = (Tax2: string) => {
      enter(form, { Tax2 });
      return wrong(form, 'Tax2').length > 0;
    };
    expect([...right, ...mistaken].filter(isWrong)).toEqual(mistaken);
  });

  it('wants month and year together, and writes the month with two digits', () => {
    const form = budgetForm({ Kbk: TAX, Tax1: 'МС', Tax2: '5' });
    expect(wrong(form, 'Tax2', 'Tax3')).toEqual(['Tax3']);
    enter(form, { Tax3: '2024' });
    expect(form.toModel()).toMatchObject({
      FIELD_107: 'МС.05.2024',
      FIELD_107_ROLE: 'TAX_PERIOD',
    });
    enter(form, { Tax1: '0' });
    expect(form.toModel().FIELD_107).toBe('0');
    expect(locked(form, 'Tax2', 'Tax3')).toEqual(['Tax2', 'Tax3']);
  });

  it.each([
    ['ТП', ['0', '05.03.2024'], ['DocNumber']],
    ['ЗД', ['0', '0'], ['DocNumber', 'DocDate']],
    ['ТР', ['12', '05.03.2024'], []],
  ])('asks for the document of the ground %s', (Ground, values, closed) => {
    const form = budgetForm({ Kbk: TAX, Ground: 'АП', DocNumber: '12', DocDate: '05.03.2024' });
    enter(form, { Ground });
    expect(read(form, 'DocNumber', 'DocDate')).toEqual(values);
    expect(locked(form, 'DocNumber', 'DocDate')).toEqual(closed);
  });

  it('needs a date where the ground demands one, also after the type of the document is gone', () => {
    const form = budgetForm({ Kbk: TAX, Ground: 'ТР' });
    expect(wrong(form, 'DocDate')).toEqual(['DocDate']);
    enter(form, { PayerDocumentType: 'РШ', DocDate: '05.03.2024' });
    enter(form, { PayerDocumentType: null });
    expect([locked(form, 'DocDate', 'DocNumber'), wrong(form, 'DocDate')]).toEqual([
      ['DocNumber'],
      ['DocDate'],
    ]);
  });

  it.each([
    ['a month without its year', { Kbk: TAX, Tax1: 'МС', Tax2: '5' }, { TaxPay: false }],
    ['a wrong quarter', { Kbk: TAX, Tax1: 'КВ', Tax2: '7', Tax3: '2024' }, { TaxPay: false }],
    ['no customs code', { Kbk: CUSTOMS, taxTamozh: '' }, { TaxPay: false }],
    ['no customs code before a tax', { Kbk: CUSTOMS, taxTamozh: '' }, { Kbk: TAX }],
  ])('is not held up by %s in a field that has gone', (_, entered, change) => {
    const form = budgetForm(entered);
    const fields = ['Tax1', 'Tax2', 'Tax3', 'taxTamozh'];
    expect(wrong(form, ...fields)).not.toEqual([]);
    enter(form, change);
    expect(wrong(form, ...fields)).toEqual([]);
  });

  it('must be recognisable by UIN, INN or document', () => {
    const form = budgetForm({ Kbk: TAX, Uin: '0', Inn: '0' });
    expect(wrong(form, 'Uin')).toEqual(['Uin']);
    enter(form, { TaxPay: false });
    expect(wrong(form, 'Uin')).toEqual([]);
  });

  it.each([
    [{ FIELD_104: TAX, FIELD_106: 'ТП', FIELD_107: 'КВ.02.2024', FIELD_108: 'ПП;15' }],
    [{ FIELD_104: TAX, FIELD_106: 'АП', FIELD_107: '0', FIELD_108: '15' }],
    [{ FIELD_104: CUSTOMS, FIELD_106: '00', FIELD_107: '10702000', FIELD_108: '7' }],
  ])('comes out of a past order as it went in: %j', (fields) => {
    const form = budgetForm();
    const past = {
      ...fields,
      Amount: '1000',
      SourceAccount: ACCOUNT,
      IS_BUDGET_PAYMENT: true,
      FIELD_103: '770801001',
      FIELD_109: '05.03.2024',
      NDS_PERCENTAGE: '18',
      NDS_AMOUNT: '180',
    };
    form.fromModel(Object.assign(new PaymentOrderRequestModel(), past));
    // As the list of grounds does when it is drawn.
    enter(form, { Ground: fields.FIELD_106 });
    expect(form.toModel()).toMatchObject(past);
  });

  it('takes a past order without a period', () => {
    const form = budgetForm();
    const past = { IS_BUDGET_PAYMENT: true, FIELD_104: TAX, FIELD_107: null };
    form.fromModel(Object.assign(new PaymentOrderRequestModel(), past));
    expect(form.toModel().FIELD_107).toBe('0');
  });

  it('sends no budget fields without taxes, and none of an earlier choice', () => {
    const form = budgetForm({ Kbk: TAX, WithNds: true, Nds: '20', Amount: 100 });
    expect(form.toModel()).toMatchObject({ IS_BUDGET_PAYMENT: true, NDS_AMOUNT: '20' });
    enter(form, { Kbk: '0', TaxPay: false, Nds: '0' });
    const request = form.toModel();
    expect([request.IS_BUDGET_PAYMENT, request.FIELD_108, request.NDS_AMOUNT]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });
});
