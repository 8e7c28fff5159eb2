/*
 * Drives the self-employed pages through a test cabinet whose bank can be told to answer late,
 * fail, lose a reply or send a given body. A table of orders feeds three common tests: two taps, a
 * lost reply and a refusal. The tests after it take single cases of autopayments, receipts, tax
 * payments and monthly figures. Most follow one pattern: enter as a client, prepare the next
 * answer of the bank, act, then wait for a text and count what was sent. The prepared answer has
 * to stand before the act that triggers the call.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { HttpError } from '@bank/core/requests/http-error';
import { HistoryService } from '@bank/history/history.service';
import { HistoryItemModel } from '@bank/history/model/history-item-model';
import { OperationDetailsModel } from '@bank/history/model/operation-details-model';
import { ProductCache } from '@bank/products/product-cache';
import { Cabinet } from '@bank/shell/testing/cabinet';
import {
  SelfEmployedPaymentDocumentModel,
  SelfEmployedPaymentDocumentRecord,
} from '../model/payment-document-model';
import { SelfEmployedService } from '../self-employed.service';
import { SelfEmployedTaxPayService } from '../tax-pay.service';
import { SelfEmployedTaxPayPageComponent } from './tax-pay/tax-pay-page';

const SECTION = '/cabinet/self-employed';
const MAIN = `${SECTION}/main`;
const UNKNOWN = 'Результат операции неизвестен';
/** In a dialog, or on the page that explains the service's reasons. */
const REFUSED = /Сервис временно недоступен|Неизвестная ошибка/;
/**
 * Wraps a result in the layers of an approved reply, so an error inside Value comes in an answer
 * that succeeded as a request. It is spread into bank.next next to match.
 */
const value = (Value: object) => ({
  answer: 'body',
  body: {
    code: '1',
    data: {
      response: { mcp: { Body: { ActionRs: { ActionResult: { Result: 'Approved', Value } } } } },
    },
  },
});

