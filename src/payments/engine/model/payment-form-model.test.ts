import { of } from 'rxjs';
import { fieldRecord, payingAccount, vendorRecord } from '../testing/vendor-records';
import { MultiStepPaymentFormModel } from './multi-step-payment-form-model';
import { MultiStepVendorModel } from './multi-step-vendor-model';
import { confirmationOf } from './payment-confirmation-data';
import { PaymentFormModel } from './payment-form-model';
import { fieldText, headerFieldOf, setFieldText } from './vendor-field-control';
import { VendorModel } from './vendor-model';
import { VendorPaymentModel } from './vendor-payment-model';
import { VendorFieldRecord, VendorRecord } from './vendor-records';

function formOf(record: VendorRecord): PaymentFormModel {
  const form = new PaymentFormModel('Direct||water', '', true);
  form.initStepOne(new VendorModel(record));
  return form;
}

function toStepTwo(form: PaymentFormModel, ...balances: number[]): void {
  form.Prefilled = true;
  form.setSrcProducts(balances.map((balance, at) => payingAccount(`4081${at}`, balance)));
  form.initStepTwo();
}

const entries = (values: Record<string, string>) =>
  Object.entries(values).map(([AddInfoKey, Value]) => ({ AddInfoKey, Value }));

const saved = (values: Record<string, string>, more: Partial<VendorPaymentModel> = {}) =>
  Object.assign(new VendorPaymentModel(), more, {
    VendorAttributes: Object.entries(values).map(([Name, Value]) => ({ Name, Value })),
  });

