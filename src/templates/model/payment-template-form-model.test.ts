import { addDays } from '@bank/core/dates/calendar';
import { confirmationOf } from '@bank/payments/engine/model/payment-confirmation-data';
import { VendorModel } from '@bank/payments/engine/model/vendor-model';
import { VendorPaymentModel } from '@bank/payments/engine/model/vendor-payment-model';
import {
  fieldRecord,
  payingAccount,
  vendorRecord,
} from '@bank/payments/engine/testing/vendor-records';
import { AutoPaymentInfoModel, AutoPaymentPeriod as Period } from './auto-payment-info-model';
import { PaymentTemplateFormModel } from './payment-template-form-model';

const record = (MinSumma: string) =>
  vendorRecord([fieldRecord('LS', { NPP: 1 }), fieldRecord('METER', { NPP: 2, Required: false })], {
    MinSumma,
    MaxSumma: 900,
  });
const monthly = new AutoPaymentInfoModel(1, Period.Monthly, 31, null, null, null);

interface Stored {
  balance?: number | null;
  plan?: AutoPaymentInfoModel;
  isNew?: boolean;
  /** What the vendor's check has told. */
  bill?: string;
  /** The least that the vendor takes. */
  least?: string;
}

function open({
  balance = 500,
  plan,
  isNew,
  bill,
  least = '10',
}: Stored = {}): PaymentTemplateFormModel {
  const form = new PaymentTemplateFormModel((account) => account === '40810');
  if (!isNew) form.TemplateId = '7';
  form.Comment = 'Дача';
  form.initStepOne(new VendorModel(record(least)));
  form.fromModel(
    Object.assign(new VendorPaymentModel(), {
      Amount: '100',
      Comment: 'Дача',
      SourceAccount: '40810',
      VendorAttributes: [{ Name: 'LS', Value: '12' }],
    }),
    true,
  );
  if (plan) form.fromModelPlanned(plan);
  if (bill) form.addInfo([{ AddInfoKey: 'SumSTrs', Value: bill }]);
  form.Prefilled = true;
  form.setSrcProducts([payingAccount('40810', balance), payingAccount('40811', 9000)]);
  form.initStepTwo();
  return form;
}

/** A template that keeps 300 roubles for water and for heat, on a day when they owe this. */
function openBills(
  owed: Record<string, string>,
  plan?: AutoPaymentInfoModel,
  isNew = false,
): PaymentTemplateFormModel {
  const extras = { PersonalAccount: 'LS', UniqueParam: 'KEY' };
  const vendor = vendorRecord([fieldRecord('LS')], { MrList: true }, extras);
  const kept = ['water', 'heat'].map((KEY, at) => ({
    Name: `SubPayment${at}`,
    Value: JSON.stringify([
      { FIELDID: '1', FIELDNAME: 'KEY', FIELDVALUE: KEY },
      { FIELDID: '2', FIELDNAME: 'SumSTrs', FIELDVALUE: 300 },
    ]),
  }));
  const form = new PaymentTemplateFormModel();
  form.initStepOne(new VendorModel(vendor));
  form.setGenericControlValue('LS', '12');
  if (!isNew) {
    form.TemplateId = '7';
    form.fromModel(Object.assign(new VendorPaymentModel(), { VendorAttributes: kept }), true);
  }
  if (plan) form.fromModelPlanned(plan);
  form.initMultiPayment(
    Object.entries(owed).map(([KEY, SumSTrs]) => ({
      AddInfo: [
        { AddInfoKey: 'KEY', Value: KEY },
        { AddInfoKey: 'SumSTrs', Value: SumSTrs },
      ],
    })),
  );
  form.Prefilled = true;
  form.setSrcProducts([payingAccount('40810', 900)]);
  form.initStepTwo();
  return form;
}

function billsKeptBy(form: PaymentTemplateFormModel): string[] {
  const names = form.toTemplateMultiPaymentVXModel().fields.map(({ FIELDNAME }) => FIELDNAME);
  return names.filter((name) => name.startsWith('SubPayment'));
}