describe('the self-employed, when the bank answers oddly', { timeout: 60_000 }, () => {
  const cabinet = new Cabinet();
  const service = (path: string) => `/szn/api/${path}`;

  // Orders are known either by their path or by the name of their service, so both are compared.
  // The array's includes wants a whole match: part of a path counts nothing.
  async function sent(name: string): Promise<number> {
    const calls = await cabinet.bank.look<{ path: string; service?: string }[]>('calls');
    return calls.filter((call) => [call.service, call.path].includes(name)).length;
  }

  // Picks options in a select field found by its label. Several options are tapped in turn, so a
  // field that needs confirming gets 'Применить' as the last one.
  async function choose(label: string, ...options: string[]): Promise<void> {
    const field = await cabinet.until(() => {
      const found = cabinet
        .all('[role="combobox"]')
        .find((box) =>
          box.closest('select-control, select-product-control')?.textContent?.includes(label),
        );
      // Throwing makes until try again; the text of the page is put in so that a timeout tells
      // what was there instead.
      if (!found) throw new Error(`There is no "${label}" in: ${cabinet.text}`);
      return found;
    });
    field.click();
    for (const option of options) await cabinet.tap(option);
  }

  // For each order: who gives it and where, the call that carries it, the steps up to the last
  // button, that button, and the text that proves success. A new entry here runs through all three
  // common tests. The 'done' of a binding is the heading of the waiting page, since the client
  // still has to confirm.
  const orders = {
    registration: {
      client: 'novice',
      address: `${SECTION}/register/become`,
      call: service('account/post-registration'),
      prepare: async () => {
        await choose('Регион деятельности', 'Москва');
        await choose('Вид деятельности', 'Фотограф', 'Применить');
      },
      button: 'Зарегистрироваться',
      done: 'Успешная регистрация',
    },
    binding: {
      client: 'second',
      address: `${SECTION}/register/already`,
      call: service('account/post-bind-partner-with-inn'),
      prepare: async () => {
        await choose('Регион деятельности', 'Москва');
        await choose('Вид деятельности', 'Фотограф', 'Применить');
      },
      button: 'Подключить сервис',
      done: 'Для завершения регистрации',
    },
    cancellation: {
      client: 'demo',
      address: MAIN,
      call: service('income/post-cancel-receipt'),
      prepare: async () => {
        await cabinet.tap('Занятие английским');
        await cabinet.tap('Аннулировать чек');
        // While there is no radio button, the index gives undefined and the click throws, so until
        // repeats it.
        await cabinet.until(() => cabinet.all('input[type="radio"]')[0].click());
        await cabinet.tap('Аннулировать чек');
      },
      button: 'Аннулировать',
      done: 'Чек аннулирован',
    },
    'end of the service': {
      client: 'demo',
      address: `${MAIN}/disable`,
      call: service('account/post-unbind-partner'),
      // Nothing needs to be chosen: the page as it opens already stands for ending only the
      // service.
      prepare: async () => undefined,
      button: 'Применить',
      done: 'Сервис отключён',
    },
    'end of the tax regime': {
      client: 'demo',
      address: `${MAIN}/disable`,
      call: service('account/post-unregistration'),
      // This one tap is the whole difference from the order above, and it must lead to another
      // call.
      prepare: () => cabinet.tap('Сняться с учета'),
      button: 'Применить',
      done: 'Сервис отключён',
    },
    autopayment: {
      client: 'demo',
      address: `${MAIN}/autopay`,
      call: 'CB_CREATEAUTOPAYMENT',
      prepare: () => choose('Источник списания', 'Текущий счёт'),
      button: 'Подключить',
      done: 'Платеж успешно подключен',
    },
    'end of the autopayment': {
      client: 'demo',
      address: `${MAIN}/autopay`,
      call: 'CB_STOPAUTOPAYMENT',
      // There has to be an autopayment before one can be ended, so it is connected first. That
      // sends CB_CREATEAUTOPAYMENT, which is not the call counted here.
      prepare: async () => {
        await choose('Источник списания', 'Текущий счёт');
        await cabinet.tap('Подключить');
        await cabinet.sees('Платеж успешно подключен');
        await cabinet.tap('Закрыть');
      },
      button: 'Отключить',
      done: 'Платеж успешно отключен',
    },
  } as const;
  // Object.keys is typed as string[], so the cast brings back the literal names that index the
  // table.
  const names = Object.keys(orders) as (keyof typeof orders)[];

  it.each(names)('sends one %s for two taps', async (name) => {
    const { client, address, call, prepare, button, done } = orders[name];
    await cabinet.enter(client, address);
    await prepare();
    // The 300 ms keep the first order open while the second tap arrives; with an instant answer
    // the test could pass without any guard.
    await cabinet.bank.next({ match: call, answer: 'late', ms: 300 });
    // A click on a disabled button does nothing, so without this wait no order might be sent at
    // all.
    await cabinet.until(() => expect(cabinet.button(button)?.disabled).toBe(false));
    // The label must match exactly, so 'Аннулировать' does not find 'Аннулировать чек'. Of several
    // such buttons the last in the document is taken.
    const last = cabinet
      .all<HTMLButtonElement>('button')
      .findLast((one) => one.textContent.trim() === button);
    // The two clicks follow each other without an await, so no reply can come in between.
    last?.click();
    last?.click();
    await cabinet.sees(done);
    expect(await sent(call)).toBe(1);
  });

  // The order reaches the bank and only its answer is missing, so either claim could be untrue.
  it.each(names)('calls a %s whose reply is lost neither done nor failed', async (name) => {
    const { client, address, call, prepare, button, done } = orders[name];
    await cabinet.enter(client, address);
    await prepare();
    await cabinet.bank.next({ match: call, answer: 'lose-reply' });
    await cabinet.tap(button);
    await cabinet.sees(UNKNOWN);
    expect(cabinet.text).not.toContain(done);
    // One call also shows that the order was not repeated by itself after the loss.
    expect(await sent(call)).toBe(1);
  });

  it.each(names)('keeps the client on the page of a refused %s', async (name) => {
    const { client, address, call, prepare, button, done } = orders[name];
    await cabinet.enter(client, address);
    await prepare();
    // Taken after the preparation, which may navigate, and before the tap that is refused.
    const { url } = cabinet;
    await cabinet.bank.next({ match: call, answer: 'fail' });
    await cabinet.tap(button);
    await cabinet.until(() => expect(cabinet.text).toMatch(REFUSED));
    expect(cabinet.text).not.toContain(done);
    // These two may move to the page that gives the reason for the refusal, so their address is
    // left open.
    if (name !== 'registration' && name !== 'binding') expect(cabinet.url).toBe(url);
  });

  it('returns to "Ещё" with a word when the status cannot be read', async () => {
    // Set before entering, because the status is asked for on the way in.
    await cabinet.bank.next({ match: service('account/get-user-bank-status'), answer: 'fail' });
    await cabinet.enter('demo', MAIN);
    await cabinet.sees('Сервис временно недоступен');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/other'));
  });

  // A failed list and an empty one must not look alike: after a failure the client could already
  // have an autopayment, and the button would offer a second.
  it('offers an autopayment only when the bank has said that there is none', async () => {
    await cabinet.bank.next({ match: 'CB_GETAUTOPAYMENTLIST', answer: 'fail' });
    await cabinet.enter('demo', `${MAIN}/autopay`);
    await cabinet.sees('Не удалось узнать, подключен ли автоплатеж');
    expect(cabinet.button('Подключить')).toBeUndefined();
    // An error code with the text that there are no autopayments counts as an answer, and only now
    // does the button appear.
    await cabinet.bank.next({
      match: 'CB_GETAUTOPAYMENTLIST',
      ...value({ ERRORCODE: -20700, ERRORMESSAGE: 'Автоплатежей нет' }),
    });
    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(cabinet.button('Подключить')).toBeDefined());
  });

  it('lets nobody step back from an autopayment on its way to a page that would offer a second one', async () => {
    await cabinet.enter('demo', MAIN);
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open(`${MAIN}/autopay`);
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.bank.next({ match: 'CB_CREATEAUTOPAYMENT', answer: 'late', ms: 400 });
    await cabinet.tap('Подключить');
    // Falls within the 400 ms in which the order is still open; the address below must be the same
    // afterwards.
    cabinet.back();
    await cabinet.sees('Платеж успешно подключен');
    expect(cabinet.url).toBe(`${MAIN}/autopay`);
  });

  it('lets no key put another account in the place of the one that an autopayment is made for', async () => {
    await cabinet.enter('demo', `${MAIN}/autopay`);
    // A Subject answers only when told to, so the order stays open for as long as the field is
    // examined. The constant below hides the path helper of the same name within this test.
    const answer = new Subject<{ id: string }>();
    const service = TestBed.inject(SelfEmployedService);
    vi.spyOn(service, 'createClientAutopayment').mockReturnValue(answer);
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.tap('Подключить');
    // An inert element takes neither focus nor input, so the keyboard cannot change the account
    // either.
    await cabinet.until(() => expect(cabinet.has('select-product-control[inert]')).toBe(true));
    answer.next({ id: '1' });
    await cabinet.sees('Платеж успешно подключен');
  });

  it('shows the autopayment that another device has connected meanwhile when one is off, and offers no account in dollars', async () => {
    // Starts on another page so that the spies are in place before the autopayment page reads its
    // list.
    await cabinet.enter('demo', `${MAIN}/reference`);
    const service = TestBed.inject(SelfEmployedService);
    // Three readings in a row: autopayment 1, then 2 from the other device, then none. The page
    // has to read the list again after each stop to get from one to the next.
    vi.spyOn(service, 'getClientAutopaymentList')
      .mockReturnValueOnce(of([{ id: 1, accountNumber: '1' }]))
      .mockReturnValueOnce(of([{ id: 2, accountNumber: '2' }]))
      .mockReturnValue(of([]));
    const stopped = vi.spyOn(service, 'stopClientAutopayment').mockReturnValue(of(null));
    await cabinet.open(`${MAIN}/autopay`);
    await cabinet.tap('Отключить');
    await cabinet.sees('Платеж успешно отключен');
    await cabinet.tap('Закрыть');
    await cabinet.tap('Отключить');
    // The second stop must carry the id of the newly read autopayment, not 1 again.
    await cabinet.until(() => expect(stopped.mock.calls).toEqual([[1], [2]]));
    await cabinet.tap('Закрыть');
    cabinet.all('[role="combobox"]')[0].click();
    // Waits until the options are open; otherwise the dollar account would be absent simply
    // because nothing is listed yet.
    await cabinet.sees('На отпуск');
    expect(cabinet.text).not.toContain('Долларовый счёт');
  });

  // A change of account consists of a stop and a new order. Here the stop succeeds and the new
  // order is refused, so the page must neither claim success nor go on showing the old
  // autopayment.
  it('says that the autopayment is off when its account could not be changed', async () => {
    await cabinet.enter('demo', `${MAIN}/autopay`);
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.tap('Подключить');
    await cabinet.sees('Платеж успешно подключен');
    await cabinet.tap('Закрыть');
    await cabinet.tap('Изменить счет');
    await cabinet.sees('Редактирование');
    // Prepared only after the first connection, which would otherwise have used up this refusal.
    await cabinet.bank.next({
      match: 'CB_CREATEAUTOPAYMENT',
      ...value({ ERRORCODE: -20702, ERRORMESSAGE: 'Счёт не подходит' }),
    });
    await cabinet.tap('Сохранить');
    await cabinet.sees('Автоплатеж отключен, подключить новый не удалось');
    await cabinet.until(() => expect(cabinet.button('Подключить')).toBeDefined());
    expect(cabinet.button('Отключить')).toBeUndefined();
  });

  it('moves the autopayment also when its sheet is closed between the two orders', async () => {
    await cabinet.enter('demo', `${MAIN}/autopay`);
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.tap('Подключить');
    await cabinet.sees('Платеж успешно подключен');
    await cabinet.tap('Закрыть');
    await cabinet.tap('Изменить счет');
    await cabinet.sees('Редактирование');
    // The delay leaves time to close the sheet while the stop is open and the second order has not
    // gone out.
    await cabinet.bank.next({ match: 'CB_STOPAUTOPAYMENT', answer: 'late', ms: 400 });
    await cabinet.tap('Сохранить');
    await cabinet.tap('Отменить');
    await cabinet.sees('Платеж успешно изменен');
    // One from the first connection and one from the move; with only one the client would be left
    // without an autopayment.
    expect(await sent('CB_CREATEAUTOPAYMENT')).toBe(2);
    expect(cabinet.button('Отключить')).toBeDefined();
  });

  it('tells of a receipt that is registered after its form has gone, and leaves the client in peace', async () => {
    await cabinet.enter('demo', MAIN);
    await cabinet.open(`${MAIN}/check-create/statement`);
    await cabinet.tap('Текущий счёт');
    await cabinet.until(() => {
      const lessons = cabinet.all('button').filter(({ textContent }) => /Илья/.test(textContent));
      // The newest still waits for its receipt.
      expect(lessons.length).toBeGreaterThan(0);
      // The click and the check of the button share one retry, so a click that came too early is
      // made again.
      lessons[0].click();
      expect(cabinet.button('Создать чек')?.disabled).toBe(false);
    });
    await cabinet.tap('Создать чек');
    await cabinet.sees('Количество');
    await cabinet.bank.next({
      match: service('income/post-income'),
      answer: 'late',
      ms: 400,
    });
    await cabinet.tap('Создать чек');
    // Leaves the form while the receipt is still on its way for 400 ms.
    await cabinet.open(`${MAIN}/personal-data`);
    await cabinet.sees('Чек зарегистрирован');
    // The message may appear anywhere, but it must not pull the client away from the page opened
    // meanwhile.
    expect(cabinet.url).toBe(`${MAIN}/personal-data`);
  });

  it('sends one payment of a tax for two taps', async () => {
    // A function, so that every use looks up the button as it is at that moment.
    const pay = () => cabinet.button('Оплатить');
    await cabinet.enter('demo', `${MAIN}/tax-pay/tax-list`);
    await cabinet.tap('1820');
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.until(() => expect(pay()?.disabled).toBe(false));
    pay()?.click();
    pay()?.click();
    // The field for the code shows that the payment has got through to its confirmation, so the
    // count below is not taken too early.
    await cabinet.until(() => expect(cabinet.has('[role="group"][aria-label="Код"]')).toBe(true));
    expect(await cabinet.bank.received('server/executePayment')).toBe(1);
  });

  // An empty answer is no statement without operations: the page must report an error and offer to
  // try again.
  it('calls no account empty whose statement has not come', async () => {
    await cabinet.enter('demo', MAIN);
    await cabinet.open(`${MAIN}/check-create/statement`);
    await cabinet.bank.next({ match: 'models/statements server/getStatement', answer: 'empty' });
    await cabinet.tap('Текущий счёт');
    await cabinet.sees('Что-то пошло не так');
    expect(cabinet.text).not.toContain('Ни одной операции не совершено');
    await cabinet.tap('Повторить');
    await cabinet.sees('Илья');
  });

  it('sends no payment of a tax that another device has paid since its page opened', async () => {
    await cabinet.enter('demo', `${MAIN}/tax-pay/tax-list`);
    await cabinet.tap('1820');
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.until(() => expect(cabinet.button('Оплатить')?.disabled).toBe(false));
    // Read once the button is enabled, when the page has its document; amount and number go into
    // the faked order, so that it fits this very tax.
    const { documentIndex, amount } = TestBed.inject(SelfEmployedTaxPayService).document ?? {};
    const history = TestBed.inject(HistoryService);
    const orders = HistoryItemModel.prepareData([{ Properties: { Id: '1', Amount: amount } }]);
    // Placed after the page has made its own check, so only a new check on the tap can find the
    // payment.
    vi.spyOn(history, 'getHistoryPaymentOrder').mockReturnValue(of(orders));
    const details = { Id: '1', FIELD_24: `Налог по квитанции №${documentIndex}` };
    vi.spyOn(history, 'getById').mockReturnValue(of(details as OperationDetailsModel));
    await cabinet.tap('Оплатить');
    await cabinet.sees('Платеж в обработке');
    // The button stays blocked, so the tax cannot be paid by a further tap either.
    expect(cabinet.button('Оплатить')?.disabled).toBe(true);
    expect(await cabinet.bank.received('server/executePayment')).toBe(0);
  });

  // If the history answers with nothing, an earlier payment cannot be ruled out. The page
  // therefore offers no payment until a retry has brought a proper answer.
  it("takes a silent history for no proof that a tax isn't paid yet", async () => {
    await cabinet.enter('demo', `${MAIN}/tax-pay/tax-list`);
    await cabinet.bank.next({
      match: 'models/transaction-history server/getList',
      answer: 'empty',
    });
    await cabinet.tap('1820');
    await cabinet.sees('Не удалось подготовить платеж');
    expect(cabinet.button('Оплатить')).toBeUndefined();
    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(cabinet.button('Оплатить')).toBeDefined());
  });

  it('holds back only a tax that an order without its details may have paid', async () => {
    await cabinet.enter('demo', `${MAIN}/reference`);
    const history = TestBed.inject(HistoryService);
    // The details fail for both orders, so amount and status alone must decide. 500 meets an order
    // that may be the payment, so the search rejects; 600 meets none; 700 meets only a declined
    // one. The last two give undefined, meaning no payment was found.
    const orders = HistoryItemModel.prepareData([
      { Properties: { Id: '1', Amount: 500 } },
      { Properties: { Id: '2', Amount: 700, Status: 'declined' } },
    ]);
    vi.spyOn(history, 'getHistoryPaymentOrder').mockReturnValue(of(orders));
    vi.spyOn(history, 'getById').mockReturnValue(throwError(() => HttpError.create('')));
    const find = (amount: number) =>
      firstValueFrom(
        TestBed.inject(SelfEmployedTaxPayService).findPayment({
          amount,
          documentIndex: '7',
        } as SelfEmployedPaymentDocumentModel),
      );
    await expect(find(500)).rejects.toBeInstanceOf(HttpError);
    await expect(find(600)).resolves.toBeUndefined();
    await expect(find(700)).resolves.toBeUndefined();
  });

  it('looks for the payment of a tax from the moment of its document, also west of Moscow', async () => {
    await cabinet.enter('demo', `${MAIN}/reference`);
    const history = TestBed.inject(HistoryService);
    const list = vi.spyOn(history, 'getHistoryPaymentOrder').mockReturnValue(of([]));
    // Only the building of the model falls in the stubbed zone. Read as local time there, 09:30
    // would be 17:30 UTC instead of 06:30, and payments of the first eleven hours would be missed.
    vi.stubEnv('TZ', 'America/Los_Angeles');
    const record = { createTime: '2026-11-12T09:30:00' } as SelfEmployedPaymentDocumentRecord;
    const document = new SelfEmployedPaymentDocumentModel(record);
    vi.unstubAllEnvs();
    await firstValueFrom(TestBed.inject(SelfEmployedTaxPayService).findPayment(document));
    // The expected moment names its offset, so it does not depend on the zone of the machine that
    // runs the test.
    expect(list.mock.calls[0][0]).toEqual(new Date('2026-11-12T09:30:00+03:00'));
  });

  it('finds what has just been paid also on a phone whose clock is slow', async () => {
    await cabinet.enter('demo', `${MAIN}/tax-pay/tax-list`);
    await cabinet.tap('1820');
    await cabinet.until(async () => {
      const calls = await cabinet.bank.look<{ fields: { EndDateTime?: string } }[]>('calls');
      // Takes the first call that carries an end of the period. As long as there is none, the
      // comparison below fails and until looks again.
      const [end = ''] = calls.flatMap(({ fields }) => fields.EndDateTime ?? []);
      // The end has to lie ahead of the phone's own time; a period ending at a slow clock's "now"
      // would cut off the latest payments.
      expect(Date.parse(end)).toBeGreaterThan(Date.now());
    });
  });

  it('shows no figures of another month after a failed load', async () => {
    await cabinet.enter('demo', `${MAIN}/income-information`);
    // The first month must be on display before the failure, or there would be no old figures that
    // could remain.
    await cabinet.sees('Рассчитанный налог за период');
    await cabinet.bank.next({ match: service('income/get-income-for-period'), answer: 'fail' });
    // The second field is the year, the first being the month; changing it triggers the load that
    // fails.
    cabinet.all('[role="combobox"]')[1].click();
    await cabinet.tap('2019');
    await cabinet.sees('Не удалось загрузить данные о доходе');
    expect(cabinet.text).not.toContain('Рассчитанный налог');
  });

  it('shows the figures of a month also when they come as texts', async () => {
    // The amounts are strings on purpose, and must still come out grouped and with a decimal
    // comma.
    const body = { totalAmount: '12345.50', canceledTotalAmount: '0', tax: '493.82' };
    const match = service('income/get-income-for-period');
    await cabinet.enter('demo', `${MAIN}/income-information`);
    await cabinet.sees('Рассчитанный налог за период');
    await cabinet.bank.next({ match, answer: 'body', body });
    cabinet.all('[role="combobox"]')[1].click();
    await cabinet.tap('2019');
    await cabinet.sees('12 345,50');
  });

  it("counts what has been earned since when a client comes back to a month's figures", async () => {
    let page: unknown;
    await cabinet.enter('demo', `${MAIN}/reference`);
    // Subscribed before the page opens, so the variable holds the instance of the income page by
    // the time its figures are seen.
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    await cabinet.open(`${MAIN}/income-information`);
    await cabinet.sees('Рассчитанный налог за период');
    const body = { totalAmount: 12345.5, canceledTotalAmount: 0, tax: 493.82 };
    const match = service('income/get-income-for-period');
    await cabinet.bank.next({ match, answer: 'body', body });
    // Stands for coming back with the month unchanged. The new amount can only appear if entering
    // alone sends a request.
    (page as { ionViewWillEnter(): void }).ionViewWillEnter();
    await cabinet.sees('12 345,50');
  });

  it('asks what is on the accounts when a client comes back to a tax', async () => {
    await cabinet.enter('demo', `${MAIN}/tax-pay/tax-list`);
    let page: unknown;
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    await cabinet.tap('1820');
    await choose('Источник списания', 'Текущий счёт');
    await cabinet.until(() => expect(cabinet.button('Оплатить')?.disabled).toBe(false));
    // Set once the page has settled, so the balance questions of its first opening are not
    // counted.
    const asked = vi.spyOn(TestBed.inject(ProductCache), 'getBalanceInfo');
    (page as SelfEmployedTaxPayPageComponent).ionViewWillEnter();
    await cabinet.until(() => expect(asked).toHaveBeenCalled());
  });

  it('asks anew for the sender whom the opener of a receipt did not learn', async () => {
    await cabinet.enter('demo', `${MAIN}/reference`);
    // Only one answer fails: the cabinet opens without the status, and the receipt that is opened
    // from it has to ask again by itself.
    await cabinet.bank.next({ match: service('account/get-user-bank-status'), answer: 'fail' });
    await cabinet.open(MAIN);
    await cabinet.sees('Не удалось узнать о налогах');
    await cabinet.tap('Занятие английским');
    await cabinet.sees('Соколова Мария Андреевна');
  });

  it('narrows the receipts by a search, and forgets what was typed into a dismissed filter', async () => {
    await cabinet.enter('demo', MAIN);
    await cabinet.sees('Занятие английским');
    await cabinet.tap('Фильтр');
    // Typed in capitals although the receipt has the word in small letters, so the search must
    // ignore case.
    await cabinet.fill('Поиск по операциям', 'ТЕКСТ');
    await cabinet.tap('Применить');
    await cabinet.until(() => {
      expect(cabinet.text).toContain('Перевод текста');
      expect(cabinet.text).not.toContain('Занятие английским');
    });

    await cabinet.tap('Фильтр');
    await cabinet.fill('Поиск по операциям', 'ничего такого');
    await cabinet.tap('Закрыть');
    // The dialog must be gone before the chip beneath it is tapped.
    await cabinet.until(() => expect(cabinet.has('self-employed-income-filter-modal')).toBe(false));
    // The chip still bears the applied word, not the one typed before closing. Removing it must
    // bring back all receipts and leave no chip behind.
    await cabinet.tap('Убрать фильтр: ТЕКСТ');
    await cabinet.sees('Занятие английским');
    await cabinet.until(() =>
      expect(cabinet.texts('self-employed-filter-chips .filter-options__item')).toEqual([]),
    );
  });
});