describe("a vendor's field", () => {
  it.each<[VendorFieldRecord['Properties'], string]>([
    [{ Type: 'Date' }, '31.03.2026'],
    [{ Type: 'Period' }, '2026030120260331'],
    [{ Type: 'Int' }, '0042'],
    [{ Type: 'MaskList', ValuesToSelect: [{ label: 'Да', value: '1' }] }, '1'],
    [{ RegularExpression: '^(\\d+$' }, 'an expression that does not compile checks nothing'],
  ])('%j gives back the text that a code or a template has put in', (record, text) => {
    const fromCode = formOf(vendorRecord([fieldRecord('A', { ...record, QRValue: text })]));
    const fromTemplate = formOf(vendorRecord([fieldRecord('A', record)]));
    setFieldText(fromTemplate.getControl('A'), text);
    for (const form of [fromCode, fromTemplate]) {
      expect([fieldText(form.GenericControls[0]), form.Valid]).toEqual([text, true]);
    }
  });

  it('goes to the vendor as a period of sixteen digits, and to the client as two dates', () => {
    const period = { Type: 'Period', QRValue: '01.03.2026-31.03.2026' };
    const form = formOf(vendorRecord([fieldRecord('A', period)]));
    expect(headerFieldOf(form.GenericControls[0])).toEqual({
      name: 'A',
      value: '2026030120260331',
      description: '01.03.2026 - 31.03.2026',
    });
  });

  const integer = { InterfaceType: '%Integer' };
  const contract = { RegularExpression: '^\\d{8}$', MaxLength: 8 };
  it.each<[VendorFieldRecord['Properties'], string, string, boolean]>([
    [integer, '№ 40 817', '40817', true],
    [{ RegularExpression: '[0-9]+' }, 'л/с 40-817, Иванов', '40817', true],
    [{ RegularExpression: '^([А-Я]{2}|\\d{2})\\d{3}$', MaxLength: 5 }, '№ 40817', '40817', true],
    [{ InterfaceType: '%Number_Phone' }, '+7 (900) 111-22-33', '79001112233', true],
    [{ RegularExpression: '^\\+7\\d{3}$', ...integer }, '+7900', '+7900', true],
    [{}, ' 40 817 ', '40 817', true],
    [{ RegularExpression: '^\\d{7}(-\\d)?$' }, '1234567-8', '1234567-8', true],
    [{ RegularExpression: '^[0-9-]{7,9}$' }, 'л/с 1234567-8', '1234567-8', true],
    [{ RegularExpression: '^\\d{4}( \\d{6})?$' }, '4512 123456', '4512 123456', true],
    [{ RegularExpression: '^\\d{7,8}(-\\d\\d)?$' }, '1234567-8', '1234567-8', false],
    [{ RegularExpression: '^[\\d-]{8,9}$' }, '№ 1234 5678', '12345678', true],
    [{ RegularExpression: '^\\S{8}$' }, '1234 5678', '12345678', true],
    [contract, '500 руб договор 12345678', '500 руб договор 12345678', false],
    [{ RegularExpression: '\\d+' }, '1234ю5', '1234ю5', false],
    [integer, '1234ю5', '1234ю5', false],
    [contract, '123456789', '123456789', false],
  ])(
    '%j makes of the copied text "%s" "%s", which is right: %s',
    (record, text, taken, isRight) => {
      const form = formOf(vendorRecord([fieldRecord('A', record)]));
      const [control] = form.GenericControls;
      // Key by key, too: no sign may go that parts two numbers in the end.
      for (const key of text) setFieldText(control, fieldText(control) + key);
      const typed = fieldText(control);
      setFieldText(control, text);
      control.OnBlur.next(undefined);
      expect([fieldText(control), form.Valid]).toEqual([taken, isRight]);
      if (taken === text) expect(typed).toBe(text);
    },
  );

  it.each<[string, VendorFieldRecord['Properties'], string, string]>([
    ['PhoneNumber', { RegularExpression: '^\\d{10}$' }, '8 900 111-22-33', '9001112233'],
    ['PhoneNumber', { RegularExpression: '^\\d{11}$' }, '89001112233', '89001112233'],
    ['PhoneNumber', { RegularExpression: '^7\\d{10}$' }, '89001112233', '79001112233'],
    ['PhoneNumber', { InterfaceType: '%Number_Phone' }, '+7 900 111-22-33', '79001112233'],
    ['PhoneNumber', { MaxLength: 11 }, '89001112233', '89001112233'],
    ['PhoneNumber', {}, '89001112233', '+79001112233'],
    ['MPHONE', { RegularExpression: '^7\\d{10}$' }, '89001112233', '79001112233'],
    ['MPHONE', {}, '89001112233', '9001112233'],
  ])('%s with %j takes the phone "%s" as "%s"', (name, record, text, taken) => {
    const form = formOf(vendorRecord([fieldRecord(name, record)]));
    const [control] = form.GenericControls;
    setFieldText(control, text);
    expect([fieldText(control), form.Valid]).toEqual([taken, true]);
    setFieldText(control, '');
    for (const key of text) setFieldText(control, fieldText(control) + key);
    expect([fieldText(control), form.Valid]).toEqual([taken, true]);
  });

  it('asks for a required number, and sends no zero in its place', () => {
    const form = formOf(vendorRecord([fieldRecord('A', { Type: 'Int' })]));
    expect([fieldText(form.GenericControls[0]), form.Valid]).toEqual(['', false]);
    setFieldText(form.getControl('A'), '0');
    expect([fieldText(form.GenericControls[0]), form.Valid]).toEqual(['0', true]);
  });
});

