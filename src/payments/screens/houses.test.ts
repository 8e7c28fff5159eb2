/*
 * Drives the house, meter, bill and receipt screens through a running cabinet and a simulated
 * bank, and checks both what the client sees and what the bank has received. Most tests enter as
 * the demo client, lead the screens to a certain point, arrange the bank's next answer and then
 * tap. The arranging has to come before the tap that sends the call. A table of orders holds the
 * way to the last tap of each, so that the same replies can be tried on all of them, and single
 * tests reuse its entries. Some tests write to the shared state store or call a page's lifecycle
 * hook by hand, to reach moments that tapping alone would not.
 */
import { Location } from '@angular/common';
import { getDebugNode } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { addMonths } from '@bank/core/dates/calendar';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { HouseListService } from '../engine/house-list.service';
import { setFieldText } from '../engine/model/vendor-field-control';
import { PaymentNavigationService } from '../engine/payment-navigation.service';
import { PaymentStateKey, PaymentStateStore } from '../engine/payment-state-store';
import { ElsFormModel } from './model/house-forms';
import { MeterReadingsPageComponent } from './pages/houses/meter-readings-page';
import { PaymentPageComponent } from './pages/payment-page/payment-page';
import { PaymentReceiptPageComponent } from './pages/payment-receipt/payment-receipt-page';

const BILLS = '/cabinet/payment/create/Direct||CommunalServicesD/Direct||smart_city';
/**
 * Covers both wordings, with and without "операции", in capitals or small letters.
 */
const UNKNOWN = /результат (операции )?неизвестен/i;

/**
 * A call as the bank has recorded it; module and action are optional, so a filter must bear their
 * absence.
 */
interface Received {
  module?: string;
  action?: string;
  fields: Record<string, string>;
}

it("says that a home's account has Latin letters as soon as it is full", () => {
  // The value is set straight on the control, with no blur and no page around it, so the message
  // has to follow from the ten characters alone. The "AB" here is Latin.
  const account = new ElsFormModel().getControl<TextControlModel>('els');
  account?.Control.setValue('12AB345678');
  expect(account?.showErrorMessage).toBe(true);
});

