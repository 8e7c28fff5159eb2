import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { CreditCaseService } from '@bank/loans/credit-case.service';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';
import { Signing } from '@bank/operations/signing/signing';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { CreditCommissionsService } from '../credit-commissions.service';
import { CreditCreateFormManagerService } from '../credit-create-form-manager.service';
import { CreditSigningManagerService } from '../credit-signing-manager.service';
import { CreditCaseModel } from '../model/credit-case-model';
import { CreditCreateProgramStepModel } from '../model/credit-create-program-step-model';
import { CreditCreateOverallStepModel } from '../model/credit-create-steps';
import { applicationOf, field } from '../testing/described';

const LIST = '/cabinet/main/credit-create-list';
const FORM = `${LIST}/1101/create-order`;
const PAYMENT = 'CB_GETMONTHLYPAYMENT';

/** The bank answers a call with this value. */
function reply(Value: object) {
  const ActionResult = { Result: 'Approved', Value };
  const body = { data: { response: { mcp: { Body: { ActionRs: { ActionResult } } } } } };
  return { answer: 'body', body };
}

describe('the way to an application for a loan', () => {
  const cabinet = new Cabinet();
  const next = () => cabinet.button('Продолжить');
  const payment = () => cabinet.texts('.preconditions__field-container_payment').join();
  const typeSum = (sum: string): HTMLInputElement => {
    const [field] = cabinet.all<HTMLInputElement>('amount-slider-control input');
    field.focus();
    field.value = sum;
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    return field;
  };
  const setSum = (sum: string) => typeSum(sum).blur();
  const press = () => next()?.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  const computed = () => cabinet.until(() => expect(payment()).toMatch(/\d ₽/));

  it.each([
    [LIST, 'CB_GETDETAILCREDITPROGRAM_BUS', 'Повторить', 'Деньги на авто'],
    [`${LIST}/1201`, 'CB_GETDETAILCREDITPROGRAM_BUS', 'Повторить', 'Первый взнос от 20'],
    [FORM, 'CB_GETDETAILCREDITPROGRAM_BUS', 'Попробовать снова', 'Шаг 1 из 5'],
    [FORM, 'CB_GETCREDITANKETAADJ', 'Попробовать снова', 'Шаг 1 из 5'],
  ])('%s offers a retry when %s fails', async (page, match, retry, text) => {
    await cabinet.bank.next({ match, answer: 'fail' });
    await cabinet.enter('demo', page);
    await cabinet.sees(retry);
    expect(cabinet.text).not.toContain(text);
    await cabinet.tap(retry);
    await cabinet.sees(text);
  });

  it('shows one direction by its address, and another at a tap', async () => {
    await cabinet.enter('demo', `${LIST}/12/select`);
    await cabinet.sees('Новый автомобиль');
    expect(cabinet.texts('.credit-create-list__title')).toEqual(['Деньги на авто']);
    await cabinet.tap('Ипотека');
    await cabinet.sees('Готовое жильё');
    expect(cabinet.texts('.credit-create-list__title')).toEqual(['Ипотека']);
    await cabinet.open(`${LIST}/99`);
    await cabinet.sees('Этот кредит больше не оформляют');
  });

  it('asks for the loans again after an answer without any', async () => {
    await cabinet.bank.next({
      match: 'CB_GETDETAILCREDITPROGRAM_BUS',
      ...reply({ ERRORCODE: 1 }),
    });
    await cabinet.enter('demo', LIST);
    await cabinet.sees('Сейчас нет кредитов');
    await cabinet.open(`${LIST}/1201`);
    await cabinet.sees('Первый взнос от 20');
  });

  it('goes on without the client data, and says so', async () => {
    await cabinet.bank.next({ match: 'CB_CREDITCASEGETCLIENTINFO', answer: 'fail' });
    await cabinet.enter('demo', FORM);
    await cabinet.sees('Вы можете продолжить оформление, заполнив поля заявки');
    await cabinet.sees('Шаг 1 из 5');
  });

  it('goes on also when the question for the client data brings no answer at all', async () => {
    await cabinet.enter('demo', LIST);
    const programs = TestBed.inject(CreditProgramService);
    vi.spyOn(programs, 'getCreditCaseClientInfo').mockReturnValue(EMPTY);
    await cabinet.open(FORM);
    await cabinet.sees('Шаг 1 из 5');
  });

  it.each([
    ['no answer', { answer: 'fail' }, ''],
    ['a refusal', reply({ ERRORCODE: 1, ERRORMESSAGE: 'Срок не подходит' }), 'Срок не подходит'],
    ['no payment', reply({ ERRORCODE: 0, PAY: [] }), ''],
  ])('keeps the form when the computation brings %s, and waits for one', async (_, answer, why) => {
    await cabinet.bank.next({ match: PAYMENT, ...answer });
    await cabinet.enter('demo', FORM);
    await cabinet.sees('Не удалось рассчитать платеж');
    expect(cabinet.text).toContain(why);
    // It may be the choice of an option that the bank refuses.
    expect(cabinet.text).toContain('Дополнительно');
    expect(next()?.disabled).toBe(true);
    await cabinet.tap('Повторить');
    await computed();
    expect(next()?.disabled).toBe(false);
  });

  it('shows the newest computation alone, and lets nobody go on before it', async () => {
    await cabinet.enter('demo', FORM);
    await computed();
    const former = payment();
    await cabinet.bank.next({ match: PAYMENT, answer: 'late', ms: 900 });
    setSum('400000');
    await cabinet.until(async () => expect(await cabinet.bank.received(PAYMENT)).toBe(2));
    setSum('600000');
    await cabinet.until(() => expect(next()?.disabled).toBe(true));
    await computed();
    const newest = payment();
    // Twice the sum of the beginning, twice the payment.
    expect(newest).toContain('23 038,6');
    expect(newest).not.toBe(former);
    await new Promise((resolve) => setTimeout(resolve, 1000));
    expect(payment()).toBe(newest);
  });

  it('goes on by the tap that leaves the field, once the terms are there', async () => {
    await cabinet.enter('demo', FORM);
    await computed();
    await cabinet.bank.next({ match: PAYMENT, answer: 'late', ms: 300 });
    const sum = typeSum('400000');
    press();
    sum.blur();
    // The page is drawn anew before the mouse lets go.
    await cabinet.until(async () => expect(await cabinet.bank.received(PAYMENT)).toBe(2));
    next()?.click();
    await cabinet.sees('Шаг 2 из 5');
    expect(await cabinet.bank.received(PAYMENT)).toBe(2);
  });

  it.each([
    ['a finger', press],
    // Its tap comes as a mere click.
    ['a screen reader', () => undefined],
  ])('shows a sum that its bounds have changed before %s goes on with it', async (_, begin) => {
    await cabinet.enter('demo', FORM);
    await computed();
    const told = vi.spyOn(TestBed.inject(ToastsService), 'showToast');
    const sum = typeSum('10000');
    await cabinet.until(() => expect(sum.value).toBe('10 000'));
    begin();
    sum.blur();
    next()?.click();
    await cabinet.until(() => expect(payment()).toContain('1 919,89'));
    expect(told).toHaveBeenLastCalledWith(
      'Изменено по условиям программы. Сумма кредита: 50 000 ₽',
    );
    expect([sum.value, cabinet.text]).toEqual(['50 000', expect.stringContaining('Шаг 1 из 5')]);
    await cabinet.until(() => expect(next()?.disabled).toBe(false));
    begin();
    next()?.click();
    await cabinet.sees('Шаг 2 из 5');
  });

  it('keeps the chosen rate until the wishes change, and then lets nobody go on without a new choice', async () => {
    const rates = () => cabinet.all('.choose-rate__item');
    const chosen = () => rates().map((rate) => rate.getAttribute('aria-pressed') === 'true');
    await cabinet.enter('demo', `${LIST}/1102/create-order`);
    await cabinet.until(() => expect(rates()).toHaveLength(3));
    rates()[0].click();
    await cabinet.until(() => expect(chosen()).toEqual([true, false, false]));
    const [sum] = cabinet.all<HTMLInputElement>('amount-slider-control input');
    sum.focus();
    sum.blur();
    await new Promise((resolve) => setTimeout(resolve, 300));
    expect(chosen()).toEqual([true, false, false]);
    expect(await cabinet.bank.received(PAYMENT)).toBe(1);

    setSum('400000');
    // The same tap that leaves the field.
    next()?.click();
    await cabinet.until(async () => expect(await cabinet.bank.received(PAYMENT)).toBe(2));
    await cabinet.until(() => expect(chosen()).toEqual([false, false, false]));
    expect(cabinet.text).toContain('Шаг 1 из');
  });

  it('asks again for the price of a service that did not come', async () => {
    await cabinet.bank.next({ match: 'CB_GETCREDITPRODUCTRATE', ...reply({ ERRORCODE: 1 }) });
    await cabinet.enter('demo', LIST, [CreditCommissionsService]);
    const form = applicationOf({
      groups: { CREDITPROGRAM: [field('CREDITSUM', 'Slider'), field('CREDITPERIOD', 'Slider')] },
      program: {
        PROGRAMID: '1102',
        MIN_SUM: { VALUE: { VALUE: 500_000, CURRENCY: 810 } },
        MAX_SUM: { VALUE: { VALUE: 500_000, CURRENCY: 810 } },
        MIN_TERM: { VALUE: 24 },
        MAX_TERM: { VALUE: 24 },
      },
      isAdjustable: true,
    });
    const terms = form.step(CreditCreateProgramStepModel);
    terms?.setSelectedRateItem({ service: [{ id: 'SAFEGUARD', rate: 3, status: true }] });
    form.creditProgramDto = terms?.toInfoStepDto() ?? null;
    const commissions = TestBed.inject(CreditCommissionsService);
    const summary = { showSummary: vi.fn() } as unknown as CreditCreateOverallStepModel;
    commissions.show(form, summary);
    await cabinet.until(() => expect(commissions.load.hasFailed).toBe(true));
    commissions.show(form, summary);
    await cabinet.until(() =>
      expect(commissions.load.items()).toEqual([
        { name: expect.any(String), value: expect.stringMatching(/\d/) },
      ]),
    );
  });

  it.each(['its check', 'its code'])(
    'signs no contract that the client leaves during %s',
    async (moment) => {
      const [checked, sent] = [new Subject<string>(), new Subject<object>()];
      const calls = { contractCheckAvailableSign: () => checked, contractSendSMS: () => sent };
      await cabinet.enter('demo', LIST, [{ provide: CreditCaseService, useValue: calls }]);
      await cabinet.sees('Своя ставка');
      const [onSent, ended] = [vi.fn(), vi.fn()];
      TestBed.inject(CreditSigningManagerService)
        .concludeContract({ CaseId: 'ZK1' } as CreditCaseModel, true, { firstTrying: 1, onSent })
        .subscribe({ complete: ended });
      if (moment === 'its check') {
        await cabinet.open(`${LIST}/1101`);
        checked.next('79135551234');
        checked.complete();
        await cabinet.sees('Операция не выполнена');
      } else {
        checked.next('79135551234');
        checked.complete();
        await cabinet.tap('Получить код');
        await cabinet.until(() => expect(sent.observed).toBe(true));
        cabinet.back();
        await cabinet.until(() => expect(cabinet.text).not.toContain('Заключение договора'));
        sent.next({});
        // The try has been used up.
        expect(onSent).toHaveBeenCalledWith(1);
        await cabinet.sees('Кредитный договор не подписан!');
      }
      expect(ended).toHaveBeenCalled();
      expect(cabinet.text).not.toContain('Заключение договора');
      expect(cabinet.all('input[autocomplete="one-time-code"]')).toEqual([]);
    },
  );

  it('asks for no code over the page to which a client goes while their application is checked', async () => {
    await cabinet.enter('demo', LIST);
    const match = 'CB_CREDITCASECHECKAVAILABLESIGN';
    await cabinet.bank.next({ match, answer: 'late', ms: 400 });
    TestBed.inject(CreditCreateFormManagerService)
      .submit(applicationOf({ groups: {} }))
      .subscribe();
    await cabinet.open('/cabinet/other');
    await cabinet.sees('она не подтверждена');
    expect(await cabinet.bank.received('CB_CREDITCASESENDSMS')).toBe(0);
  });

  it('tells at each showing what has become of an application', async () => {
    const loan = { client: 'demo', program: '1101', sum: 450_000, months: 36 };
    const { id } = await cabinet.bank.ask<{ id: string }>('credit-application', loan);
    await cabinet.enter('demo', `/cabinet/main/credit/my-cases/${id}`);
    await cabinet.sees('На проверке');
    await cabinet.open('/cabinet/other');
    await cabinet.bank.tell('credit-case', { client: 'demo', status: 'ПРОВЕРЕН' });
    await cabinet.open(`/cabinet/main/credit/my-cases/${id}`);
    await cabinet.sees('Проверен');
  });

  it('leads back from the page of a rate that nobody has opened', async () => {
    await cabinet.enter('demo', `${LIST}/1101`);
    await cabinet.open(`${FORM}/choose-rate-info`);
    await cabinet.sees('Информация не найдена');
  });

  it.each([
    [
      'is refused',
      { answer: 'fail', errorCode: -20626, errorText: 'Телефон не подтвержден' },
      'Телефон не подтвержден',
    ],
    [
      'gets no number',
      reply({ ERRORCODE: 0 }),
      'Подписать заявку сейчас нельзя, она не отправлена',
    ],
  ])('uploads nothing for an application that %s, and says so once', async (_, answer, text) => {
    await cabinet.bank.next({ match: 'CB_CREDITCASECHECKAVAILABLESIGN', ...answer });
    await cabinet.enter('demo', LIST);
    const form = applicationOf({ groups: { ADDINFO: [field('EMAIL', 'String50')] } });
    form.setFormValue('SNILS_UUID', [new File(['x'], 'снилс.png')]);
    const modals = TestBed.inject(ModalService);
    TestBed.inject(ToastsService).showAttentionToast('Заявка не подписана и не отправлена');
    const ended = vi.fn();
    TestBed.inject(CreditCreateFormManagerService)
      .submit(form)
      .subscribe({ error: (error: unknown) => ended(modals.showError(error)) });
    await cabinet.until(() => expect(ended).toHaveBeenCalled());
    await cabinet.sees(text);
    expect(cabinet.text.split(text)).toHaveLength(2);
    expect(cabinet.text).not.toContain('Заявка не подписана');
    expect(cabinet.all('[role=dialog], [role=alertdialog], .toast__text')).toHaveLength(1);
    expect(await cabinet.bank.received('server/uploadFile')).toBe(0);
  });

  it.each([
    ['7001', 'ZK1', 1],
    [undefined, 'ZK1', 0],
    ['7001', undefined, 0],
  ])(
    'an application from the offer %s that gets the number %s uses up %i',
    async (personalOfferId, CASEID, used) => {
      await cabinet.bank.next({
        match: 'CB_CREDITCASECREATECASE',
        ...reply({ ERRORCODE: 0, CREDITCASE: { CASEID } }),
      });
      // The code is accepted at once.
      const sign = ({ order }: Signing<unknown, unknown>) =>
        order?.({ trying: 1, guid: undefined }, true);
      await cabinet.enter('demo', LIST, [{ provide: CodeSigning, useValue: { sign } }]);
      const form = applicationOf({ groups: {}, client: { personalOfferId } });
      const ended = vi.fn();
      TestBed.inject(CreditCreateFormManagerService)
        .submit(form)
        .subscribe({ next: ended, error: ended });
      await cabinet.until(() => expect(ended).toHaveBeenCalled());
      expect(!!(ended.mock.calls[0][0] as { CaseId?: string }).CaseId).toBe(!!CASEID);
      if (used)
        await cabinet.until(async () =>
          expect(await cabinet.bank.received('CB_CASEBYPERSONALOFFER')).toBe(1),
        );
      else expect(await cabinet.bank.received('CB_CASEBYPERSONALOFFER')).toBe(0);
    },
  );
});