describe('a single payment', () => {
  const record = vendorRecord([
    fieldRecord('SumSTrs', { NPP: 9 }),
    fieldRecord('FIO', { NPP: 3, Required: false, Direction: '1' }),
    fieldRecord('ADR', { NPP: 4, Required: false, Direction: '1' }),
    fieldRecord('KIND', {
      NPP: 2,
      Type: 'MaskList',
      ValuesToSelect: [{ label: 'Вода', value: '7' }],
    }),
    fieldRecord('LS', { NPP: 1, RegularExpression: '^\\d+$' }),
  ]);
  const visible = (form: PaymentFormModel) =>
    form.GenericControls.filter(({ Visible }) => Visible).map(({ Name }) => Name);

  function checked(...balances: number[]): PaymentFormModel {
    const form = formOf(record);
    form.fromModel(saved({ LS: '12', KIND: '7' }, { SourceAccount: '40811' }));
    form.setPrefilledFormByStep('1');
    form.addInfo(entries({ FIO: 'Иванов', SumSTrs: '150,1' }));
    toStepTwo(form, ...balances);
    return form;
  }

  it('asks for the required fields first, and sends all of them without a sum', () => {
    const form = formOf(record);
    form.setFormValue('LS', '1.5');
    expect([visible(form), form.Valid, form.toVXModel().sum]).toEqual([['LS', 'KIND'], false, '0']);
    expect(form.toVXModel().fields.slice(0, 2)).toEqual([
      { FIELDID: '1', FIELDNAME: 'LS', FIELDVALUE: '1.5' },
      { FIELDID: '2', FIELDNAME: 'KIND', FIELDVALUE: '' },
    ]);
  });

  it('then moves them into the header and offers what the vendor has told', () => {
    const form = checked(9000, 9000);
    expect(visible(form)).toEqual(['FIO']);
    expect(form.paymentHeaderModel?.fields).toEqual([
      { name: 'LS', value: '12' },
      { name: 'KIND', value: '7', description: 'Вода' },
    ]);
    form.updateCommission('0,2');
    expect([form.TotalSum, form.Currency, form.toVXModel().sum]).toEqual([150.3, '810', '150.10']);
    expect(form.toModel()).toMatchObject({ Amount: '150.30', SourceAccount: '40811' });
    expect(form.toModel(true).Amount).toBe('150.1');
  });

  it.each([
    [9.99, false, false],
    [10, true, true],
    [300, true, true],
    [300.01, false, true],
    [5000.01, false, false],
  ])(
    'with 300 on the account, %s can be paid: %s, and saved: %s',
    (amount, isPayable, isSavable) => {
      const form = checked(300);
      form.setFormValue('Amount', amount);
      expect([form.Valid, form.isTemplateValid()]).toEqual([isPayable, isSavable]);
    },
  );

  it('forgets debt and fee on the way back, since the next account may be another', () => {
    const form = checked(9000);
    form.updateCommission(5);
    form.revertFormToInitStep();
    form.fillPrefilledFormByStep('1');
    expect([visible(form), form.getFormValue('LS'), form.SumStr]).toEqual([
      ['LS', 'KIND'],
      '12',
      undefined,
    ]);
    expect(form.getFormValue('FIO')).toBe('');
    toStepTwo(form, 9000);
    expect([form.getFormValue('Amount'), form.TotalSum]).toEqual([0, 0]);
  });

  it('is still made from the account that the client has chosen after a step back', () => {
    const form = checked(9000, 9000, 9000);
    expect(form.toModel().SourceAccount).toBe('40811');
    form.setFormValue('SrcProduct', form.SrcProducts[2]);
    form.revertFormToInitStep();
    toStepTwo(form, 9000, 9000, 9000);
    expect(form.toModel().SourceAccount).toBe('40812');
  });

  it('is made from no other account in the place of one that can make no payments', () => {
    const form = formOf(record);
    form.SourceAccount = '40840';
    form.Prefilled = true;
    const dollars = Object.assign(payingAccount('40840', 9000), { TransactonType: undefined });
    form.setSrcProducts([payingAccount('40810', 9000), dollars]);
    form.initStepTwo();
    expect(form.toModel().SourceAccount).toBeUndefined();
    form.setFormValue('SrcProduct', form.SrcProducts[0]);
    expect(form.toModel().SourceAccount).toBe('40810');
  });

  it('waits for its own account among products that have not come, and takes no other one meanwhile', () => {
    const [account, own] = [payingAccount('40810', 9000), payingAccount('42301', 9000)];
    const whole = { AllProducts: [account, own] };
    const missing = { names: 'вклады', retry$: of(whole) };
    const form = formOf(record);
    form.fromModel(saved({}, { SourceAccount: '42301' }));
    form.Prefilled = true;
    form.offerProducts({ AllProducts: [account], missing });
    form.initStepTwo();
    const source = form.SrcControl;
    expect([source?.CurrentValue, source?.Missing?.text]).toEqual([
      null,
      'Не удалось загрузить источник *2301',
    ]);
    form.setFormValue('SrcProduct', account);
    expect(source?.Missing?.text).toBe('Не удалось загрузить вклады');
    const retry$ = source?.Missing?.retry$;
    retry$?.subscribe();
    expect(source?.CurrentValue).toBe(account);
    form.setFormValue('SrcProduct', null);
    retry$?.subscribe();
    expect([source?.CurrentValue, source?.Missing]).toEqual([own, undefined]);

    // What is still on its way joins the choice by itself.
    form.offerProducts({ AllProducts: [account], missing: { ...missing, isComing: true } });
    expect([source?.ListItems, source?.Missing]).toEqual([[account, own], undefined]);
  });
});

