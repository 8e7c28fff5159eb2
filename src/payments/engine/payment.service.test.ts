/*
 * Runs vendor payments through the real service and form models against a simulated bank, and
 * judges them by the bank's books and the calls it received. A plain payment goes through opened,
 * checked and pay in that order, because each needs what the one before put into the form. A
 * payment in steps starts with inSteps, whose next and back move one shared step model. Every test
 * begins with a fresh sign-in and a snapshot of the first account, from which the debited sum is
 * measured.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom as one } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { parseAmount } from '@bank/core/money/kopecks';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { rowsOf } from '@bank/core/requests/reply-rows';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { MultiStepPaymentFormModel } from './model/multi-step-payment-form-model';
import { PaymentFormModel } from './model/payment-form-model';
import { PaymentTargetListModel } from './model/payment-list-models';
import { PaymentService } from './payment.service';
import { payingAccount } from './testing/vendor-records';
import { VendorCatalogueService } from './vendor-catalogue.service';

/**
 * Balances, amounts and fees are in kopecks here, while the forms work in roubles: 505.56 in a
 * form is 50556 in the books.
 */
interface Books {
  accounts: { number: string; balance: number }[];
  operations: { amount: number; fee?: number; orderId: string; held?: boolean }[];
}

describe('payments to vendors, against the stand-in bank', () => {
  const bank = new StandInBank();
  const books = (login = 'demo') => bank.look<Books>(`books/${login}`);
  let payments: PaymentService;
  let catalogue: VendorCatalogueService;
  let source: Books['accounts'][number];

  beforeEach(async () => {
    // The routes have no components; they only let a navigation succeed, since the type of a
    // payment depends on where the client is.
    const paths = ['payment/create/:group/:target', 'template/payment/:id', 'elsewhere'];
    TestBed.configureTestingModule({
      providers: [provideRouter(paths.map((path) => ({ path, children: [] })))],
    });
    await bank.signIn('demo');
    payments = TestBed.inject(PaymentService);
    catalogue = TestBed.inject(VendorCatalogueService);
    [source] = (await books()).accounts;
  });

  // Compares the snapshot taken before the test with the balance now, so it gives the sum of all
  // debits since sign-in, fees included, and looks at the first account only.
  const debited = async () => source.balance - (await books()).accounts[0].balance;

  // Gives the fields of the latest call to that path, or an empty object when there was none, so a
  // missing call shows up as undefined fields.
  async function sent(path: string): Promise<Record<string, unknown>> {
    const calls = await bank.look<{ path: string; fields: Record<string, unknown> }[]>('calls');
    return calls.filter((call) => call.path.endsWith(path)).at(-1)?.fields ?? {};
  }

  function fill(form: PaymentFormModel, values: Record<string, unknown>): void {
    for (const [name, value] of Object.entries(values)) form.setFormValue(name, value);
  }

  // Offers exactly one account to pay from. It also sets Prefilled, by which the steps below know
  // that the source has been offered already.
  function offerSource(form: PaymentFormModel): void {
    form.Prefilled = true;
    form.setSrcProducts([payingAccount(source.number, null)]);
  }

  async function opened(code: string, values: Record<string, unknown>) {
    const form = new PaymentFormModel(`Direct||${code}`);
    form.initStepOne(await one(payments.getVendorData(form.TargetId)));
    fill(form, values);
    return form;
  }

  // Takes a form from its first step to its second. The identifier from the reply must be kept in
  // VxId, as the later requests belong to that check. With byQr left out, undefined is passed on
  // and the service falls back to its own default, the state of the navigation.
  async function checked(form: PaymentFormModel, byQr?: boolean) {
    const reply = await one(payments.checkPaymentVX(form.toVXModel(), undefined, byQr));
    form.VxId = reply.Id;
    if (form.IsMultiPayment) form.initMultiPayment(reply.Data);
    else form.addInfo(reply.AddInfo);
    offerSource(form);
    form.initStepTwo();
    return form;
  }

  // The fee has to be in the form before the two models are built for the execution, or the debit
  // does not match what the bank expects.
  async function pay(form: PaymentFormModel) {
    form.updateCommission((await one(payments.getPaymentCommisVX(form.toVXModel()))).Commis);
    return one(payments.executePaymentWithVX(form.toModel(), form.toVXModel()));
  }

  // The service adds each reply to the step model that the form holds, so steps stays the same
  // object and its CurrentStep moves on with every answer.
  async function inSteps(code: string) {
    const form = new MultiStepPaymentFormModel(`Direct||${code}`);
    const vendor = await one(payments.getVendorData(form.TargetId));
    const steps = await one(payments.getInitMultiStepFormConstructor(form.TargetId, vendor));
    form.initFormConstructorByStep(steps, steps.CurrentStep);
    const next = async (values: Record<string, unknown> = {}) => {
      fill(form, values);
      // Saves the values under the step being left, before the reply changes CurrentStep; back
      // fills the form from them.
      form.setPrefilledFormByStep(form.CurrentStep);
      await one(payments.getNextMultiStepFormConstructor(form));
      form.initMultiStepFormByStep(steps, steps.CurrentStep);
      if (!form.checkIfPreFinalStep(steps, form.CurrentStep)) return;
      // Passing the step before the last a second time must not offer the source anew, or the
      // client's choice would be replaced.
      if (!form.Prefilled) offerSource(form);
      form.initPreFinalStep();
    };
    const back = (step: string) => {
      form.initMultiStepFormByStep(steps, step);
      form.fillPrefilledFormByStep(step);
    };
    return { form, next, back };
  }

  it('lists groups and vendors by region, each with a form that can be built and a picture', async () => {
    const top = (await one(catalogue.getListGroupPayment())).Groups;
    const inner = (await one(catalogue.getListGroupPayment('', 'Direct||CommunalServicesD')))
      .Groups;
    const vendors = (
      await Promise.all([...top, ...inner].map(({ Id }) => one(catalogue.getListPayment(Id))))
    ).flat();
    expect(vendors.length).toBeGreaterThan(40);
    // The Id goes into expect as its message, so a failure names the vendor or group concerned.
    for (const { Id, Image } of [...vendors, ...top, ...inner]) {
      expect(await (await fetch(Image)).text(), Id).toMatch(/<path d="m/i);
    }
    for (const { Id } of vendors) {
      expect((await one(catalogue.getVendorData(Id))).AccountFieldName, Id).not.toBe('');
    }

    // The same word is searched in two regions, and each must give only its own vendor.
    const found = async (region: string) =>
      rowsOf((await one(catalogue.searchVendors('водоканал', region))).VendorList).map(
        ({ Pid }) => Pid.Id,
      );
    expect(await found('45000000000')).toEqual(['Direct||rodnik']);
    expect(await found('80000000000')).toEqual(['Direct||belaya']);
  });

  it('takes an empty answer of the catalogue for a failure, not for an empty group', async () => {
    await bank.next({ match: '/lyv-vendrix/vendors', answer: 'empty' });
    await expect(one(catalogue.getListPayment('Direct||Mobile'))).rejects.toHaveProperty(
      'ErrorText',
    );
  });

  it('keeps no refusal of the catalogue as a list without any services', async () => {
    const body = { Error: '9', Message: 'Каталог обновляется' };
    await bank.next({ match: '/lyv-vendrix/vendor-groups', answer: 'body', body });
    await expect(one(catalogue.getTopGroups())).rejects.toMatchObject({ ErrorText: body.Message });
    // The prepared refusal serves one call. The second call must reach the bank again, which it
    // would not if the refused reply had been kept as the list.
    expect((await one(catalogue.getTopGroups())).Groups).not.toEqual([]);
  });

  it('takes a list of the catalogue whatever verdict comes with it', async () => {
    const Properties = { Name_RU: 'Радуга', IconPathDirect: '/icons/raduga.svg' };
    // The verdict here is an error code, yet the reply carries a list, and the list decides.
    const body = { Error: '1', VendorList: [{ Pid: { Id: 'Direct||raduga' }, Properties }] };
    await bank.next({ match: '/lyv-vendrix/vendors', answer: 'body', body });
    expect(await one(catalogue.getListPayment('Direct||Mobile'))).toHaveLength(1);
  });

  it('pays a utility: the debt is offered, amount and fee are debited once, and the debt falls', async () => {
    const form = await checked(await opened('svetoch', { ACCOUNT_NO: '5104428817' }));
    // Right after the check the total is the debt itself, as no fee has been added yet.
    const debt = form.TotalSum;
    expect(form.getFormValue('Amount')).toBe(debt);
    expect(form.getGenericControl('FIO')).toMatchObject({
      Visible: true,
      CurrentValue: 'Соколова М. А.',
    });

    fill(form, { Amount: 500.55 });
    const { responseIb, responseVx } = await pay(form);
    // The fee is one percent of 500.55, that is 5.0055, rounded to 5.01. The total of 505.56
    // leaves the account as 50556 kopecks.
    expect([form.CommissionSum, form.TotalSum, await debited()]).toEqual([5.01, 505.56, 50_556]);
    expect(responseVx).toEqual({ Status: 'Paid', ReverseStatus: 'None' });
    expect((await books()).operations[0]).toMatchObject({
      fee: 501,
      orderId: responseIb?.TransactionId,
    });
    expect(await one(catalogue.getStatementDataVX(form.VxId ?? ''))).toMatchObject({
      ACCOUNT_NO: '5104428817',
    });

    // The form still carries the identifier of the paid check, so paying it again is refused as a
    // duplicate. Another payment needs a new check.
    await expect(pay(form)).rejects.toMatchObject({ ErrorCode: 'Vendor.Duplicate' });
    const again = await checked(await opened('svetoch', { ACCOUNT_NO: '5104428817' }));
    // The debt falls by the amount without the fee. The comparison is approximate because the
    // subtraction is done in floating point.
    expect(again.TotalSum).toBeCloseTo(debt - 500.55);
  });

  it('refuses a debit that leaves the fee out', async () => {
    const form = await checked(await opened('svetoch', { ACCOUNT_NO: '5104428817' }));
    // Goes from the check straight to the execution, without the fee request that pay makes first.
    await expect(
      one(payments.executePaymentWithVX(form.toModel(), form.toVXModel())),
    ).rejects.toMatchObject({ ErrorCode: 'Vendor.Amount' });
  });

  // The end of the contract number selects the vendor's answer. A cancelled payment leaves the
  // balance as it was, while one that is merely accepted has already been debited: 690 roubles are
  // 69000 kopecks.
  it.each([
    ['9999', 'Canceled', 0],
    ['8888', 'Accepted', 69_000],
  ])('tells the verdict of a vendor on an account in %s: %s', async (ending, verdict, kopecks) => {
    const form = await checked(await opened('pautinka', { CONTRACT: `4011${ending}` }));
    fill(form, { Amount: 690 });
    expect((await pay(form)).responseVx?.ReverseStatus).toBe(verdict);
    expect(await debited()).toBe(kopecks);
  });

  // A lost or empty reply says nothing about the money, which has in fact been debited, so the
  // error must mark the outcome as unknown. A plain refusal carries no such mark and debits
  // nothing.
  it.each([
    ['lose-reply', { OutcomeUnknown: true }, 69_000],
    ['empty', { OutcomeUnknown: true }, 69_000],
    ['declined', { OutcomeUnknown: undefined }, 0],
  ])('sends an execution once when the answer is %s', async (answer, error, kopecks) => {
    const form = await checked(await opened('pautinka', { CONTRACT: '40118826' }));
    fill(form, { Amount: 690 });
    await bank.next({ match: 'models/lyvVendrix server/lyvExecutePayment', answer });
    await expect(pay(form)).rejects.toMatchObject(error);
    // A count of one proves that the order was not repeated after the failure; a second attempt
    // could debit the client twice.
    expect([await bank.received('server/lyvExecutePayment'), await debited()]).toEqual([
      1,
      kopecks,
    ]);
  });

  it('fails a check with the words of the service', async () => {
    await expect(checked(await opened('pautinka', { CONTRACT: '40110000' }))).rejects.toMatchObject(
      {
        ErrorText: expect.stringContaining('не нашёл такой номер'),
      },
    );
  });

  it('finds the operator of a number', async () => {
    // The number is typed with its country code, brackets and dashes, and the operator must still
    // be found.
    const form = await opened('getProviderByPhone', { ActualPhone: '+7 (950) 123-45-67' });
    expect((await one(payments.getUniversalVendorInfo(form.toVXModel()))).AddInfo).toEqual([
      { AddInfoKey: 'ActualVendor', Value: 'allo' },
    ]);
    fill(form, { ActualPhone: '9701234567' });
    await expect(one(payments.getUniversalVendorInfo(form.toVXModel()))).rejects.toMatchObject({
      ErrorText: expect.stringContaining('Оператор не найден'),
    });
  });

  it('pays each filled bill by itself, and one that is refused stops no other', async () => {
    const form = await checked(await opened('smart_city', { EXTERNAL: '7702189999' }));
    // The fourth bill stays at zero and is left out of the three that are paid.
    [100.1, 200.2, 150.5, 0].forEach((amount, index) => form.SubPayments[index].setValue(amount));
    form.setGenericControlValue('COLD_WATER', '214');
    const bills = (form.FilledSubPayments = form.SubPayments.slice(0, 3));
    // The fees are asked one after another, so that VxIds keeps the order of the bills and the
    // index finds the right identifier later.
    for (const bill of bills) {
      const { Id, Commis } = await one(
        payments.getPaymentCommisVX(form.toMultiPaymentVXModel(bill)),
      );
      form.VxIds.push(Id);
      bill.Commis = parseAmount(Commis);
    }
    // The orders go out together. Each model is paired with its bill by position, so both lists
    // must have the same order.
    const replies = await Promise.all(
      form
        .toMultiPaymentModels()
        .map((model, at) =>
          one(payments.executePaymentWithVX(model, form.toMultiPaymentVXModel(bills[at]))),
        ),
    );
    expect(replies.map(({ responseVx }) => responseVx?.ReverseStatus)).toEqual([
      'None',
      'Canceled',
      'None',
    ]);
    // Only the first and third bills are debited, each with its fee: 100.10 and 1.00 make 101.10,
    // 150.50 and 1.51 make 152.01. The cancelled second bill adds nothing.
    expect(await debited()).toBe(10_110 + 15_201);
    expect(await one(catalogue.getStatementDataVX(form.VxIds[2]))).toMatchObject({
      EXTERNAL: '7702189999-03',
      COLD_WATER: '214',
    });
  });

  it('pays a fine in steps: one is skipped, and the fixed sum cannot be changed', async () => {
    const { form, next, back } = await inSteps('fines');
    await next({ DOC_NUMBER: '7712345678' });
    // The step just received needs nothing from the client, so the next call sends it on without
    // values.
    expect(MultiStepPaymentFormModel.isNeedSkipCurrentStep(form)).toBe(true);
    await next();
    await next({ UIN: form.getControl('UIN').ListItems[1].Value });
    expect(form.AmountControl).toMatchObject({ Readonly: true, CurrentValue: 2250 });
    await next();
    expect(form.CurrentStep).toBe('Final');
    // Going back from the final step and paying from there must still work, with the fixed sum
    // intact: 2250 and a fee of 22.50 make 2272.50.
    back('4');
    await pay(form);
    expect([form.TotalSum, await debited()]).toEqual([2272.5, 227_250]);
  });

  it('pays the typed amount when no sum is fixed, and the final step keeps source and amount', async () => {
    const { form, next, back } = await inSteps('travel_card');
    await next({ CARD: '1234567890' });
    // Tries both ends of the allowed range: 50 and 3000 are valid, 49 and 3001 are not. The comma
    // expression fills the form first and then reads its validity.
    expect([49, 50, 3000, 3001].map((Amount) => (fill(form, { Amount }), form.Valid))).toEqual([
      false,
      true,
      true,
      false,
    ]);
    const sourceControl = form.SrcControl;
    await next({ Amount: 350.5 });
    // Compares identity, not content: a rebuilt control would lose the source that the client has
    // chosen.
    expect(form.SrcControl).toBe(sourceControl);
    back('2');
    await pay(form);
    expect([form.TotalSum, await debited()]).toEqual([350.5, 35_050]);
  });

  it('keeps neither steps nor fixed sum of a way that the client has gone back from', async () => {
    const { form, next, back } = await inSteps('travel_card');
    // Replaces the bank's next answer with one that leads to the given step, then lists the steps
    // that the form holds after it.
    const wayAfter = async (Step: string, more: object = {}) => {
      const body = { Error: '0', Id: form.VxId, Step, ...more };
      await bank.next({ match: '/lyv-vendrix/pupay-step', answer: 'body', body });
      await next();
      return MultiStepPaymentFormModel.getMultiStepFieldsList(form).map((one) => one.Step);
    };
    expect(await wayAfter('2', { PayInfo: { Summa: '150' } })).toEqual(['1', '2']);
    expect(form.Summa).toBe(150);
    back('1');
    // The second answer from step 1 leads straight to the end, so step 2 and the sum of 150 that
    // came with it must both be gone.
    expect(await wayAfter('Final')).toEqual(['1', 'Final']);
    expect(form.Summa).toBeUndefined();
  });

  // Both replies ask for a reset and carry the same message. On the first step the general text
  // replaces that message and no reset is sent, since a form that starts anew would ask for this
  // step again and never stop.
  it.each([
    ['1', 'Платеж временно недоступен. Попробуйте позже', []],
    ['3', 'Начните заново', ['Direct||fines']],
  ])(
    'a refusal of step %s says "%s", and only a later step resets its form',
    async (step, text, resets) => {
      const heard: string[] = [];
      // The subject does not replay, so the listener has to be there before the request.
      payments.needResetForm.subscribe((vendor) => heard.push(vendor));
      const body = { Error: '7', Message: 'Начните заново', NeedResetForm: true };
      await bank.next({ match: '/lyv-vendrix/pupay-step', answer: 'body', body });
      await expect(one(payments.getPupayStep(step, 'Direct||fines', []))).rejects.toMatchObject({
        ErrorCode: '7',
        ErrorText: text,
      });
      expect(heard).toEqual(resets);
    },
  );

  it.each([
    ['/payment/create/Direct||qr_group/Direct||repeat', 'payment'],
    ['/template/payment/5001', 'template'],
    ['/elsewhere', undefined],
  ])('a check on %s is of the type %s', async (url, type) => {
    await TestBed.inject(Router).navigateByUrl(url);
    await checked(await opened('pautinka', { CONTRACT: '40118826' }));
    const { ClientInfo, Benefit } = await sent('/pupay-check');
    expect((ClientInfo as { PaymentType: string } | undefined)?.PaymentType).toBe(type);
    // For a known type the expression is false, for an unknown one undefined: outside a payment
    // route the check sends neither the benefit nor the client's details.
    expect(Benefit).toBe(type && false);
  });

  it('sends the benefit as a text for the fee and as a flag elsewhere', async () => {
    await bank.signIn('second');
    await one(TestBed.inject(UserService).getClientBaseInfo());
    await TestBed.inject(Router).navigateByUrl('/payment/create/a/b');
    // The outer snapshot belongs to the first client, so the paying account is read again for this
    // one.
    [source] = (await books('second')).accounts;
    const form = await checked(await opened('svetoch', { ACCOUNT_NO: '5104428817' }));
    await pay(form);
    const benefits = [
      (await sent('/pupay-check'))['Benefit'],
      (await sent('/pupay-commission'))['Benefit'],
    ];
    expect([...benefits, form.CommissionSum]).toEqual([true, 'true', 0]);
  });

  describe('by a scanned bill', () => {
    // Builds the text of a bill from the vendor's own tax number and account, so that the service
    // can recognise the vendor. The sum is in kopecks: 123456 is offered as 1234.56.
    async function billOf(code: string): Promise<string> {
      const { INN, VendorAccount } = await one(catalogue.getVendorData(`Direct||${code}`));
      return `ST00012|PersonalAcc=${VendorAccount}|PayeeINN=${INN}|PersAcc=5104428817|Sum=123456`;
    }

    it('opens and fills no form for a client who has gone elsewhere', async () => {
      const code = await billOf('svetoch');
      const target$ = payments.getPaymentQRCodeVendorInfo(code, 'Direct||svetoch');
      // The request starts here, before the navigation. The navigation ends it without a value,
      // and the default turns that into null where the promise would otherwise reject.
      const target = one(target$, { defaultValue: null });
      await TestBed.inject(Router).navigateByUrl('/elsewhere');
      expect([await target, payments.qrModel]).toEqual([null, undefined]);
    });

    it('fills the form, offers the amount of the code, and is checked under its identifier', async () => {
      const code = await billOf('svetoch');
      const targets = new PaymentTargetListModel(await one(payments.getPaymentQRCodeInfo(code)));
      await one(payments.getPaymentQRCodeVendorInfo(code, 'Direct||svetoch'));
      // Without the list of targets it is not known that the code fits a single vendor, so its
      // amount is not taken over.
      expect(payments.qrModel?.SumFromQr).toBeUndefined();

      const target = await one(
        payments.getPaymentQRCodeVendorInfo(code, 'Direct||svetoch', targets),
      );
      const form = new PaymentFormModel(target.targetId, target.groupId);
      form.initStepOne(payments.qrModel!);
      expect([form.Valid, form.SumFromQr, form.GroupId]).toEqual([
        true,
        '1234.56',
        'Direct||Electricity',
      ]);
      // No navigation by code takes place in this test, so the form says byQr itself; only then is
      // the check sent under the code's identifier.
      await checked(form, true);
      expect(await sent('/pupay-check')).toMatchObject({
        Id: payments.qrId,
        ClientInfo: { PaymentType: 'QR' },
      });

      TestBed.inject(SessionEnds).end('session');
      expect([payments.qrCode, payments.qrId, payments.qrModel, payments.byQr]).toEqual([
        undefined,
        undefined,
        undefined,
        false,
      ]);
    });

    it('is paid under its own identifier, also when the code before is answered after it', async () => {
      // Delays the first code's answer until the second has been answered. By then qrCode holds
      // the newer text, so the late reply must leave qrId alone.
      await bank.next({ match: '/lyv-vendrix/qr-vendors', answer: 'late', ms: 300 });
      const former = one(payments.getPaymentQRCodeInfo(await billOf('pautinka')));
      await one(payments.getPaymentQRCodeInfo(await billOf('svetoch')));
      const { qrId } = payments;
      await former;
      expect(payments.qrId).toBe(qrId);
    });

    it('keeps the content of a code that no vendor takes, and nothing of the code before', async () => {
      await one(payments.getPaymentQRCodeInfo(await billOf('svetoch')));
      await expect(
        one(payments.getPaymentQRCodeInfo('ST00012|PersonalAcc=407|PayeeINN=1')),
      ).rejects.toMatchObject({ Data: { Error: '1' } });
      // The content is stored before the refusal is thrown, so it survives, while the identifier
      // and vendors of the earlier code were dropped when the new request began.
      expect([payments.qrData?.['PersonalAcc'], payments.qrId, payments.qrVendors]).toEqual([
        '407',
        undefined,
        [],
      ]);
    });
  });
});
