import { getDebugNode } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { addDays } from '@bank/core/dates/calendar';
import { toIsoDateLocal } from '@bank/core/dates/date-format-utils';
import { ModalService } from '@bank/core/modal/modal.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { PaymentOrderNewFormModel } from '@bank/payment-orders/model/payment-order-new-form-model';
import { PaymentOrderService } from '@bank/payment-orders/payment-order.service';
import { payerIn } from '@bank/payments/engine/model/payment-form-model';
import { PaymentService } from '@bank/payments/engine/payment.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { pressEnter } from '@bank/transfers/testing/client-steps';
import { TransferAnswer } from '@bank/transfers/transfer.service';
import { TemplateService } from '../template.service';
import { parentPage } from '../widgets/parent-page';
import { PaymentTemplateCreateComponent } from './payment-template-page/payment-template-create';
import { PaymentTemplatePageComponent } from './payment-template-page/payment-template-page';

const LIST = '/cabinet/template/list';
const NEW_INTERNET = '/cabinet/template/create/payment/Direct||Internet/Direct||pautinka';
const SAVE = 'models/lyvVendrix server/lyvSaveTemplate';
const names = (cabinet: Cabinet) => cabinet.texts('.template-item__name');

describe('the screens of templates', () => {
  const cabinet = new Cabinet();
  const fillIn = async () => {
    await cabinet.fill('Номер договора', '40118826');
    await cabinet.tap('Продолжить');
    await cabinet.fill('Сумма', '690');
  };

  it.each([
    ['CB_GETPAYERLIST', 'Водоканал «Родник»', 'Загружены не все шаблоны'],
    ['models/transfers server/getTemplateList', 'Маме на карту', 'Загружены не все шаблоны'],
    [
      'models/lyvVendrix server/lyvListTemplate-v3',
      'Мой телефон',
      'Шаблоны платежей временно не доступны, попробуйте позже.',
    ],
  ])('the list without %s shows the rest, and asks again', async (match, missing, notice) => {
    await cabinet.enter('demo', '/cabinet/other');
    await cabinet.bank.next({ match, answer: 'fail' });
    await cabinet.open(LIST);
    await cabinet.sees(notice);
    expect(names(cabinet)).toContain('Музыкальная школа');
    expect(names(cabinet)).not.toContain(missing);
    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(names(cabinet)).toContain(missing));
    expect(cabinet.text).not.toContain(notice);
  });

  it('a client without templates is told how to make one', async () => {
    await cabinet.enter('novice', LIST);
    await cabinet.sees('У Вас нет шаблонов');
    expect(cabinet.has('new-tabs')).toBe(false);
  });

  it('the address names a tab, and an unknown one means all', async () => {
    await cabinet.enter('demo', `${LIST}?open=avto`);
    await cabinet.until(() => expect(names(cabinet)).toEqual(['Коплю на отпуск']));
    await cabinet.open(`${LIST}?open=nothing`);
    await cabinet.until(() => expect(names(cabinet).length).toBeGreaterThan(8));
  });

  it('a template that has just been made is shown also where the tab of another kind was chosen', async () => {
    await cabinet.enter('demo', `${LIST}?open=avto`);
    await cabinet.until(() => expect(names(cabinet)).toEqual(['Коплю на отпуск']));
    const { Storage } = TestBed.inject(TemplateService);
    const whole = Storage.TemplateList;
    Storage.removeTemplate('5001');
    expect(names(cabinet)).toEqual(['Коплю на отпуск']);
    Storage.initTemplates(whole);
    await cabinet.until(() => expect(names(cabinet)).toContain('Мой телефон'));
  });

  it('a created template leads back to the list, however often Enter was pressed', async () => {
    await cabinet.enter('demo', LIST);
    await cabinet.open(NEW_INTERNET);
    await fillIn();
    pressEnter(cabinet.all('tv-payment-form input').at(-1), 2);
    expect(await cabinet.bank.received('server/lyvSaveTemplate')).toBe(0);
    pressEnter(document.body, 2);
    await cabinet.sees('Шаблон создан');
    // Beneath the message already, whatever comes to stand in its place.
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));
    pressEnter(document.body);
    expect(await cabinet.bank.received('server/lyvSaveTemplate')).toBe(1);
  });

  it('after a lost answer the list tells whether the template is there', async () => {
    await cabinet.enter('demo', LIST);
    await cabinet.open(NEW_INTERNET);
    await fillIn();
    await cabinet.bank.next({ match: SAVE, answer: 'lose-reply' });
    await cabinet.tap('Создать шаблон');
    await cabinet.sees('Проверьте список шаблонов');
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));
    await cabinet.until(() => expect(names(cabinet)).toContain('Интернет «Паутинка»'));
  });

  it('the question about a changed template goes with its page, and bars no later one', async () => {
    const template = '/cabinet/template/payment/5001';
    await cabinet.enter('demo', LIST);
    await cabinet.open(template);
    await cabinet.fill('Сумма', '600');
    const body = { data: { response: { Error: '5', Message: 'Имя уже занято' } } };
    await cabinet.bank.next({ match: SAVE, answer: 'body', body });
    await cabinet.tap('Сохранить');
    await cabinet.sees('Имя уже занято');
    cabinet.back();
    cabinet.back();
    await cabinet.sees('были внесены изменения');
    await cabinet.open('/cabinet/other');
    await cabinet.until(() => expect(cabinet.text).not.toContain('были внесены изменения'));
    await cabinet.open(template);
    await cabinet.fill('Сумма', '600');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Изменения в шаблоне сохранены');
  });

  it('a changed template is left without a question once no order can be signed any more', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open(LIST);
    await cabinet.open('/cabinet/template/payment/5001');
    await cabinet.fill('Сумма', '600');
    const Message = 'Превышено количество попыток подписания на сегодня';
    const body = { data: { response: { Error: '5', Message } } };
    await cabinet.bank.next({ match: SAVE, answer: 'body', body });
    await cabinet.tap('Сохранить');
    await cabinet.sees(Message);
    cabinet.back();
    cabinet.back();
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));
    expect(cabinet.text).not.toContain('были внесены изменения');
  });

  it('a changed template asks before it is left also while its fee is slow to come', async () => {
    await cabinet.enter('demo', LIST);
    await cabinet.open('/cabinet/template/payment/5001');
    await cabinet.fill('Сумма', '600');
    const fee = new Subject<never>();
    vi.spyOn(TestBed.inject(PaymentService), 'getPaymentCommisVX').mockReturnValue(fee);
    await cabinet.tap('К оплате');
    await cabinet.tap('Нет');
    await cabinet.until(() => expect(cabinet.has('.modalContainer')).toBe(false));
    expect(fee.observed).toBe(true);
    cabinet.back();
    await cabinet.sees('были внесены изменения');
    expect(fee.observed).toBe(false);
  });

  it('a question whose place is taken is no answer: the page and its changes stay', async () => {
    const template = '/cabinet/template/transfer/303_';
    const closeDialog = () =>
      cabinet.until(() => {
        expect(cabinet.has('.modalContainer')).toBe(true);
        expect(cabinet.has('.is-opening, .is-closing')).toBe(false);
        cabinet.back();
      });
    await cabinet.enter('demo', '/cabinet/other');
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open(LIST);
    await cabinet.open(template);
    await cabinet.fill('Сумма', '600');
    cabinet.back();
    await cabinet.sees('были внесены изменения');
    // As the warning that the session is about to end does.
    TestBed.inject(ModalService).showInfo('Сессия скоро завершится');
    await cabinet.sees('Сессия скоро завершится');
    expect(cabinet.text).not.toContain('были внесены изменения');
    expect(cabinet.url).toBe(template);
    await closeDialog();
    cabinet.back();
    await cabinet.sees('были внесены изменения');
    await closeDialog();
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));
  });

  it('a template that the sign-in has led to ends in the list, not at the PIN again', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    vi.spyOn(TestBed.inject(RoutingState), 'getHistory').mockReturnValue(['/pincode/login']);
    const { url, opener } = TestBed.runInInjectionContext(parentPage);
    expect([url, opener]).toEqual([LIST, LIST]);
  });

  it('a template that is done while its client is elsewhere is left when they come back', async () => {
    const template = '/cabinet/template/transfer/303_';
    await cabinet.enter('demo', template);
    const { open } = TestBed.runInInjectionContext(parentPage);
    await cabinet.open('/cabinet/other');
    open(LIST);
    await cabinet.open(template);
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));
  });

  it('a template found again asks the vendor anew once its debt may have been paid elsewhere', async () => {
    await cabinet.enter('demo', '/cabinet/template/payment/5001');
    await cabinet.sees('К оплате');
    const page = getDebugNode(cabinet.all('payment-template-page')[0])
      ?.componentInstance as PaymentTemplatePageComponent;
    const screen = getDebugNode(cabinet.all('tv-payment-template-create')[0])
      ?.componentInstance as PaymentTemplateCreateComponent;
    const former = screen.form;
    TestBed.inject(PaymentService).paid$.next(payerIn(former));
    page.ionViewWillEnter();
    expect(screen.form === former).toBe(false);
    await cabinet.until(() => expect(screen.form.Prefilled).toBe(true));
  });

  it('an autopayment of the debt is not paid by hand while nothing is owed', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const body = { Error: '0', Id: '1', AddInfo: [{ AddInfoKey: 'SumSTrs', Value: '0.00' }] };
    await cabinet.bank.next({ match: '/lyv-vendrix/pupay-check', answer: 'body', body });
    await cabinet.open('/cabinet/template/payment/5004');
    await cabinet.sees('Сейчас задолженности нет');
    expect(cabinet.button('К оплате')?.disabled).toBe(true);
  });

  it('an authorisation that nobody hands over leads to the list', async () => {
    await cabinet.enter('demo', '/cabinet/template/non-accept');
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));
  });

  it('a regular transfer is confirmed with its period and first day', async () => {
    await cabinet.enter('demo', '/cabinet/template/create/transfer/external/to-card');
    await cabinet.fill('Карта зачисления', '4111 1111 1111 1111');
    await cabinet.fill('Сумма', '100');
    await cabinet.tap('Задать периодичность');
    await cabinet.tap('Создать шаблон');
    await cabinet.until(() =>
      expect(cabinet.texts('transfer-confirmation dt')).toEqual(
        expect.arrayContaining(['Период', 'Следующая дата выполнения']),
      ),
    );
  });

  const scheduled = [
    ['transfer/301_1', 'transfers', 'Перевести'],
    ['payment-order/new/304_', 'PaymentOrders', 'К оплате'],
  ] as const;
  const openScheduled = async ([address, module]: readonly string[], schedule: object) => {
    await cabinet.enter('demo', LIST);
    const all = await cabinet.bank.ask<{ id: string; properties: object }[]>('platformTemplates', {
      login: 'demo',
    });
    const properties = all.find(({ id }) => address.endsWith(id))?.properties;
    const ScheduleAttributes = { Properties: { Period: 'month', ...schedule } };
    const ReadRs = { Properties: { ...properties, ScheduleAttributes } };
    const body = { code: '1', data: { response: { mcp: { Body: { ReadRs } } } } };
    const match = `models/${module} server/getTemplateData`;
    await cabinet.bank.next({ match, answer: 'body', body });
    await cabinet.open(`/cabinet/template/${address}`);
  };

  it.each(scheduled)(
    '%s can be paid by hand on the day of its schedule, but not saved with that day',
    async (...template) => {
      await openScheduled(template, { NextExecutionDate: toIsoDateLocal(new Date()) });
      await cabinet.sees('Дата не может быть ранее');
      await cabinet.until(() => expect(cabinet.button(template[2])?.disabled).toBe(false));
      expect(cabinet.button('Сохранить')?.disabled).toBe(true);
      await cabinet.tap(template[2]);
      await cabinet.sees('Проверьте введенные данные');
    },
  );

  it.each(scheduled)('%s is saved unchanged once the bank has stopped it', async (...template) => {
    await openScheduled(template, {
      NextExecutionDate: toIsoDateLocal(addDays(new Date(), 9)),
      Warnings: [{ Pid: { Id: 'ExecutionTriesCountLimitReached' } }],
    });
    await cabinet.sees('необходимо снова сохранить шаблон');
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(false));
  });

  it.each([
    ['refused', { answer: 'declined' }],
    ['lost to a fault of the server', { answer: 'fail', errorCode: 'Fault' }],
  ] as const)('a schedule is told to be cancelled when its save is %s', async (_, answer) => {
    await cabinet.enter('demo', '/cabinet/template/transfer/301_1');
    await cabinet.tap('Задать периодичность');
    await cabinet.bank.next({ match: 'models/transfers server/saveTemplate', ...answer });
    await cabinet.tap('Сохранить');
    await cabinet.sees('Мы отправили код');
    const [{ text }] = await cabinet.bank.look<{ text: string }[]>('messages');
    await cabinet.fill('Цифра 1', /\d{4}/.exec(text)?.[0] ?? '');
    await cabinet.tap('Подтвердить');
    await cabinet.sees('Расписание шаблона отменено, но изменения не сохранены');
  });

  it('a fixed payment order opens for paying, and "edit" in its address lets it be changed', async () => {
    const address = '/cabinet/template/payment-order/self/304_';
    const canSave = () => cabinet.button('Сохранить')?.disabled === false;
    await cabinet.enter('demo', address);
    await cabinet.tap('Перевести');
    await cabinet.sees('Новое платёжное поручение');
    cabinet.back();
    expect(cabinet.text).not.toContain('Задать периодичность');

    await cabinet.open(`${address}#edit`);
    await cabinet.sees('Редактирование шаблона');
    expect(canSave()).toBe(false);
    await cabinet.tap('Задать периодичность');
    await cabinet.until(() => expect(canSave()).toBe(true));
    await cabinet.fill('Сумма', '0');
    await cabinet.tap('Сохранить');
    await cabinet.until(() => expect(cabinet.has('[aria-invalid="true"]')).toBe(true));
    expect(await cabinet.bank.received('server/saveTemplate')).toBe(0);
  });

  it('a payment order waits for the last one, which the client has left, instead of being lost', async () => {
    const address = '/cabinet/template/payment-order/self/304_';
    const answer = new Subject<TransferAnswer>();
    await cabinet.enter('demo', address);
    vi.spyOn(TestBed.inject(PaymentOrderService), 'executePayment').mockReturnValue(answer);
    await cabinet.tap('Перевести');
    await cabinet.tap('Подтвердить');
    await cabinet.until(() => expect(answer.observed).toBe(true));
    await cabinet.open(LIST);
    await cabinet.open(address);
    const isHeld = () => cabinet.has('tv-form-body[inert] payment-order-self');
    await cabinet.until(() => expect(isHeld()).toBe(true));
    answer.complete();
    await cabinet.until(() => expect(isHeld()).toBe(false));
  });

  it('a template of several bills keeps those that are ticked, with the debts of today', async () => {
    interface Save {
      action?: string;
      fields: { AttrValues: { AttrValuesItem: { AttrValuesKey: string }[] } };
    }
    await cabinet.enter('demo', '/cabinet/template/payment/5002');
    await cabinet.sees('Итого');
    expect(cabinet.button('Сохранить')?.disabled).toBe(true);
    const [, first] = cabinet.all<HTMLInputElement>('sub-payments input[type="checkbox"]');
    first.click();
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(false));
    await cabinet.tap('Сохранить');
    await cabinet.sees('Изменения в шаблоне сохранены');
    const calls = await cabinet.bank.look<Save[]>('calls');
    const save = calls.find(({ action }) => action === 'server/lyvSaveTemplate');
    const names = save?.fields.AttrValues.AttrValuesItem.map((one) => one.AttrValuesKey);
    expect(names?.filter((name) => name.includes('SubPayment'))).toEqual(['SubPayment2']);
  });

  it.each(['payment/5001', 'transfer/303_', 'payment-order/new/304_'])(
    '%s takes nothing while it is being deleted',
    async (address) => {
      const answer = new Subject<boolean>();
      await cabinet.enter('demo', LIST);
      vi.spyOn(TestBed.inject(TemplateService), 'deleteTemplate').mockReturnValue(answer);
      await cabinet.open(`/cabinet/template/${address}`);
      await cabinet.tap('Удалить шаблон');
      await cabinet.tap('Да');
      const isHeld = () => cabinet.has('[inert] tv-form-body, tv-form-body[inert]');
      await cabinet.until(() => expect([answer.observed, isHeld()]).toEqual([true, true]));
      answer.next(false);
      await cabinet.until(() => expect(isHeld()).toBe(false));
    },
  );

  it('a payment by bank details opens with its recipient, also by its address alone', async () => {
    await cabinet.enter('demo', '/cabinet/template/payment-order/new/304_');
    await cabinet.sees('К оплате');
    // At once: no client is to see the bank ask for the fields one by one.
    expect(cabinet.text).toContain('Музыкальная школа «Камертон»');
    expect(cabinet.text).not.toMatch(/обязательно для заполнения|Название банка/);
    await cabinet.until(() => expect(cabinet.button('К оплате')?.disabled).toBe(false));
    expect(cabinet.button('Сохранить')?.disabled).toBe(true);
  });

  it('a past payment by bank details can be kept as it stands, however long its purpose is', async () => {
    interface Past {
      way?: string;
      orderId?: string;
      message?: string;
    }
    await cabinet.enter('demo', LIST);
    const { operations } = await cabinet.bank.look<{ operations: Past[] }>('books/demo');
    const long = operations.find((one) => one.way === 'details' && (one.message?.length ?? 0) > 50);
    await cabinet.open(`/cabinet/template/create/payment-order/new/${long?.orderId}`);
    await cabinet.until(() => expect(cabinet.button('Создать шаблон')?.disabled).toBe(false));
  });

  it('a payment to a bank that is no more says so, since nobody can press its buttons', async () => {
    await cabinet.enter('demo', LIST);
    const match = '/suggestions/api/4_1/rs/suggest/bank';
    await cabinet.bank.next({ match, answer: 'body', body: { suggestions: [] } });
    await cabinet.open('/cabinet/template/payment-order/new/304_');
    await cabinet.sees('Оплата по данным реквизитам невозможна');
    expect(cabinet.button('К оплате')?.disabled).toBe(true);
  });

  it('a change of a payment by bank details is asked about, however soon the client leaves', async () => {
    await cabinet.enter('demo', LIST);
    await cabinet.open('/cabinet/template/payment-order/new/304_');
    await cabinet.until(() => expect(cabinet.button('К оплате')?.disabled).toBe(false));
    await cabinet.fill('Сумма', '5000');
    cabinet.back();
    await cabinet.sees('были внесены изменения');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Изменения в шаблоне сохранены');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.url).toBe(LIST));

    // A schedule, too, goes without the check that the page's own button begins with.
    await cabinet.open('/cabinet/template/payment-order/new/304_');
    await cabinet.tap('Задать периодичность');
    cabinet.back();
    await cabinet.sees('были внесены изменения');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Мы отправили код');
  });

  it('a change of a transfer is asked about, too, however soon the client leaves', async () => {
    await cabinet.enter('demo', LIST);
    await cabinet.open('/cabinet/template/transfer/303_');
    await cabinet.fill('Сумма', '600');
    cabinet.back();
    await cabinet.sees('были внесены изменения');
  });

  it('a payment whose client leaves while the bank looks at its fields is called off, a save is made', async () => {
    const address = '/cabinet/template/payment-order/new/304_';
    const settled = new Subject<null>();
    vi.spyOn(PaymentOrderNewFormModel.prototype, 'settle').mockReturnValue(settled);
    await cabinet.enter('demo', address);
    const price = vi.spyOn(TestBed.inject(PaymentOrderService), 'preCalcFee');
    await cabinet.tap('К оплате');
    await cabinet.open(LIST);
    settled.next(null);
    await cabinet.sees('Операция не выполнена');

    await cabinet.open(address);
    await cabinet.fill('Сумма', '5000');
    await cabinet.tap('Сохранить');
    await cabinet.open(LIST);
    settled.next(null);
    await cabinet.sees('Изменения в шаблоне сохранены');
    expect(price).not.toHaveBeenCalled();
  });

  it('a payment by bank details whose further fields have not come can not be saved', async () => {
    const match = 'models/lyvPaymentService server/GetPaymentOrderFields';
    await cabinet.enter('demo', LIST);
    const ask = vi.spyOn(TestBed.inject(PaymentOrderService), 'getPaymentOrderFields');
    await cabinet.bank.next({ match, answer: 'late', ms: 1 });
    await cabinet.bank.next({ match, answer: 'fail' });
    await cabinet.open('/cabinet/template/payment-order/new/304_');
    await cabinet.sees('Операция не удалась');
    cabinet.back();
    await cabinet.fill('Имя шаблона', 'Музыка');
    expect(cabinet.button('Сохранить')?.disabled).toBe(true);
    const isOfTemplate = ask.mock.calls.map(([, , , isTemplate]) => isTemplate);
    expect(isOfTemplate.slice(0, 2)).toEqual([false, true]);
  });

  it('while new passport data are checked, an autopayment can be switched off and on again', async () => {
    const flip = () => cabinet.tap('Автоплатеж');
    const hasPlan = () => cabinet.has('payment-template-plan');
    await cabinet.bank.tell('passport', { login: 'demo', isExpired: true, status: 1 });
    await cabinet.enter('demo', '/cabinet/template/payment/5003');
    await cabinet.until(() => expect(hasPlan()).toBe(true));
    await flip();
    await cabinet.until(() => expect(hasPlan()).toBe(false));
    await flip();
    await cabinet.until(() => expect(hasPlan()).toBe(true));

    await cabinet.open(LIST);
    await cabinet.open('/cabinet/template/payment/5001');
    await cabinet.sees('Автоплатеж станет доступен на следующий рабочий день');
    expect(hasPlan()).toBe(false);
  });
});
