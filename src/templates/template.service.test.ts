import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { defaultIfEmpty, EMPTY, firstValueFrom as one, NEVER, Observable, of } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { OtpConfirmationManagerService } from '@bank/operations/otp/otp-confirmation-manager.service';
import { PageLeaving } from '@bank/operations/page-leaving';
import { PaymentFormModel } from '@bank/payments/engine/model/payment-form-model';
import {
  VendorPaymentModel,
  VendorPaymentRequest,
} from '@bank/payments/engine/model/vendor-payment-model';
import { PaymentService } from '@bank/payments/engine/payment.service';
import { VendorTemplateService } from '@bank/payments/engine/vendor-template.service';
import { VendorTemplateModel } from './model/vendor-template-model';
import { NonAcceptService } from './non-accept.service';
import { TemplateService } from './template.service';

const VENDOR_LIST = 'models/lyvVendrix server/lyvListTemplate-v3';

describe('templates, against the stand-in bank', () => {
  const bank = new StandInBank();
  const showError = vi.fn();
  const openOtpConfirm = vi.fn();
  let templates: TemplateService;

  beforeEach(async () => {
    showError.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        { provide: ModalService, useValue: { showError } },
        { provide: OtpConfirmationManagerService, useValue: { openOtpConfirm } },
      ],
    });
    await bank.signIn('demo');
    templates = TestBed.inject(TemplateService);
  });

  const list = (force = false) => one(templates.getTemplateSimpleList(force));
  const ids = async (force = false) => (await list(force)).map(({ Id }) => Id);
  const loads = () => bank.received('server/lyvListTemplate-v3');
  const code = async () =>
    /\d+/.exec((await bank.look<{ text: string }[]>('messages'))[0].text)?.[0] ?? '';
  const named = async (name: string) =>
    (await list()).find(({ Comment }) => Comment === name) as VendorTemplateModel | undefined;

  it('makes one list of the three kinds, once for all readers, and none of it reaches the next client', async () => {
    const [first, second] = await Promise.all([list(), list()]);
    expect(second).toBe(first);
    expect(
      first
        .slice(4)
        .map(({ Type, MainAttribute, IsSchedule }) => [Type, MainAttribute, IsSchedule]),
    ).toEqual([
      ['payment', '9135557081', false],
      ['transfer', undefined, true],
      ['transfer', 'Карта *7081', false],
      ['transfer', 'Счёт *8830', false],
      ['payment-order', undefined, false],
    ]);
    expect(first[0].Image).toContain('/icons/raduga.svg');
    await list();
    expect(await loads()).toBe(1);

    await bank.signIn('second');
    expect(await list()).toEqual([]);
    expect(templates.Storage.Incomplete).toBe(false);
    expect(showError).not.toHaveBeenCalled();
  });

  it.each([
    [VENDOR_LIST, 'fail', 4],
    [VENDOR_LIST, 'empty', 4],
    ['models/transfers server/getTemplateList', 'fail', 6],
    ['models/transfers server/getTemplateList', 'declined', 6],
    ['models/PaymentOrders server/getTemplateList', 'empty', 8],
  ])(
    'when %s is answered by "%s", delivers the others and asks again next time',
    async (match, answer, count) => {
      await bank.next({ match, answer });
      expect([(await list()).length, templates.Storage.Incomplete]).toEqual([count, true]);
      // Nobody has ordered anything: the lists say what they lack.
      expect(showError).not.toHaveBeenCalled();
      expect([(await list()).length, templates.Storage.Incomplete]).toEqual([9, false]);
    },
  );

  it("takes the vendors' list whatever verdict comes with it", async () => {
    const response = { Error: '1', AGETPT: { PaymentTemplates: { PT: [{ ID: '5001' }] } } };
    await bank.next({ match: VENDOR_LIST, answer: 'body', body: { data: { response } } });
    expect(await one(templates.getTemplatesVx())).toHaveLength(1);
  });

  it('delivers the others when a kind ends without an answer', async () => {
    vi.spyOn(templates, 'getTemplates').mockReturnValueOnce(EMPTY);
    expect([(await list()).length, templates.Storage.Incomplete]).toEqual([6, true]);
    expect([(await list()).length, templates.Storage.Incomplete]).toEqual([9, false]);
    vi.spyOn(templates, 'getTemplatesVx').mockReturnValueOnce(EMPTY);
    expect([(await list(true)).length, templates.Storage.Incomplete]).toEqual([4, true]);
    vi.spyOn(templates, 'getVendorInfo').mockReturnValueOnce(EMPTY);
    expect([(await list()).length, templates.Storage.Incomplete]).toEqual([9, false]);
    expect(showError).not.toHaveBeenCalled();
  });

  it('takes a template whose list has not come for no missing one', async () => {
    const read = (id = '304_') => one(templates.getSimpleTemplateById(id));
    await bank.next({ match: 'models/PaymentOrders server/getTemplateList', answer: 'fail' });
    await expect(read()).rejects.toBeInstanceOf(HttpError);
    // One that is there opens without another look at the lists.
    expect(await read('5001')).toMatchObject({ Id: '5001' });
    expect(await loads()).toBe(1);
    expect(await read()).toMatchObject({ Id: '304_' });
    expect(await one(templates.getSimpleTemplateById('-'))).toBeUndefined();
  });

  it('delivers the others when a kind stays silent', async () => {
    vi.useFakeTimers();
    vi.spyOn(templates, 'getTemplatesVx').mockReturnValueOnce(of([]));
    vi.spyOn(templates, 'getTemplates').mockReturnValueOnce(NEVER).mockReturnValueOnce(of([]));
    const listed = list();
    vi.advanceTimersByTime(20_000);
    vi.useRealTimers();
    expect([await listed, templates.Storage.Incomplete]).toEqual([[], true]);
    expect(showError).not.toHaveBeenCalled();
  });

  it('keeps the templates at hand when no kind has an answer', async () => {
    expect(await list()).toHaveLength(9);
    const changed = vi.fn();
    templates.onTemplateChange().subscribe(changed);
    vi.spyOn(templates, 'getTemplatesVx').mockReturnValueOnce(EMPTY);
    vi.spyOn(templates, 'getTemplates').mockReturnValueOnce(EMPTY).mockReturnValueOnce(EMPTY);
    const pulled = templates.getTemplateSimpleList(true).pipe(defaultIfEmpty(null));
    expect(await one(pulled)).toBeNull();
    expect(templates.Storage.TemplateList).toHaveLength(9);
    expect(changed).not.toHaveBeenCalled();
  });

  it('reads details once and keeps them in the list', async () => {
    await list();
    const transfer = await one(templates.getDetailedTemplateById('301_1', 'payment'));
    expect(transfer.PlanModel).toMatchObject({ Period: 'month', RefinedAmounts: { 6: 20_000 } });
    expect(await one(templates.getDetailedTemplateById('304_', 'payment-order'))).toMatchObject({
      FIELD_482: '0',
      RECIPIENT_TYPE: 'legal',
    });
    expect(await one(templates.getDetailedTemplateById('301_1', 'transfer'))).toBe(transfer);
    expect(await list()).toContain(transfer);
  });

  it.each([
    ['the vendor is gone', '/lyv-vendrix/vendor-data', 'body', true],
    ['the request for the vendor fails', '/lyv-vendrix/vendor-data', 'fail', false],
    ['the list fails', VENDOR_LIST, 'fail', false],
  ])(
    'advises deleting a template only when the service says so: %s',
    async (_, match, answer, advises) => {
      await bank.next({ match, answer, body: { Error: '2' } });
      const opening = one(
        templates.getDetailedTemplateById('5001', 'payment').pipe(defaultIfEmpty(null)),
      );
      expect(await opening.then(() => 'opened').catch(() => 'failed')).toBe(
        advises ? 'opened' : 'failed',
      );
      expect(showError.mock.calls).toEqual(
        advises ? [[expect.stringContaining('Удалите шаблон')]] : [],
      );
    },
  );

  it('takes nobody from another page to the list when a template can not be paid any more', async () => {
    await bank.next({ match: '/lyv-vendrix/vendor-data', answer: 'body', body: { Error: '2' } });
    const opening = one(templates.getDetailedTemplateById('5001', 'payment'));
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/cabinet/main');
    await expect(opening).rejects.toMatchObject({
      ErrorText: expect.stringContaining('Удалите шаблон'),
    });
    expect(showError).not.toHaveBeenCalled();
  });

  it('finds the bills of a template among those of today', async () => {
    const template = (await named('Квартира на Сущёвском'))!;
    const payments = TestBed.inject(PaymentService);
    const saved = Object.assign(new VendorPaymentModel(), {
      VendorAttributes: template.VendorAttributes,
    });
    const form = new PaymentFormModel(template.VendorId);
    form.initStepOne(await one(payments.getVendorData(template.VendorId)));
    form.fromModel(saved);
    form.initMultiPayment((await one(payments.checkPaymentVX(form.toVXModel()))).Data);
    form.fromModel(saved);
    expect(form.AcceptedSubPayments.map((bill) => bill.CurrentValue)).toEqual([2900, 650]);
    expect(form.TotalSum).toBe(template.Amount);
  });

  it.each([
    ['5001', 'payment'],
    ['302_', 'transfer'],
    ['304_', 'payment-order'],
  ] as const)(
    'deletes %s, a %s, here and at the bank, and fails the second time',
    async (id, kind) => {
      await list();
      const changed = vi.fn();
      templates.onTemplateChange().subscribe(changed);
      expect(await one(templates.deleteTemplate(id, kind))).toBe(true);
      expect(await ids()).not.toContain(id);
      expect([changed.mock.calls.length, await loads()]).toEqual([1, 1]);
      expect(await ids(true)).not.toContain(id);
      await expect(one(templates.deleteTemplate(id, kind))).rejects.toBeInstanceOf(HttpError);
    },
  );

  it('does not get a deleted template back from a load that began before the deletion', async () => {
    await list();
    await bank.next({ match: 'models/transfers server/getTemplateList', answer: 'late', ms: 1000 });
    const loading = ids(true);
    await vi.waitFor(async () => expect(await loads()).toBe(2));
    await one(templates.deleteTemplate('5001', 'payment'));
    await loading;
    expect(await ids()).not.toContain('5001');
  });

  it.each(['opened', 'deleted'])(
    'once it is %s, a template that another device has deleted leaves the list',
    async (how) => {
      await list();
      const elsewhere = { TemplateId: '302_' };
      await one(
        TestBed.inject(BankCalls).orderAction(
          ApiModule.Transfers,
          ApiAction.RemoveTemplate,
          elsewhere,
        ),
      );
      const use$: Observable<unknown> =
        how === 'opened'
          ? templates.getDetailedTemplateById('302_', 'transfer')
          : templates.deleteTemplate('302_', 'transfer');
      await expect(one(use$)).rejects.toBeInstanceOf(HttpError);
      expect(await ids()).not.toContain('302_');
    },
  );

  it('keeps a template whose deletion was declined or not confirmed, and reads anew after a lost answer', async () => {
    const match = 'models/transfers server/removeTemplate';
    const remove = () => one(templates.deleteTemplate('302_', 'transfer'));
    await list();
    await bank.next({ match, answer: 'declined' });
    await expect(remove()).rejects.toMatchObject({ ErrorText: 'Отклонено' });
    openOtpConfirm.mockReturnValue(of({ Success: false }));
    await bank.next({ match, answer: 'confirm' });
    expect(await remove()).toBe(false);
    expect(await ids()).toContain('302_');

    // Over another page, or the code of another order, it would be taken for that one's.
    openOtpConfirm.mockClear();
    vi.spyOn(TestBed.inject(PageLeaving), 'watch').mockReturnValue(() => true);
    await bank.next({ match, answer: 'confirm' });
    expect(await remove()).toBe(false);
    expect(openOtpConfirm).not.toHaveBeenCalled();

    await bank.next({ match, answer: 'lose-reply' });
    await expect(remove()).rejects.toMatchObject({ OutcomeUnknown: true });
    expect(await ids()).not.toContain('302_');
  });

  describe('saving', () => {
    const request: VendorPaymentRequest = {
      vendorId: 'Direct||rodnik',
      sum: '700.00',
      commis: '0',
      fields: [{ FIELDID: '1', FIELDNAME: 'ACCOUNT_NO', FIELDVALUE: '3017745208' }],
      isAutoPayment: false,
      isMultiPayment: false,
      PaymentType: 0,
    };
    let saves: VendorTemplateService;
    let model: VendorPaymentModel;

    beforeEach(async () => {
      saves = TestBed.inject(VendorTemplateService);
      const [{ SourceAccount }] = await list();
      model = Object.assign(new VendorPaymentModel(), { SourceAccount, VendorName: 'Вода' });
    });

    it('names a template after its vendor, replaces it by its identifier, and tells a refusal', async () => {
      await one(saves.saveTemplateVx(request, model));
      model.TemplateId = (await named('Вода'))?.Id;
      await one(saves.saveTemplateVx({ ...request, sum: '800.00' }, model));
      expect(await named('Вода')).toMatchObject({
        Amount: 800,
        AutoPaymentInfo: { PaymentType: 0 },
      });
      const calls = await bank.look<{ action?: string; fields: { ID?: string } }[]>('calls');
      const sent = calls.filter(({ action }) => action === 'server/lyvSaveTemplate');
      expect(sent.map(({ fields }) => fields.ID)).toEqual([undefined, model.TemplateId]);
      await expect(
        one(saves.saveTemplateVx({ ...request, sum: '0' }, model)),
      ).rejects.toMatchObject({
        ErrorText: expect.stringContaining('Сумма платежа'),
      });
    });

    it('stores an autopayment only once its code is right, with the day of its end unmoved', async () => {
      const ExpireDate = new Date(new Date().getFullYear() + 2, 0, 1);
      const auto = {
        ...request,
        PaymentType: 2,
        PaymentPeriod: 2,
        PaymentDay: 31,
        MaxAmount: 0,
        ExpireDate,
      };
      const { Uuid = '', Amount } = await one(saves.saveAutoTemplateVx(auto, model));
      await one(saves.saveAutoTemplateVx(auto, model, Uuid));
      await expect(one(saves.templateCheckSms(auto, Uuid, Amount, 'x'))).rejects.toMatchObject({
        ErrorCode: '-1',
      });
      expect(await named('Вода')).toBeUndefined();

      await one(saves.templateCheckSms(auto, Uuid, Amount, await code()));
      expect((await named('Вода'))?.AutoPaymentInfo).toMatchObject({
        PaymentType: 2,
        PaymentDay: 31,
        ExpireDate,
      });
      await one(saves.addNotification(model.SourceAccount ?? ''));
    });
  });

  it.each(['declined', 'empty'])(
    'does not keep the answer "%s" as a list without authorisations',
    async (answer) => {
      const read = (refresh = false) =>
        one(TestBed.inject(NonAcceptService).getNonAccepts(refresh));
      await read();
      await bank.next({ match: 'CB_GETPAYERLIST', answer });
      await expect(read(true)).rejects.toBeInstanceOf(HttpError);
      expect(await read()).toHaveLength(2);
      // Nor does the list of before the refresh pass for the current one.
      expect(await bank.received('CB_GETPAYERLIST')).toBe(3);
    },
  );

  it('takes the code 1 for a client without authorisations, unless it comes with a reason', async () => {
    const read = () => one(TestBed.inject(NonAcceptService).getNonAccepts(true));
    await bank.next({ match: 'CB_GETPAYERLIST', answer: 'code-one' });
    expect(await read()).toEqual([]);
    const errorText = 'Сервис недоступен';
    await bank.next({ match: 'CB_GETPAYERLIST', answer: 'code-one', errorText });
    await expect(read()).rejects.toHaveProperty('ErrorText', errorText);
  });

  it('drops an authorisation only when the bank has ended it', async () => {
    const nonAccepts = TestBed.inject(NonAcceptService);
    const count = async (refresh = false) => (await one(nonAccepts.getNonAccepts(refresh))).length;
    const check = (typed: string) => one(nonAccepts.checkNonAcceptSms('6650913374', 87, 1, typed));
    expect(await one(nonAccepts.getNonAccept(87))).toMatchObject({ Id: '665091337487' });
    expect(
      (await one(nonAccepts.getNonAcceptCancellationNoticeFile('6650913374', 87)))?.BASE64,
    ).toMatch(/^JVBER/);
    await one(nonAccepts.sendNonAcceptSms('6650913374', 87));

    await expect(check('x')).rejects.toMatchObject({ ErrorCode: '-20759' });
    const ActionRs = { ActionResult: { Result: 'Approved', Value: {} } };
    const body = { data: { response: { mcp: { Body: { ActionRs } } } } };
    await bank.next({ match: 'CB_PAYERCHECKSMSCODE', answer: 'body', body });
    await check('x');
    expect(await count()).toBe(2);

    await check(await code());
    expect([await count(), await count(true)]).toEqual([1, 1]);
  });
});
