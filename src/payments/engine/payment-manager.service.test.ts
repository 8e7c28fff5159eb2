import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom as one, of, Subject } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { SubPaymentControlModel } from '@bank/forms/model/sub-payment-control-model';
import { StatementService } from '@bank/history/statement.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { PaymentTemplateFormModel } from '@bank/templates/model/payment-template-form-model';
import { VendorTemplateModel } from '@bank/templates/model/vendor-template-model';
import { TemplateService } from '@bank/templates/template.service';
import { confirmationOf } from './model/payment-confirmation-data';
import { PaymentFormModel } from './model/payment-form-model';
import { VendorModel } from './model/vendor-model';
import { VendorPaymentModel } from './model/vendor-payment-model';
import { PaymentService } from './payment.service';
import { PaymentManagerService } from './payment-manager.service';
import { PaymentStateKey, PaymentStateStore } from './payment-state-store';
import { TemplateSavingManagerService } from './template-saving-manager.service';
import { VendorTemplateService } from './vendor-template.service';

describe('the manager of payments', () => {
  const cabinet = new Cabinet();
  let manager: PaymentManagerService;

  beforeEach(async () => {
    await cabinet.enter('demo', '/cabinet/payment/create/other');
    manager = TestBed.inject(PaymentManagerService);
  });

  const templateForm = (more: Partial<PaymentFormModel> = {}) =>
    Object.assign(new PaymentFormModel(), { IsTemplate: true, ...more });
  const templates = (): Promise<VendorTemplateModel[]> =>
    one(TestBed.inject(TemplateService).getTemplatesVx());

  async function filled(contract: string, form = new PaymentFormModel()) {
    form.TargetId = 'Direct||pautinka';
    await one(manager.initOperation(form));
    form.setFormValue('CONTRACT', contract);
    await one(manager.getMorePaymentInfo(form));
    form.setFormValue('Amount', 690);
    return form;
  }

  async function paid(contract: string) {
    const form = await filled(contract);
    await one(TestBed.inject(PaymentService).getPaymentCommisVX(form.toVXModel()));
    return one(manager.submit(form));
  }

  it('saves a template, and opens it again on step two', async () => {
    const form = await filled('40110001', templateForm());
    form.setFormValue('Comment', 'Дача');
    await one(manager.submit(form, 'create'));
    const saved = (await templates()).find(({ Comment }) => Comment === 'Дача');

    const opened = templateForm({ TemplateId: `${saved?.Id}#EDIT` });
    await one(manager.initializeModelWithTemplate(opened));
    expect([opened.Prefilled, opened.DefModel?.Amount, opened.HeaderFields[0].value]).toEqual([
      true,
      expect.stringMatching(/^690/),
      '40110001',
    ]);
  });

  it('takes nobody back from another page when a template cannot be opened', async () => {
    const [{ Id }] = await templates();
    const vendor = new Subject<VendorModel>();
    const ask = vi.spyOn(TestBed.inject(PaymentService), 'getVendorData').mockReturnValue(vendor);
    const opening = one(manager.initializeModelWithTemplate(templateForm({ TemplateId: Id })));
    await cabinet.until(() => expect(ask).toHaveBeenCalled());
    await cabinet.open('/cabinet/payment');
    vendor.error(HttpError.create('Получатель недоступен'));
    await expect(opening).rejects.toMatchObject({ ErrorText: 'Получатель недоступен' });
  });

  it("opens a template for the home that it was made for, also where receipts leave the holder's name out", async () => {
    const payments = TestBed.inject(PaymentService);
    const vendor = await one(payments.getVendorData('Direct||smart_city'));
    for (const field of vendor.Fields) field.DontTicket = field.Name === 'FIO';
    vi.spyOn(payments, 'getVendorData').mockReturnValue(of(vendor));
    const holder = 'Гусев Павел Олегович';
    const template = new VendorTemplateModel({
      VendorId: vendor.Id,
      VendorAttributes: [
        { Name: 'EXTERNAL', Value: '45ОБ700214' },
        { Name: 'FIO', Value: holder },
      ],
    });
    vi.spyOn(TestBed.inject(TemplateService), 'getDetailedTemplateById').mockReturnValue(
      of(template),
    );
    const form = templateForm({ TemplateId: '7' });
    await one(manager.initializeModelWithTemplate(form));
    expect(form.getGenericControl('FIO').CurrentValue).toBe(holder);
  });

  it('makes a template of the operation that is named, not of the payment sent last', async () => {
    const [first, last] = [await paid('40110001'), await paid('40110002')];
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.paymentModel, last);
    const form = templateForm({ TransactionId: first.TransactionId });
    await one(manager.initializeModelWithHistory(form));
    expect(form.getGenericControl('CONTRACT').CurrentValue).toBe('40110001');
  });

  it('makes a template of the payment just made also at a second try', async () => {
    const last = await paid('40110001');
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.paymentModel, last);
    const made = () =>
      one(manager.initializeModelWithHistory(templateForm({ TransactionId: last.TransactionId })));
    const body = { Error: '5', Message: 'Получатель недоступен' };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-check', answer: 'body', body });
    await expect(made()).rejects.toMatchObject({ ErrorText: body.Message });
    expect((await made()).Prefilled).toBe(true);
  });

  it('keeps the sum that has been paid, not the one of the scanned bill', async () => {
    const last = await paid('40110001');
    if (last.OperationModel) last.OperationModel.SumFromQr = '100.00';
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.paymentModel, last);
    const body = {
      Error: '0',
      Id: '77',
      AWTranId: '78',
      AddInfo: [{ AddInfoKey: 'SumSTrs', Value: '90.00' }],
    };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-check', answer: 'body', body });
    const form = new PaymentTemplateFormModel();
    form.TransactionId = last.TransactionId;
    await one(manager.initializeModelWithHistory(form));
    expect(form.getFormValue('Amount')).toBe(690);
  });

  it('keeps the sums of bills just paid with their services, also when one is no longer listed', async () => {
    const house = new PaymentFormModel('Direct||smart_city');
    await one(manager.initOperation(house));
    house.setFormValue('EXTERNAL', '7702181234');
    await one(manager.getMorePaymentInfo(house));
    const [, left, ...rest] = house.SubPayments;
    left.deleted = true;
    rest.forEach((bill, index) => bill.setValue(100 + index));
    house.TransactionIds = ['1', '2'];
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.paymentModel, house);

    const listed = house.SubPayments.slice(1);
    const body = { Error: '0', Id: '1', Data: listed.map(({ info }) => ({ AddInfo: info })) };
    await cabinet.bank.next({ match: '/lyv-vendrix/multi-pay-info-v2', answer: 'body', body });
    const form = templateForm({ IsMultiPayment: true, TransactionIds: ['1', '2'] });
    await one(manager.initializeModelWithHistory(form));
    const kept = ({ SubPaymentName, CurrentValue, deleted }: SubPaymentControlModel) => [
      SubPaymentName,
      CurrentValue,
      deleted,
    ];
    expect(form.SubPayments.map(kept)).toEqual(listed.map(kept));
  });

  it('makes a new template of a payment that was made from another one', async () => {
    const paid = await filled('40110001', new PaymentTemplateFormModel());
    Object.assign(paid, { TemplateId: '5001', TransactionId: '77' });
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.paymentModel, paid);
    const form = new PaymentTemplateFormModel();
    form.TransactionId = '77';
    await one(manager.initializeModelWithHistory(form));
    expect([form.HeaderFields[0].value, form.TemplateId]).toEqual(['40110001', undefined]);
  });

  it('makes a template of what the client has changed in the past payment, as its header says', async () => {
    const form = new PaymentTemplateFormModel();
    form.TargetId = 'Direct||delfin';
    await one(manager.initOperation(form));
    const past = manager.setModelFields({}, { CONTRACT: '40118826', PUPIL: 'Соколов Иван' });
    form.fromModel(past, false, true);
    form.setFormValue('PUPIL', 'Соколова Анна');
    await one(manager.getMorePaymentInfo(form));
    const sent = form.toVXModel().fields.map(({ FIELDVALUE }) => FIELDVALUE);
    expect(sent).toEqual(['40118826', 'Соколова Анна']);
    expect(form.HeaderFields.map(({ value }) => value)).toEqual(sent);
  });

  it.each([
    ['past payment', '2'],
    ['payment just made', '1'],
  ])('says at once that a %s in steps makes no template', async (_, id) => {
    const paid = await one(manager.initOperation(new PaymentFormModel('Direct||fines')));
    paid.TransactionId = id;
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.paymentModel, paid);
    const past = { VendorAccountVX: 'Direct||fines' };
    vi.spyOn(TestBed.inject(StatementService), 'getDataVX').mockReturnValue(of(past));
    await cabinet.open('/cabinet/payment/create/other?type=payment-VX');
    const opening = one(manager.initializeModelWithHistory(templateForm({ TransactionId: '1' })));
    await expect(opening).rejects.toMatchObject({
      ErrorText: 'Платёж этому получателю нельзя сохранить как шаблон',
    });
  });

  it('repeats a payment of the statement from its own account, also at a second try', async () => {
    const { VxId } = await paid('40110001');
    const opened = { AnywayId: VxId, SourceAccount: '40817' };
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.statementItem, opened);
    await cabinet.open('/cabinet/payment/create/other?type=payment-VX');
    const repeated = () => {
      const form = new PaymentFormModel();
      form.TransactionId = VxId;
      return one(manager.initializeModelWithHistory(form));
    };
    await cabinet.bank.next({ match: '/lyv-vendrix/vendor-data', answer: 'empty' });
    await expect(repeated()).rejects.toHaveProperty('ErrorText');
    expect((await repeated()).SourceAccount).toBe('40817');
  });

  it('repeats a payment for another account without the holder of the former one', async () => {
    const past = { ACCOUNT_NO: '5104428817', ADR: 'Сущёвский Вал, 23', METER: '4821' };
    const record = { VendorAccountVX: 'Direct||svetoch', VendorAttributes: { Properties: past } };
    vi.spyOn(TestBed.inject(StatementService), 'getDataVX').mockReturnValue(of(record));
    await cabinet.open('/cabinet/payment/create/other?type=payment-VX');
    const form = new PaymentFormModel();
    form.TransactionId = '1';
    await one(manager.initializeModelWithHistory(form));
    const values = Object.keys(past).map((name) => form.getGenericControl(name).CurrentValue);
    expect(values).toEqual(['5104428817', '', '4821']);
  });

  it('saves a changed template first, and pays only when it is saved', async () => {
    const call = 'server/lyvExecutePayment';
    const [template] = (await templates()).filter(({ VendorId }) => VendorId.endsWith('raduga'));
    const form = new PaymentTemplateFormModel();
    form.TemplateId = template.Id;
    await one(manager.initializeModelWithTemplate(form));
    form.setFormValue('Amount', 120.5);
    await one(TestBed.inject(PaymentService).getPaymentCommisVX(form.toVXModel()));
    await cabinet.bank.next({
      match: 'models/lyvVendrix server/lyvSaveTemplate',
      answer: 'body',
      body: { data: { response: { Error: '5', Message: 'Шаблон занят' } } },
    });
    await expect(one(manager.submit(form, 'edit_and_pay'))).rejects.toMatchObject({
      ErrorText: 'Шаблон занят',
    });
    expect(await cabinet.bank.received(call)).toBe(0);

    await one(manager.submit(form, 'edit_and_pay'));
    expect(await cabinet.bank.received(call)).toBe(1);
    const saved = (await templates()).find(({ Id }) => Id === template.Id);
    expect(Number(saved?.Amount)).toBe(120.5);
  });

  it("keeps the fee in the amount of a template's payment, where its result looks for it", async () => {
    const form = await filled('40110001', new PaymentTemplateFormModel());
    form.TemplateId = '5001';
    form.updateCommission(6.9);
    vi.spyOn(TestBed.inject(PaymentService), 'executePaymentWithVX').mockReturnValue(of({}));
    await one(manager.submit(form));
    expect(form.OperationModel?.RequestModel?.Amount).toBe('696.90');
  });

  it('orders no messages for an autopayment that was refused', async () => {
    const form = await filled('40110001', templateForm({ isAutoPayment: true }));
    const body = { Error: '5', Message: 'Автоплатеж недоступен' };
    await cabinet.bank.next({
      match: 'models/lyvVendrix server/lyvSaveTemplate-v2',
      answer: 'body',
      body: { data: { response: body } },
    });
    await expect(
      one(manager.submit(form, 'create', { addNotification: true })),
    ).rejects.toMatchObject({ ErrorText: body.Message });
    expect(await cabinet.bank.received('CB_ADDNOTIFICATION')).toBe(0);
  });

  it('stores an autopayment with its code, and orders the messages only then', async () => {
    const form = await filled('40110001', templateForm({ isAutoPayment: true }));
    const plain = form.toVXModel();
    form.toVXModel = () => ({ ...plain, PaymentType: 1, PaymentPeriod: 2, PaymentDay: 5 });
    const before = (await templates()).length;
    const saving = one(manager.submit(form, 'create', { addNotification: true }));
    const code = await cabinet.until(async () => {
      const [message] = await cabinet.bank.look<{ text: string }[]>('messages');
      expect(cabinet.has('code-cells input')).toBe(true);
      return /\b\d{4,6}\b/.exec(message.text)?.[0] ?? '';
    });
    expect(await cabinet.bank.received('CB_ADDNOTIFICATION')).toBe(0);
    await cabinet.fill('', code);
    await cabinet.tap('Подтвердить');
    await saving;
    expect(await templates()).toHaveLength(before + 1);
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('CB_ADDNOTIFICATION')).toBe(1),
    );
  });

  it('forgets the notices again once the messages of an autopayment are ordered', async () => {
    const order = new Subject<unknown>();
    vi.spyOn(TestBed.inject(VendorTemplateService), 'addNotification').mockReturnValue(order);
    const model = Object.assign(new VendorPaymentModel(), { SourceAccount: '40817' });
    TestBed.inject(TemplateSavingManagerService).canAddNotification(model, true);
    const notices = TestBed.inject(ProductNotificationService);
    const former = await one(notices.getSmsPacketInfo());
    expect((await one(notices.getSmsPacketInfo())) === former).toBe(true);
    order.next({});
    order.complete();
    expect((await one(notices.getSmsPacketInfo())) === former).toBe(false);
  });

  it("opens no other vendor's form with a code that was left over", async () => {
    const payments = TestBed.inject(PaymentService);
    payments.qrModel = await one(payments.getVendorData('Direct||svetoch'));
    expect((await filled('40110001')).VendorName).toBe('Интернет «Паутинка»');
  });

  async function scan(): Promise<void> {
    const payments = TestBed.inject(PaymentService);
    const { INN, VendorAccount } = await one(payments.getVendorData('Direct||svetoch'));
    const code = `ST00012|PersonalAcc=${VendorAccount}|PayeeINN=${INN}|PersAcc=5104428817|Sum=123456`;
    await one(payments.getPaymentQRCodeInfo(code));
    const targets = { HasOnlyOneVendor: true };
    await one(payments.getPaymentQRCodeVendorInfo(code, 'Direct||svetoch', targets));
  }

  it("keeps a scanned bill's account and sum when the answer to its check is lost", async () => {
    await scan();
    vi.spyOn(TestBed.inject(PaymentService), 'checkPaymentVX').mockReturnValueOnce(EMPTY);
    const form = await one(manager.initOperation(new PaymentFormModel('Direct||svetoch')));
    expect([form.Initialized, form.Prefilled]).toEqual([true, false]);
    expect(form.getGenericControl('ACCOUNT_NO').CurrentValue).toBe('5104428817');
    await one(manager.getMorePaymentInfo(form));
    expect(form.AmountControl?.CurrentValue).toBe(1234.56);
  });

  it('opens a scanned bill on its sum also when its vendor knows steps, but takes it without them', async () => {
    await scan();
    Object.assign(TestBed.inject(PaymentService).qrModel ?? {}, { IsSupportRequestRSTEP: true });
    const form = await one(manager.initOperation(new PaymentFormModel('Direct||svetoch')));
    expect([form.Prefilled, form.AmountControl?.CurrentValue]).toEqual([true, 1234.56]);
  });

  it("offers a scanned bill's sum for the bill's own account, and for another what that one owes", async () => {
    await scan();
    const form = new PaymentFormModel('Direct||svetoch');
    await one(manager.initOperation(form));
    expect([form.Prefilled, form.AmountControl?.CurrentValue]).toEqual([true, 1234.56]);

    const offeredFor = async (account: string) => {
      manager.setInitStateRegularForm(form);
      form.setFormValue('ACCOUNT_NO', account);
      await one(manager.getMorePaymentInfo(form));
      return form.AmountControl?.CurrentValue;
    };
    const owed = await offeredFor('5104428818');
    expect(owed).toBeGreaterThan(0);
    expect(owed).not.toBe(1234.56);
    expect(await offeredFor('5104428817')).toBe(1234.56);
  });

  it.each([
    [0, false],
    [0.01, true],
  ])('a fee of %d on top of the whole balance leaves money tight: %s', async (fee, isTight) => {
    const form = await filled('40110001');
    form.SrcControl!.CurrentValue!.Balance = 690;
    form.updateCommission(fee);
    expect(confirmationOf(form, 'pay').data).toMatchObject({
      Sum: '690.00',
      MoneyIsTight: isTight,
    });
  });
});