describe('a payment of several bills', () => {
  const extras = {
    ServiceName: 'NAME',
    PersonalAccount: 'LS',
    UniqueParam: 'KEY',
    SecondHeaderField: 'Адрес',
    ServiceInformation: 'x',
  };
  const fields = [fieldRecord('LS'), fieldRecord('METER', { Required: false, ParamGroup: '1' })];
  const bills = ['0.1', '150.2', '-40'].map((SumSTrs, at) => ({
    AddInfo: entries({ LS: '7', KEY: `k${at}`, ADR: 'Мира, 1', METER: '1', SumSTrs }),
  }));

  function checked(balance = 9000, more: Record<string, string> = {}): PaymentFormModel {
    const form = formOf(vendorRecord(fields, { MrList: true }, { ...extras, ...more }));
    form.initMultiPayment(bills);
    toStepTwo(form, balance);
    return form;
  }

  it('adds the debts to the kopeck, without an overpayment or a bill that is left out', () => {
    const form = checked();
    expect([form.TotalSum, form.Valid, form.HeaderFields.at(-1)?.value]).toEqual([
      150.3,
      false,
      'Мира, 1',
    ]);
    form.SubPayments[0].deleted = true;
    expect([form.TotalSum, form.Valid]).toEqual([150.2, true]);
    form.updateCommission(1.5);
    expect([form.TotalSum, form.toTemplateMultiPaymentVXModel().sum]).toEqual([151.7, '150.20']);
    // A lone bill may come without its list.
    form.initMultiPayment(bills[1]);
    expect(form.TotalSum).toBe(150.2);
  });

  it.each([
    ['1 000,5', undefined],
    ['0', undefined],
    ['9,99', 'Сумма к оплате должна быть не менее 10 рублей'],
    ['5 000,01', 'Сумма к оплате должна быть не более 5000 рублей'],
  ])('a bill of %s: %s', (typed, message) => {
    const [bill] = checked().SubPayments;
    bill.setInputValue(typed);
    expect(bill.errors?.['pattern'].message).toBe(message);
  });

  it.each([
    [9000, 4900, 'более 5000'],
    [160.2, 10, undefined],
    [160.19, 10, 'более 160.19'],
    [0, 10, 'более 0'],
  ])(
    'with %s on the account and %s on the first bill, the total may be not %s',
    (balance, amount, bound) => {
      const form = checked(balance);
      form.SubPayments[0].setValue(amount);
      expect(form.InvalidMultiPaymentTotalSum).toBe(
        bound && `Значение в поле "Итого" может быть не ${bound} рублей`,
      );
    },
  );

  it('may come to the greatest sum also when the balance arrives over its confirmation', () => {
    const form = checked();
    form.SubPayments[0].setValue(4849.8);
    form.updateCommission(50);
    form.SrcControl!.CurrentValue!.BalanceInfo$ = of({ Balance: 9000, Currency: '810' });
    expect([form.TotalSum, form.InvalidMultiPaymentTotalSum]).toEqual([5050, undefined]);
  });

  it('gives each bill a request of its own, without the number of the operation that is repeated', () => {
    const form = checked();
    const bill = form.SubPayments[1];
    Object.assign(form, { TransactionId: 'past', FilledSubPayments: [bill], VxIds: ['vx'] });
    bill.Commis = 0.1;
    form.setGenericControlValue('METER', '55');
    expect(form.toMultiPaymentModels()).toMatchObject([
      { Amount: '150.3', AmountWithoutCommis: 150.2, ANYWAY_ID: 'vx', TransactionId: undefined },
    ]);
    const request = form.toMultiPaymentVXModel(bill);
    expect([request.sum, request.commis]).toEqual(['150.2', '0.1']);
    expect(request.fields.slice(-2)).toEqual([
      { FIELDID: '4', FIELDNAME: 'METER', FIELDVALUE: '55' },
      { FIELDID: '5', FIELDNAME: 'ServiceInformation', FIELDVALUE: 'x' },
    ]);
  });

  const notSent = 'Не передаётся без оплаты этой услуги';
  it.each([
    ['a reading whose service is paid', '55', 2, ['55', '55']],
    ['a reading whose service is left out', '55', 1, [notSent, undefined]],
    ['a value that the vendor has told itself', '44', 1, ['44', '44']],
  ])('tells at the check and in the result what becomes of %s', (_, typed, paid, told) => {
    const form = formOf(vendorRecord(fields, { MrList: true }, extras));
    form.initMultiPayment([
      { AddInfo: entries({ KEY: 'rent', SumSTrs: '50' }) },
      { AddInfo: entries({ KEY: 'water', METER: '44', SumSTrs: '60' }) },
    ]);
    toStepTwo(form, 9000);
    form.setGenericControlValue('METER', typed);
    form.FilledSubPayments = form.SubPayments.slice(0, paid);
    const { data, vendorAttributes } = confirmationOf(form, 'pay');
    const rows = [data.Data, vendorAttributes].map((all) => all.find(({ Id }) => Id === 'METER'));
    expect(rows.map((row) => row?.Value)).toEqual(told);
  });

  it.each([
    ['debt', [true, true, false]],
    ['balance', [false, false, false]],
  ])('a template of the kind "%s" gives its amount back to the same bill', (SumType, deleted) => {
    const made = checked(9000, { SumType });
    made.SubPayments.forEach((bill, at) => bill.setValue(at === 2 ? 70 : 0));
    const { fields: kept, sum } = made.toTemplateMultiPaymentVXModel();
    const form = checked(9000, { SumType });
    form.fromModel(saved(Object.fromEntries(kept.map((one) => [one.FIELDNAME, one.FIELDVALUE]))));
    expect(form.SubPayments.map((bill) => bill.deleted)).toEqual(deleted);
    expect([sum, form.SubPayments[2].CurrentValue, form.TotalSum]).toEqual(['70.00', 70, 70]);
  });

  it.each(['KEY', 'unknown'])(
    'services of one account keep their own sums in a template, also when one is not billed (key: %s)',
    (UniqueParam) => {
      const listing = (...services: string[]) => {
        const form = formOf(vendorRecord(fields, { MrList: true }, { ...extras, UniqueParam }));
        const bill = (NAME: string) => entries({ LS: '7', KEY: NAME, NAME, SumSTrs: '0' });
        form.initMultiPayment(services.map((name) => ({ AddInfo: bill(name) })));
        toStepTwo(form, 9000);
        return form;
      };
      const made = listing('water', 'heat');
      made.SubPayments.forEach((bill, at) => bill.setValue(100 + at));
      const { fields: kept } = made.toTemplateMultiPaymentVXModel();
      const sumsOf = (...services: string[]) => {
        const form = listing(...services);
        form.fromModel(
          saved(Object.fromEntries(kept.map((one) => [one.FIELDNAME, one.FIELDVALUE]))),
        );
        return form.AcceptedSubPayments.map((bill) => [bill.SubPaymentName, bill.CurrentValue]);
      };
      expect(sumsOf('gas', 'water', 'heat')).toEqual([
        ['water', 100],
        ['heat', 101],
      ]);
      expect(sumsOf('gas', 'water')).toEqual([['water', 100]]);
    },
  );

  it.each([
    ['a new name', { UniqueParam: 'unknown' }, { NAME: 'water in May' }],
    ['a new name of one that has a key', {}, { NAME: 'water in May' }],
    ['a new key', {}, { KEY: 'May' }],
  ])('a template still finds its service under %s', (_, more, today) => {
    const bill = { LS: '7', KEY: 'April', NAME: 'water', SumSTrs: '50' };
    const form = formOf(vendorRecord(fields, { MrList: true }, { ...extras, ...more }));
    form.initMultiPayment([{ AddInfo: entries({ ...bill, ...today }) }]);
    const kept = Object.entries(bill).map(([FIELDNAME, FIELDVALUE]) => ({ FIELDNAME, FIELDVALUE }));
    expect(form.getSubPaymentFromTemplate(JSON.stringify(kept))).toBe(form.SubPayments[0]);
  });

  it("repeats a past bill with the common account, and fails on a kind that it doesn't know", () => {
    const form = formOf(vendorRecord(fields, { MrList: true }, { ...extras, SumType: 'other' }));
    form.fromModel(saved({ LS: '7702-03-1' }), false, true);
    expect(form.getFormValue('LS')).toBe('7702');
    expect(() => form.initMultiPayment(bills)).toThrow(
      expect.objectContaining({ ErrorText: 'payment type does not recognized' }),
    );
  });
});