describe("a vendor's template", () => {
  it.each<[string, (form: PaymentTemplateFormModel) => void, Stored, boolean]>([
    ['the same amount', (form) => form.setFormValue('Amount', '100,00'), {}, false],
    ['another amount', (form) => form.setFormValue('Amount', 100.01), {}, true],
    ['another name', (form) => form.setFormValue('Comment', ''), {}, true],
    ['another account', (form) => form.setFormValue('SrcProduct', form.SrcProducts[1]), {}, true],
    ['a field', (form) => form.getGenericControl('METER')?.setValue('5'), {}, true],
    ['the switch', (form) => form.IsPlanned.setValue(true), {}, true],
    [
      'a field of an autopayment',
      (form) => form.getGenericControl('METER')?.setValue('5'),
      { plan: monthly },
      false,
    ],
    [
      'the same day',
      (form) => form.PlanForm?.setFormValue('PaymentDay', 31),
      { plan: monthly },
      false,
    ],
    [
      'another day',
      (form) => form.PlanForm?.setFormValue('PaymentDay', 30),
      { plan: monthly },
      true,
    ],
    [
      'an end',
      (form) => {
        form.PlanForm?.setFormValue('Indefinitely', false);
        form.PlanForm?.setFormValue('ExpireDate', addDays(new Date(), 60));
      },
      { plan: monthly },
      true,
    ],
    ['the messages alone', (form) => form.Notification?.setValue(true), { plan: monthly }, true],
  ])('%s: a change or none', (_, edit, stored, isChange) => {
    const form = open(stored);
    expect(form.IsChange).toBe(false);
    edit(form);
    expect(form.IsChange).toBe(isChange);
  });

  it.each<[Stored, number, boolean, boolean]>([
    // May be saved above the balance, but not paid.
    [{}, 700, true, false],
    [{ balance: 0 }, 700, true, false],
    // On its way, or not to be had.
    [{ balance: null }, 700, true, true],
    [{ isNew: true }, 700, true, true],
    [{ balance: 9000 }, 901, false, false],
    [{ balance: 9000 }, 9, false, false],
  ])(
    '%j with %s roubles may be saved: %s, and paid: %s',
    (stored, amount, isSavable, isPayable) => {
      const form = open(stored);
      form.setFormValue('Amount', amount);
      expect([form.isTemplateValid(), form.Valid]).toEqual([isSavable, isPayable]);
    },
  );

  it('for nothing is not saved, also where the vendor names no minimum', () => {
    const form = open({ least: '' });
    const isSavable = (amount: number) => {
      form.setFormValue('Amount', amount);
      return form.isTemplateValid();
    };
    expect([isSavable(0), isSavable(0.01)]).toEqual([false, true]);
  });

  it('takes the sum of the vendor over its own, as no change', () => {
    const form = open({ bill: '150,5' });
    expect([form.toVXModel().sum, form.IsChange]).toEqual(['150.50', false]);
  });

  it.each([
    [true, '100.00'],
    [false, '0'],
  ])('without a debt today holds, when it is new (%s), what was paid: %s', (isNew, sum) => {
    expect(open({ isNew, bill: '0.00' }).toVXModel().sum).toBe(sum);
  });

  it.each([
    [1, '150.5', '100.00', false],
    [2, '150.5', '150.50', false],
    // Not to be paid, and kept with the least that the vendor takes.
    [2, '0.00', '10.00', true],
    [2, '9.99', '10.00', true],
    [2, '900.01', '10.00', true],
  ])('an autopayment of type %s with %s owed today holds %s', (type, bill, sum, isUnpayable) => {
    const plan = new AutoPaymentInfoModel(type, Period.Monthly, 31, null, null, null);
    const form = open({ plan, bill });
    form.changedControls$.next();
    expect([form.toVXModel().sum, !!form.debtNote, form.IsChange]).toEqual([
      sum,
      isUnpayable,
      false,
    ]);
    expect(form.isTemplateValid()).toBe(true);
  });

  it('of several bills offers no sum that is not owed today, and keeps its services', () => {
    const form = openBills({ water: '0.00', heat: '150.20' });
    expect([form.SubPayments.map((bill) => bill.CurrentValue), form.TotalSum]).toEqual([
      [0, 150.2],
      150.2,
    ]);
    const billsIn = (type: number) => {
      form.IsPlanned.setValue(type > 0);
      form.PlanForm?.setFormValue('PaymentType', type);
      return billsKeptBy(form);
    };
    const both = ['SubPayment0', 'SubPayment1'];
    // Only an autopayment of fixed sums has nothing to pay for the first.
    expect([0, 1, 2].map((type) => billsIn(type))).toEqual([both, ['SubPayment1'], both]);
  });

  it.each([
    ['a plain template', ['water', 'heat'], 0],
    ['an autopayment of fixed sums', ['water'], 1],
    ['an autopayment of the debt', ['water', 'heat'], 2],
  ])('%s, renamed on a day when heat is not billed, keeps %j', (_, services, type) => {
    const plan = new AutoPaymentInfoModel(type, Period.Monthly, 31, null, null, null);
    const form = openBills({ water: '150.20' }, type ? plan : undefined);
    const kept = () =>
      form
        .toTemplateMultiPaymentVXModel()
        .fields.flatMap(({ FIELDNAME, FIELDVALUE }) =>
          FIELDNAME.startsWith('SubPayment') ? /water|heat/.exec(FIELDVALUE) : [],
        );
    form.setFormValue('Comment', 'Дом');
    expect([form.isTemplateValid(), kept()]).toEqual([true, services]);
    form.fromModel(form.enrichModel(form.toModel()));
    expect(kept()).toEqual(services);
  });

  it.each([
    [1, '150.20', [300, 300], '600.00'],
    [2, '150.20', [0, 150.2], '150.20'],
    // Nothing to pay; kept with the least that the vendor takes.
    [2, '0.00', [0, 0], '10.00'],
  ])(
    'an autopayment of bills, of type %s with %s owed today, offers %j and keeps %s',
    (type, heat, offered, sum) => {
      const plan = new AutoPaymentInfoModel(type, Period.Monthly, 31, null, null, null);
      const form = openBills({ water: '0.00', heat }, plan);
      form.changedControls$.next();
      expect(form.SubPayments.map((bill) => bill.CurrentValue)).toEqual(offered);
      expect([form.isTemplateValid(), form.IsChange]).toEqual([true, false]);
      expect(form.toTemplateMultiPaymentVXModel().sum).toBe(sum);
    },
  );

  it.each([
    [
      'of bills',
      (plan: AutoPaymentInfoModel) => openBills({ water: '0.00', heat: '150.20' }, plan),
    ],
    ['of one', (plan: AutoPaymentInfoModel) => open({ plan, bill: '150.20' })],
  ])('a fixed sum %s gives way to the debt with the choice of it, and comes back', (_, opened) => {
    const form = opened(monthly);
    const saved = form.toTemplateMultiPaymentVXModel().sum;
    form.PlanForm?.setFormValue('PaymentType', 2);
    expect(form.toTemplateMultiPaymentVXModel().sum).toBe('150.20');
    form.PlanForm?.setFormValue('PaymentType', 1);
    expect(form.toTemplateMultiPaymentVXModel().sum).toBe(saved);
  });

  it('a new autopayment of the debt keeps a service that owes nothing yet', () => {
    const form = openBills({ water: '0.00', heat: '0.00' }, undefined, true);
    form.IsPlanned.setValue(true);
    form.PlanForm?.setFormValue('PaymentType', 2);
    form.PlanForm?.setFormValue('Indefinitely', true);
    expect([form.isTemplateValid(), billsKeptBy(form)]).toEqual([
      true,
      ['SubPayment0', 'SubPayment1'],
    ]);
  });

  it('brings back the stored autopayment after it was off, and tells what to send', () => {
    const form = open({ plan: monthly });
    form.PlanForm?.setFormValue('PaymentDay', 5);
    form.IsPlanned.setValue(false);
    expect([form.toVXModel().PaymentType, !!form.Notification]).toEqual([0, false]);
    form.IsPlanned.setValue(true);
    expect(form.toVXModel()).toMatchObject({ PaymentType: 1, PaymentPeriod: 2, PaymentDay: 31 });
    expect(form.IsChange).toBe(false);
  });

  it('of the debt locks its amount, which still has to be possible', () => {
    const form = open();
    form.IsPlanned.setValue(true);
    form.PlanForm?.setFormValue('PaymentType', 2);
    form.PlanForm?.setFormValue('Indefinitely', true);
    expect([form.AmountControl?.isLocked, form.AmountControl?.ShowFastButton]).toEqual([
      true,
      false,
    ]);
    expect([form.isTemplateValid(), form.Valid]).toEqual([true, true]);
    form.PlanForm?.setFormValue('PaymentType', 1);
    expect(form.AmountControl?.isLocked).toBe(false);
  });

  it.each([
    [1, false],
    [2, true],
  ])('as an autopayment of the kind %d leaves sum and fee to the bill: %s', (kind, isLeft) => {
    const form = open({ plan: Object.assign({ ...monthly }, { PaymentType: kind }), bill: '120' });
    expect(confirmationOf(form, 'create').data.OnInvoicing).toBe(isLeft);
  });

  it('of a vendor that names no sum calls it missing only once it is locked', () => {
    const form = new PaymentTemplateFormModel();
    form.initStepOne(new VendorModel(record('10')));
    form.Prefilled = true;
    form.setSrcProducts([payingAccount('40810', 500)]);
    form.initStepTwo();
    expect(form.AmountControl?.isTouched).toBe(false);
    form.IsPlanned.setValue(true);
    form.PlanForm?.setFormValue('PaymentType', 2);
    expect(form.AmountControl?.isTouched).toBe(true);
  });

  it('is not saved while its autopayment would never pay', () => {
    const form = open();
    form.IsPlanned.setValue(true);
    form.PlanForm?.setFormValue('PaymentPeriod', Period.Weekly);
    form.PlanForm?.setFormValue('PaymentDay', new Date().getDay() || 7);
    form.PlanForm?.setFormValue('ExpireDate', addDays(new Date(), 3));
    expect([form.PlanForm?.payNumber, form.isTemplateValid()]).toEqual([0, false]);
  });

  it('offers messages only for an account that can have them', () => {
    const form = open({ plan: monthly });
    expect(form.Notification).toBeDefined();
    form.setFormValue('SrcProduct', form.SrcProducts[1]);
    expect([form.Notification, !!form.PlanForm]).toEqual([undefined, true]);
  });

  it('what has been saved is no change any more', () => {
    const form = open();
    form.setFormValue('Amount', 250);
    form.IsPlanned.setValue(true);
    form.PlanForm?.setFormValue('PaymentDay', 5);
    form.PlanForm?.setFormValue('Indefinitely', true);
    form.Notification?.setValue(true);
    expect(form.IsChange).toBe(true);
    form.fromModel(form.enrichModel(form.toModel()));
    form.changedControls$.next();
    expect([form.IsChange, form.isAutoPaymentDef, form.toVXModel().sum]).toEqual([
      false,
      true,
      '250.00',
    ]);
    form.setFormValue('Amount', 251);
    expect(form.IsChange).toBe(true);
  });
});