describe('"Мой дом"', () => {
  const cabinet = new Cabinet();
  // Wraps the response in the envelope that the bank's answers have, `data.response`, so tests
  // state only its inner part.
  const answer = (match: string, response: object) =>
    cabinet.bank.next({ match, answer: 'body', body: { data: { response } } });
  // Finds a field by a part of its label's text and gives undefined when there is none, so a
  // missing field fails a comparison instead of throwing.
  const value = (label: string) =>
    cabinet
      .all<HTMLInputElement>('input, textarea')
      .find((field) => field.labels?.[0]?.textContent?.includes(label))?.value;

  // Ends right after the tap; the caller has to wait for the page that follows.
  async function find(account: string): Promise<void> {
    await cabinet.enter('demo', '/cabinet/template/add-new-house');
    await cabinet.fill('Единый лицевой счет', account);
    await cabinet.tap('Продолжить');
  }

  async function openMeters(): Promise<void> {
    await cabinet.enter('demo', '/cabinet/template/my-house/50771');
    // The row answers once it is known whose meters they are.
    await cabinet.sees('Квартира на Сущёвском (С.М.А.)');
    await cabinet.tap('Электроэнергия');
    await cabinet.sees('Предыдущее показание');
  }

  /** How often an order has left. Reading whether paper was given up has the same name as giving it up. */
  async function sent(order: string): Promise<number> {
    const calls = await cabinet.bank.look<Received[]>('calls');
    // Module and action are joined by a blank, the form in which `call` is written in the table
    // below. Orders without a `Service` field pass the second condition, as undefined is not in
    // the list.
    return calls.filter(
      ({ module, action, fields }) =>
        `${module} ${action}` === order && !['CheckReject', 'GetKvit'].includes(fields['Service']),
    ).length;
  }

  /** The previous reading and so many units. */
  async function read(units: number): Promise<number> {
    // The page writes decimals with a comma, which `Number` can't read, hence the swap in both
    // directions. With "120,5" before and 2.125 units the field gets "122,625" and the caller
    // 122.625. Rounding to three places removes the noise of binary fractions, which would
    // otherwise be typed in as extra digits.
    const [previous] = cabinet.texts('.meter-readings__previous dd');
    const reading = Number((Number(previous.replace(',', '.')) + units).toFixed(3));
    await cabinet.fill('Показание', String(reading).replace('.', ','));
    return reading;
  }

  // One thing that the client can ask of the bank, described so that the same four replies can be
  // tried on it.
  interface Order {
    /**
     * Module and action with a blank between them; it serves both to match the answer and to count
     * what was sent.
     */
    call: string;
    /** Leads to the last tap, and names its button. */
    prepare(): Promise<string>;
    /**
     * The inner response with which the bank says no; its shape differs between the orders.
     */
    refusal: object;
    done: string;
  }
  // Shared by the three orders that change a house. Its `info` is the text that the client must
  // get to see.
  const refusal = { code: '2', error: '1', info: 'Так нельзя' };
  // The blank belongs to the call's name: the module ends before it and the action begins with
  // "server/".
  const house = 'models/lyvMyHome server/';
  const orders: Record<string, Order> = {
    'saving a house': {
      call: `${house}lyvSaveHouse`,
      prepare: async () => {
        // The letters are small here, and the account must be accepted all the same.
        await find('45кв106283');
        await cabinet.sees('Название дома');
        return 'Продолжить';
      },
      refusal,
      done: 'Дом добавлен',
    },
    'renaming a house': {
      call: `${house}lyvEditHouseName`,
      prepare: async () => {
        await cabinet.enter('demo', '/cabinet/template/my-house/50771/edit');
        await cabinet.fill('Название дома', 'Дом');
        return 'Сохранить';
      },
      refusal,
      done: 'Название изменено',
    },
    'deleting a house': {
      call: `${house}lyvDeleteHouse`,
      prepare: async () => {
        await cabinet.enter('demo', '/cabinet/template/my-house/50771');
        await cabinet.tap('Удалить дом');
        return 'Да';
      },
      refusal,
      done: 'Дом удалён',
    },
    'handing in readings': {
      call: `${house}lyvSendReading`,
      prepare: async () => {
        await openMeters();
        await read(2.125);
        return 'Передать показания';
      },
      refusal: { data: { InterfaceSuccess: [{ Type: 'NotSuccess', Text: 'Так нельзя' }] } },
      done: 'Показания приняты',
    },
    'giving up paper': {
      call: 'models/lyvVendorConnect server/connectVendor',
      // Asking whether paper was given up uses this call too, and happens on the way to the last
      // tap.
      prepare: async () => {
        await cabinet.enter('demo', BILLS);
        await cabinet.fill('Единый лицевой счёт', '60АА419027');
        await cabinet.tap('Продолжить');
        await cabinet.tap('Электронная квитанция');
        await cabinet.sees('Я даю согласие');
        return 'Подтвердить';
      },
      refusal: { result: false },
      done: 'Вы отказались от получения бумажных квитанций',
    },
  };

  // Five orders with four replies each make twenty tests.
  describe.each(Object.entries(orders))('%s', (name, { call, prepare, refusal, done }) => {
    // A late answer still ends well. An empty or lost one leaves open whether the bank has acted,
    // so the client must be told that the result is unknown and not that the order has failed. The
    // refusal to give up paper carries no text of its own, so a general message is expected there.
    it.each([
      ['late', done],
      ['body', name === 'giving up paper' ? 'временно недоступен' : 'Так нельзя'],
      ['empty', UNKNOWN],
      ['lose-reply', UNKNOWN],
    ])('answered by "%s" is sent once and ends in "%s"', async (reply, shown) => {
      // Has to finish before the answer is arranged: the question about paper matches the same
      // call and would otherwise use up the answer that is meant for the order.
      const last = await prepare();
      // The refusal travels as a body; the other three replies get a delay of 300 ms instead.
      const more = reply === 'body' ? { body: { data: { response: refusal } } } : { ms: 300 };
      await cabinet.bank.next({ match: call, answer: reply, ...more });
      await cabinet.tap(last);
      // A second click straight after the first, while the answer may still be on its way; the
      // count at the end must remain one.
      cabinet.button(last)?.click();
      await cabinet.until(() => expect(cabinet.text).toMatch(shown));
      // In the three cases that don't succeed, the words of success must not appear beside the
      // other message.
      if (shown !== done) expect(cabinet.text).not.toContain(done);
      expect(await sent(call)).toBe(1);
    });
  });

  it('readings that the bank has refused stay in the form', async () => {
    await openMeters();
    const reading = await read(2.125);
    // The refusal is taken from the table, so this test and the common ones use the same reply.
    await answer(`${house}lyvSendReading`, orders['handing in readings'].refusal);
    await cabinet.tap('Передать показания');
    await cabinet.sees('Так нельзя');
    cabinet.back();
    // After stepping back, the reading must stand as it was typed, with a comma, and the
    // consumption must still be the 2.125 units, shown with a point.
    expect(value('Показание')).toBe(String(reading).replace('.', ','));
    expect(value('Расход')).toBe('2.125');
  });

  it('readings of which the bank has taken some are not sent again', async () => {
    await openMeters();
    await read(2.125);
    // One meter accepted and one refused. Going back to the form would invite the client to send
    // the accepted one twice, so the way leads to the payments page.
    const items = [{ Type: 'Success' }, { Type: 'NotSuccess', Text: 'Одно показание велико' }];
    await answer(`${house}lyvSendReading`, { data: { InterfaceSuccess: items } });
    await cabinet.tap('Передать показания');
    await cabinet.sees('Одно показание велико');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment'));
  });

  it('readings lead to the bills of their own home, whichever is opened before the answer', async () => {
    await openMeters();
    await read(2.125);
    // The 400 ms leave time to change the current account between the tap and the answer.
    await cabinet.bank.next({ match: `${house}lyvSendReading`, answer: 'late', ms: 400 });
    await cabinet.tap('Передать показания');
    // Stands for another home being opened meanwhile; the button after the answer must still use
    // the account whose readings were sent.
    TestBed.inject(PaymentStateStore).put(PaymentStateKey.currentEls, '71ВЕ208315');
    await cabinet.sees('Показания приняты');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment'));
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate');
    await cabinet.tap('Перейти к оплате');
    // Account and holder of house 50771, from which the meters were opened, and not the account
    // just put in the store.
    const state = { els: '60АА419027', fio: 'С.М.А.' };
    expect(navigate).toHaveBeenCalledWith([BILLS], expect.objectContaining({ state }));
  });

  it('meters that are opened for another home lead to the bills of that one', async () => {
    await openMeters();
    const store = TestBed.inject(PaymentStateStore);
    // The last part of the address is the id of the meters page, so the new profile entry below is
    // found for the page that is already open.
    const ForInList = cabinet.url.split('/').at(-1);
    const BannerPay = { Text: '', NameHyperButton: 'К счетам' };
    // Without a `BannerPay` naming the button, there would be no "К счетам" to tap further down.
    store.put(PaymentStateKey.houseProfileInfo, [{ ForInList, BannerPay }]);
    store.put(PaymentStateKey.currentEls, '71ВЕ208315');
    const page = getDebugNode(cabinet.all('meter-readings-page')[0])
      ?.componentInstance as MeterReadingsPageComponent;
    // Ionic keeps pages alive and calls this hook when one is entered again; the test calls it by
    // hand, since the page is not left in between.
    page.ionViewWillEnter();
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate');
    await cabinet.tap('К счетам');
    // The account is the new one; the holder is the same as before, as the test stores no other.
    const state = { els: '71ВЕ208315', fio: 'С.М.А.' };
    expect(navigate).toHaveBeenCalledWith([BILLS], expect.objectContaining({ state }));
  });

  it("a home's bills stay as they are while a swipe back uncovers them", async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const router = TestBed.inject(Router);
    // The account and holder travel in the navigation state, not in the address.
    await router.navigateByUrl(BILLS, { state: { els: '60АА419027', fio: 'С.М.А.' } });
    await cabinet.sees('Итого');
    const page = getDebugNode(cabinet.all('payment-page')[0])
      ?.componentInstance as PaymentPageComponent;
    // The address and its state are the receipts' until the finger has been lifted.
    Object.defineProperty(router, 'url', { value: `${BILLS}/receipt` });
    // Replacing the entry without passing a state also drops the account and holder from the
    // history, so the page can't read them there when its hook runs.
    TestBed.inject(Location).replaceState(router.url);
    page.ionViewWillEnter();
    // Runs pending effects and change detection, so that a form wrongly emptied would show before
    // the check.
    TestBed.tick();
    expect(cabinet.text).toContain('Итого');
  });

  // The first reply reports success with code "0" and yet lists no house; the second has no `data`
  // at all, so reading it must not break the page.
  it.each([
    ['an empty list of houses', { code: '0', error: '', data: { HouseList: [] } }, 'перегрузка'],
    ['a refusal without data', { code: '5', error: '5', info: 'Справочник закрыт' }, 'закрыт'],
  ])('%s is told, and the account stays', async (_, reply, shown) => {
    await cabinet.enter('demo', '/cabinet/template/add-new-house');
    await cabinet.fill('Единый лицевой счет', '45КВ106283');
    await answer(`${house}lyvCheckELS`, reply);
    await cabinet.tap('Продолжить');
    await cabinet.sees(shown);
    // The client can correct or resend the account without typing it again.
    expect(value('Единый лицевой счет')).toBe('45КВ106283');
  });

  // Blanks don't count, Latin letters are refused though they look alike, and letters after one
  // digit instead of two are a wrong format. An empty field gets a message of its own.
  it.each([
    ['12АБ345678', undefined],
    [' 12 АБ 345678', undefined],
    ['12AB345678', 'Неверный формат'],
    ['1АБ2345678', 'Неверный формат'],
    ['', 'Поле "Единый лицевой счет (ЕЛС)" обязательно для заполнения'],
  ])('the account "%s" is judged: %s', async (account, message) => {
    await cabinet.enter('demo', '/cabinet/template/add-new-house');
    await cabinet.fill('Единый лицевой счет', account);
    if (message) await cabinet.sees(message);
    // The button is disabled exactly when a message is expected, so the valid accounts are checked
    // by this line alone.
    await cabinet.until(() => expect(cabinet.button('Продолжить')?.disabled).toBe(!!message));
  });

  it('a page without what its opener hands over steps back', async () => {
    await cabinet.enter('demo', '/cabinet/main');
    // The history has to be recorded before "/cabinet/other" is opened, or there would be no known
    // page to step back to.
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open('/cabinet/other');
    const houses = ['save-house', 'select-recipient', 'meter-readings/4'].map(
      (page) => `/cabinet/template/${page}`,
    );
    // Each round ends on "/cabinet/other" again, so the next page starts from the same place.
    for (const page of [...houses, `${BILLS}/receipt`, `${BILLS}/select-recipient`]) {
      await cabinet.open(page);
      await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/other'));
    }
  });

  it('bills are paid from the account whose payments have led to the home', async () => {
    await cabinet.enter('demo', '/cabinet/main');
    TestBed.inject(RoutingState).loadRouting();
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    // The second account is used, because a page that fell back to the first one would otherwise
    // pass unnoticed.
    await cabinet.open(`/cabinet/payment?srcId=${accounts[1].number}`);
    await cabinet.open('/cabinet/template/my-house/50771');
    await cabinet.tap('Оплатить услуги ЖКХ');
    await cabinet.until(() => expect(cabinet.url).toContain(`srcId=${accounts[1].number}`));
  });

  it('a house is not called saved by an answer that names none', async () => {
    const { call, prepare } = orders['saving a house'];
    const last = await prepare();
    // Code "0" means success, but the empty list names no house, so the result counts as unknown.
    await answer(call, { code: '0', data: [] });
    await cabinet.tap(last);
    await cabinet.until(() => expect(cabinet.text).toMatch(UNKNOWN));
  });

  it('a house that is not there has no name to change', async () => {
    await cabinet.enter('demo', '/cabinet/template/my-house/1/edit');
    await cabinet.sees('Дом не найден');
    // Besides the message, there must be no button that could send a name for a house that doesn't
    // exist.
    expect(cabinet.button('Сохранить')).toBeFalsy();
  });

  it('once the last house is deleted, no step back leads to the empty list', async () => {
    await cabinet.enter('demo', '/cabinet/main');
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open('/cabinet/other');
    const last = { HouseID: '50771', HouseName: 'Дом', ELS: '60АА419027', FIO: 'С.М.А.' };
    // A list of one house, so that deleting 50771 leaves none.
    await answer(`${house}lyvCheckHouse`, { code: '0', error: '', data: [last] });
    await cabinet.open('/cabinet/template/my-house');
    await cabinet.sees('ФИО: С.М.А.');
    await cabinet.open('/cabinet/template/my-house/50771');
    await cabinet.sees('Дом (С.М.А.)');
    await cabinet.tap('Удалить дом');
    await cabinet.tap('Да');
    await cabinet.sees('Дом удалён');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/payment'));
    // The list and the house's page were both visited after "/cabinet/other"; two steps back must
    // pass over them and end there.
    cabinet.back();
    cabinet.back();
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/other'));
  });

  it('a client without a home is led to add one, also when the bank says no more than that', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    // Neither a text nor data comes with the code, and it must still be read as having no home.
    await answer(`${house}lyvCheckHouse`, { code: '1' });
    TestBed.inject(HouseListService).enter().subscribe();
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/template/add-new-house'));
  });

  it('lists that fail are asked for again', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    // The failure is arranged for one call, so the repeated one gets the bank's usual list.
    await cabinet.bank.next({ match: `${house}lyvCheckHouse`, answer: 'fail' });
    await cabinet.open('/cabinet/template/my-house');
    await cabinet.sees('Не удалось загрузить дома');
    await cabinet.tap('Повторить');
    await cabinet.sees('ФИО: Соколов Андрей Петрович');
  });

  it('a month whose receipt could not be had can be asked for again, and an earlier link goes', async () => {
    await orders['giving up paper'].prepare();
    const call = 'models/lyvVendorConnect server/connectVendor';
    // Asks for the receipt of the chosen month and waits for the given words, be it a fault or a
    // link.
    const form = async (shown: string) => {
      await cabinet.tap('Сформировать');
      await cabinet.sees(shown);
    };
    await cabinet.bank.next({ match: call, answer: 'fail' });
    await form('Сервис временно не доступен');
    await form('Электронная квитанция за');
    // The receipt for this month is there, so asking again is blocked until another month or year
    // is chosen.
    await cabinet.until(() => expect(cabinet.button('Сформировать')?.disabled).toBe(true));
    await cabinet.tap('Год');
    // Thirteen months back lies in an earlier calendar year in every month: from June 2025 it is
    // May 2024, from January 2025 it is December 2023.
    await cabinet.tap(String(addMonths(new Date(), -13).getFullYear()));
    await cabinet.bank.next({ match: call, answer: 'fail' });
    await form('Сервис временно не доступен');
    // The link of the earlier period must not remain beside the fault of the new one, where it
    // could be taken for its receipt.
    expect(cabinet.text).not.toContain('Электронная квитанция за');
    await form('Электронная квитанция за');
  });

  it('the receipts found again are those of the account that the form names by now', async () => {
    await orders['giving up paper'].prepare();
    const node = getDebugNode(cabinet.all('payment-receipt')[0]);
    // Taken from the page's own injector, so that it is the service instance the page itself works
    // with.
    const form = node?.injector.get(PaymentNavigationService).getSavedModel();
    // Changes the account in the saved form behind the open page, as though the client had gone
    // back and entered another.
    setFieldText(form?.getGenericControl(form.AccountFieldName), '71ВЕ208315');
    (node?.componentInstance as PaymentReceiptPageComponent).ionViewWillEnter();
    await cabinet.until(async () => {
      const asked = (await cabinet.bank.look<Received[]>('calls'))
        .filter(({ fields }) => fields['Service'] === 'CheckReject')
        .map(({ fields }) => fields['LS']);
      // Compares the whole list in order: one question for the first account, one for the second
      // and no repeats.
      expect(asked).toEqual(['60АА419027', '71ВЕ208315']);
    });
  });

  it('a repeated payment goes to another account without the former holder', async () => {
    // Describes the parts of a payment order that this test reads: the attributes that hold the
    // payment's id, and the additional fields that hold the payer's name.
    interface Execution {
      action?: string;
      fields: {
        ib: { VendorAttributes: { Name: string; Value: string }[] };
        vx: { ADDITIONAL: { FIELDNAME: string; FIELDVALUE: string }[] };
      };
    }
    // The bank's list of calls grows through the test, so this gives the payments of both rounds.
    const paid = async () =>
      (await cabinet.bank.look<Execution[]>('calls')).filter(
        ({ action }) => action === 'server/lyvExecutePayment',
      );
    const payer = ({ fields }: Execution) =>
      fields.vx.ADDITIONAL.find(({ FIELDNAME }) => FIELDNAME === 'FIO')?.FIELDVALUE;
    const pay = async () => {
      await cabinet.sees('Итого');
      await cabinet.tap('Продолжить');
      await cabinet.tap('Оплатить');
      await cabinet.sees('Платеж принят');
    };
    await cabinet.enter('demo', BILLS);
    await cabinet.fill('Единый лицевой счёт', '60АА419027');
    await cabinet.tap('Продолжить');
    await pay();
    const before = await paid();
    // The id of the first payment, which the address of the repetition below needs.
    const id = before[0].fields.ib.VendorAttributes.find(({ Name }) => Name === 'ANYWAY_ID')?.Value;
    expect(payer(before[0])).toBe('С.М.А.');

    await cabinet.open(`/cabinet/payment/repeat/${id}?type=payment-VX`);
    // Waits until the repeated form has been filled in; typing earlier could be overwritten by the
    // old account.
    await cabinet.until(() => expect(value('Единый лицевой счёт')).toBe('60АА419027'));
    await cabinet.fill('Единый лицевой счёт', '71ВЕ208315');
    await cabinet.tap('Продолжить');
    await pay();
    // Leaves out the payments of the first round, whose holder was the former one.
    const after = (await paid()).slice(before.length);
    // A set, because one round may send several orders and all must name the same new holder. If
    // none had been sent, the set would be empty and the test would fail.
    expect(new Set(after.map(payer))).toEqual(new Set(['Соколов Андрей Петрович']));
  });
});