describe('a payment in steps', () => {
  /** A form that is asked for its sum, again and again. */
  function asked(): (field?: object, more?: object) => MultiStepPaymentFormModel {
    const first = { Id: '1', Step: '1', FormConstructor: [{ ID: 'LS', Type: 'Input' }] };
    const steps = new MultiStepVendorModel(first, new VendorModel(vendorRecord([])));
    const form = new MultiStepPaymentFormModel('Direct||water');
    form.initFormConstructorByStep(steps, '1');
    return (field, more) => {
      const sum = { ID: 'SumSTrs', Type: 'Input', Visible: true, ...field };
      steps.prepareNewStepData({ Id: '1', Step: '2', FormConstructor: [sum], ...more }, '1');
      form.initMultiStepFormByStep(steps, '2');
      form.Prefilled = true;
      form.setSrcProducts([payingAccount('40811', 9000)]);
      form.initPreFinalStep();
      return form;
    };
  }

  it("bounds the sum by the account's own limits, and else by the vendor's, after a step back too", () => {
    const ask = asked();
    const limits = [{ Min: '50', Max: '300' }, {}].map((own) => {
      const { AmountControl: amount } = ask(own);
      return [amount?.minValue, amount?.maxValue];
    });
    expect(limits).toEqual([
      [50, 300],
      [10, 5000],
    ]);
  });

  it('names one sum to client and vendor: the one that the service has fixed, else the typed one', () => {
    const ask = asked();
    const sums = [{ PayInfo: { Summa: '150' } }, { PayInfo: { Summa: '' } }].map((reply) => {
      const form = ask({}, reply);
      form.AmountControl?.setValue(149.5);
      form.updateCommission(0);
      return [form.TotalSum, form.toVXModel().sum];
    });
    expect(sums).toEqual([
      [150, '150.00'],
      [149.5, '149.50'],
    ]);
  });
});
