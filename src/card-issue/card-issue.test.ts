/*
 * Takes a client through the order of a card in a running cabinet, against a bank whose answers a
 * test can replace, delay or lose. A replaced answer serves one matching request, so it has to be
 * set before the tap or the page that sends the request; the next request is answered as usual.
 * Where the moment of an answer matters, a `Subject` takes the place of the request and the test
 * decides when it speaks. The inner group does the same for a pupil's card, whose order keeps its
 * state in a service of its own.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, Subject } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { CardService } from '@bank/cards/card.service';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { giveCode } from '@bank/transfers/testing/client-steps';
import { CardCreatePrefillService } from './card-create-prefill.service';
import { CardOrderRequestsService } from './card-order-requests.service';
import { SchoolCardInfo } from './model/school-card-records';
import { SchoolCardOrderService } from './school-card-order.service';

const CHOOSER = '/cabinet/main/card/create';
const NEW = `${CHOOSER}/new`;
const SCHOOL = `${CHOOSER}/school-card`;

describe('ordering a card', () => {
  const cabinet = new Cabinet();
  /** Opens a page above the chooser, so that there is one to step back to. */
  async function enter(url: string): Promise<void> {
    await cabinet.enter('demo', '/cabinet/main/credits-and-deposits');
    TestBed.inject(RoutingState).loadRouting();
    await cabinet.open(CHOOSER);
    await cabinet.open(url);
  }
  // A button that is not on the page gives `undefined`, so it counts as not offered, just like a
  // disabled one. Wait for a text of the page before expecting `false`, or the check may pass too
  // early.
  const isOffered = (name: string) => cabinet.button(name)?.disabled === false;
  // Polls, because a navigation ends some time after the tap. The plain checks of `cabinet.url`
  // below are for clients who must have stayed where they were.
  const at = (url: string) => cabinet.until(() => expect(cabinet.url).toBe(url));
  /** An answer of one of the bank's services. */
  const value = (Value: object) => ({
    code: '1',
    data: {
      response: { mcp: { Body: { ActionRs: { ActionResult: { Result: 'Approved', Value } } } } },
    },
  });
  // The envelope is the same whatever `Value` holds, so a refusal such as `ERRORCODE: 1` travels
  // inside an approved reply, unlike the `fail` answers.
  const answer = (match: string, Value: object) =>
    cabinet.bank.next({ match, answer: 'body', body: value(Value) });

  // A row holds the request that fails, the address, the taps that lead to the request, the
  // message, and a text expected after the retry. No taps means that the page asks while it opens.
  it.each([
    [
      'CB_GETCARDPRODUCTLIST_NEW',
      `${NEW}/choose-card`,
      [],
      'Не удалось получить данные по картам',
      'Графит',
    ],
    [
      'CB_GETCARDPRODUCTLIST_NEW',
      `${NEW}/MIR_DAILY/info`,
      [],
      'Не удалось получить данные по картам',
      'Преимущества',
    ],
    [
      'CB_SELECTACCOUNTCREATECARD',
      `${NEW}/MIR_ONLINE/info`,
      ['Продолжить'],
      'Не удалось загрузить счета',
      'На отпуск',
    ],
    [
      'CB_GETSCHOOLLIST',
      `${NEW}/MIR_SCHOOL/info`,
      ['Продолжить', 'Тимофей'],
      'Не удалось загрузить школы',
      '№ 1209',
    ],
    [
      '/api/resources/NewProduct/CardType.json',
      CHOOSER,
      [],
      'Не удалось загрузить виды карт',
      'Дебетовая',
    ],
  ])('shows a failed %s in its place, and asks again', async (match, url, taps, failed, shown) => {
    // Set before `enter`, since some rows send their request on opening. Only this one request
    // fails, so "Повторить" gets a real answer.
    await cabinet.bank.next({ match, answer: match.startsWith('CB_') ? 'code-one' : 'fail' });
    await enter(url);
    for (const name of taps) await cabinet.tap(name);
    await cabinet.sees(failed);
    await cabinet.tap('Повторить');
    await cabinet.sees(shown === 'Графит' ? 'На каждый день' : shown);
  });

  // `confirmation` is a step of this card, but no design is chosen yet, so the client starts over
  // without a message. `design` is no step of MIR_ONLINE and `abc` is a step of no card, so both
  // are named in a message.
  it.each([
    ['MIR_DAILY/confirmation', 'MIR_DAILY/info', ''],
    ['MIR_ONLINE/design', 'MIR_ONLINE/info', 'Не найден шаг формы по ссылке: design'],
    ['MIR_DAILY/abc', 'MIR_DAILY/info', 'Некорректная ссылка шага формы: abc'],
  ])(
    'opens %s at the first step, from which Back leaves the order',
    async (asked, reached, text) => {
      await enter(`${NEW}/${asked}`);
      if (text) await cabinet.sees(text);
      await at(`${NEW}/${reached}`);
      await cabinet.sees('Преимущества');
      if (text) {
        // With a message shown, the first Back only closes it, and the next one leaves the order.
        // Landing on the chooser then proves that the wrong address left no entry in the history.
        cabinet.back();
        await cabinet.until(() => expect(cabinet.text).not.toContain(text));
      }
      cabinet.back();
      await at(CHOOSER);
    },
  );

  // Neither reply holds a product: the first lacks `CARD_PRODUCTS`, the second has it empty. The
  // message depends on the page that was opened.
  it.each([
    ['an unknown card', `${NEW}/NONE/info`, {}, 'Информация по карте не найдена'],
    [
      'no cards',
      `${NEW}/choose-card`,
      { CARD_PRODUCTS: [] },
      'Не удалось получить данные по картам',
    ],
  ])('steps back from %s, and says why', async (_, url, reply, text) => {
    await answer('CB_GETCARDPRODUCTLIST_NEW', reply);
    await enter(url);
    await cabinet.sees(text);
    await at(CHOOSER);
  });

  it('steps back when there is no account for the card', async () => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    // The accounts are asked for when the first step is left, so this can be set after `enter`.
    await answer('CB_SELECTACCOUNTCREATECARD', { CLIENT_ACCOUNTS: [] });
    await cabinet.tap('Продолжить');
    await cabinet.sees('Не найдено счетов доступных для карты');
    await at(`${NEW}/MIR_ONLINE/info`);
  });

  it("gives the bank's reason why there is no card for the client", async () => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    const errorText = 'Сначала обновите паспортные данные в отделении';
    const match = 'CB_SELECTACCOUNTCREATECARD';
    // An error with a text of its own is shown in the bank's words, while the `code-one` failure
    // of the same request above gives the general "Не удалось загрузить счета".
    await cabinet.bank.next({ match, answer: 'fail', errorCode: -20432, errorText });
    await cabinet.tap('Продолжить');
    await cabinet.sees(errorText);
  });

  it('keeps what was chosen before a step back, and forgets the step so left', async () => {
    await enter(`${NEW}/MIR_DAILY/info`);
    for (const name of ['Продолжить', 'Графит', 'Продолжить', 'На отпуск']) await cabinet.tap(name);
    // Leaving the account step backwards clears `account` but not `designCard`, so "Продолжить" is
    // offered on the design step without a new choice.
    cabinet.back();
    await cabinet.sees('Выберите дизайн');
    await cabinet.until(() => expect(isOffered('Продолжить')).toBe(true));
    await cabinet.tap('Продолжить');
    await cabinet.sees('На отпуск');
    expect(isOffered('Продолжить')).toBe(false);
    // The step has been opened twice, yet the bank was asked once: `resetStep` forgets the choice
    // and keeps the list of accounts for the order.
    expect(await cabinet.bank.received('CB_SELECTACCOUNTCREATECARD')).toBe(1);

    cabinet.back();
    await cabinet.sees('Выберите дизайн');
    cabinet.back();
    await cabinet.sees('Преимущества');
    cabinet.back();
    await at(CHOOSER);
    // Back from the first step has ended the order through `resetCurrentProduct`, so the same card
    // now begins with no design chosen.
    await cabinet.open(`${NEW}/MIR_DAILY/info`);
    await cabinet.tap('Продолжить');
    await cabinet.sees('Графит');
    expect(isOffered('Продолжить')).toBe(false);
  });

  it('forgets the account that it was begun for when the client gives it up', async () => {
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    await cabinet.enter('demo', '/cabinet/main/credits-and-deposits');
    TestBed.inject(CardCreatePrefillService).prefillAccNo = accounts[1].number;
    await cabinet.open(CHOOSER);
    await cabinet.sees('Виртуальная карта');
    // Going from the chooser to a page outside the order is how the client gives it up. Were the
    // account number still kept, the account step below could open with a choice already made.
    await cabinet.open('/cabinet/main/credits-and-deposits');
    await cabinet.open(`${NEW}/MIR_ONLINE/info`);
    await cabinet.tap('Продолжить');
    await cabinet.sees('На отпуск');
    expect(isOffered('Продолжить')).toBe(false);
  });

  it('stays on the last step when no code can be sent', async () => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    for (const name of ['Продолжить', 'На отпуск', 'Продолжить', 'Подключить'])
      await cabinet.tap(name);
    // "Подключить" asks for paid notices, so the order has to be signed first. The request for a
    // code fails before `send` has run, `isSent` is still false, and `createCard` shows the error
    // without ending the order.
    await answer('CB_REQUESTSIGN', { ERRORCODE: 0, RESULT: 2, RESULTTEXT: 'Телефон не указан' });
    await cabinet.tap('Подтвердить');
    await cabinet.sees('Телефон не указан');
    expect(cabinet.url).toBe(`${NEW}/MIR_ONLINE/confirmation`);
  });

  it('leaves a client in peace who has begun another order when the answer comes', async () => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    for (const name of ['Продолжить', 'На отпуск', 'Продолжить']) await cabinet.tap(name);
    // The delay leaves time to begin a second order while the first is still on its way.
    await cabinet.bank.next({ match: 'CB_CREATECARD', answer: 'late', ms: 600 });
    await cabinet.tap('Подтвердить');
    // The new order has steps of its own, so `_toMainPage` finds that they differ from those of
    // the sent one and touches neither the choices nor the address.
    await cabinet.open(`${NEW}/MIR_DAILY/info`);
    await cabinet.tap('Продолжить');
    await cabinet.tap('Графит');
    await cabinet.sees('Ваша карта готова');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.text).not.toContain('Ваша карта готова'));
    expect(cabinet.url).toBe(`${NEW}/MIR_DAILY/design`);
    // Going on without another tap on "Графит" proves that the design of the new order outlived
    // the end of the former.
    await cabinet.tap('Продолжить');
    await at(`${NEW}/MIR_DAILY/account`);
  });

  it('leaves a client there, too, who closes the refusal of the former order', async () => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    const refused = new Subject<never>();
    vi.spyOn(TestBed.inject(CardOrderRequestsService), 'createCard').mockReturnValue(refused);
    for (const name of ['Продолжить', 'На отпуск', 'Продолжить', 'Подтвердить'])
      await cabinet.tap(name);
    // Until the `Subject` is subscribed to, the order has not been sent, and the next page would
    // be opened too early.
    await cabinet.until(() => expect(refused.observed).toBe(true));
    await cabinet.open(`${NEW}/MIR_DAILY/info`);
    await cabinet.sees('Преимущества');

    refused.error(HttpError.create('Не хватает', -20435));
    await cabinet.sees('Не хватает');
    // Spied on only now, so that the test's own navigation does not count. `_fail` puts a route on
    // the error only when `_toMainPage` returns true, which a newer order prevents.
    const lead = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
    await cabinet.tap('Закрыть');
    // A message leads on a moment after it was closed.
    await new Promise((resolve) => setTimeout(resolve, 300));
    expect(lead).not.toHaveBeenCalled();
  });

  it('leads nobody off the way to a page that is still loading', async () => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    const refused = new Subject<never>();
    vi.spyOn(TestBed.inject(CardOrderRequestsService), 'createCard').mockReturnValue(refused);
    for (const name of ['Продолжить', 'На отпуск', 'Продолжить', 'Подтвердить'])
      await cabinet.tap(name);
    await cabinet.until(() => expect(refused.observed).toBe(true));

    const led = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    // No second order is begun here, so the comparison of steps cannot help: it is `isAwaited`
    // that has to keep `_toMainPage` from navigating.
    await cabinet.setOff();
    refused.error(HttpError.create('Не хватает', -20435));
    await cabinet.sees('Не хватает');
    expect(led).not.toHaveBeenCalled();
  });

  // A refusal is a definite answer, while an empty or lost reply leaves the outcome unknown and is
  // told as such. All four rows end on the main page, since `isSent` is set before the order goes
  // out.
  it.each([
    ['two taps', { answer: 'late', ms: 300 }, 'Ваша карта готова'],
    ['a refusal', { answer: 'fail', errorCode: -20435, errorText: 'Не хватает' }, 'Не хватает'],
    ['an empty reply', { answer: 'empty' }, 'Результат операции неизвестен'],
    ['a lost reply', { answer: 'lose-reply' }, 'Результат операции неизвестен'],
  ])('with paid notices sends one order and tells its end after %s', async (_, reply, shown) => {
    await enter(`${NEW}/MIR_ONLINE/info`);
    for (const name of ['Продолжить', 'На отпуск', 'Продолжить', 'Подключить', 'Подтвердить'])
      await cabinet.tap(name);
    await cabinet.sees('Мы отправили код');
    await cabinet.bank.next({ match: 'CB_CREATECARD', ...reply });
    await giveCode(cabinet);
    // A second tap straight after the code, with `?.` in case the button has gone already. The
    // count of one below shows that it sends no second order.
    cabinet.button('Подтвердить')?.click();
    await cabinet.sees(shown);
    await at('/cabinet/main');
    expect(await cabinet.bank.received('CB_CREATECARD')).toBe(1);
    if (shown !== 'Ваша карта готова') expect(cabinet.text).not.toContain('Ваша карта готова');
  });

  it('lets a newcomer into the loyalty programme with the card that she was told to order', async () => {
    await cabinet.enter('novice', '/cabinet/main/loyalty');
    await cabinet.sees('Выпустите карту, чтобы участвовать');
    // The account is opened through the service and not by taps, as the order needs one to choose.
    await firstValueFrom(TestBed.inject(AccountService).createAccount());
    await cabinet.open(`${NEW}/MIR_ONLINE/info`);
    for (const name of ['Продолжить', 'Текущий счёт', 'Продолжить', 'Подтвердить'])
      await cabinet.tap(name);
    await cabinet.sees('Ваша карта готова');
    await at('/cabinet/main');
    // The first visit found her without a card, so this one depends on `createCard` reading the
    // loyalty data anew after the order.
    await cabinet.open('/cabinet/main/loyalty');
    await cabinet.sees('Мои категории');
  });

  describe('for a pupil', () => {
    const toPupil = async (name: string) => {
      await enter(`${NEW}/MIR_SCHOOL/info`);
      await cabinet.tap('Продолжить');
      await cabinet.tap(name);
    };

    it('frees its button when the pupils cannot be read', async () => {
      await answer('CB_GETSCHOOLCARDINFONEW', {
        QUALITYRESULT: { STATE: 'bad' },
        ERRORMESSAGE: 'Позже',
      });
      await enter(`${NEW}/MIR_SCHOOL/info`);
      await cabinet.tap('Продолжить');
      await cabinet.sees('Позже');
      // Back closes the message. The second tap reaches the pupils only if the failed reading has
      // released the button.
      cabinet.back();
      await cabinet.tap('Продолжить');
      await cabinet.sees('Выбор учащегося');
    });

    it('shows the pupils to nobody who is on the way to another page', async () => {
      await enter(`${NEW}/MIR_SCHOOL/info`);
      const pupils = new Subject<SchoolCardInfo>();
      const read = vi.spyOn(TestBed.inject(CardOrderRequestsService), 'getSchoolCardInfo');
      read.mockReturnValue(pupils);
      await cabinet.tap('Продолжить');
      await cabinet.until(() => expect(pupils.observed).toBe(true));

      await cabinet.setOff();
      // Spied on after `setOff`, so that only a navigation caused by the pupils' answer would
      // count.
      const lead = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
      pupils.next({});
      expect(lead).not.toHaveBeenCalled();
    });

    it('gives the next one an empty form', async () => {
      await toPupil('Тимофей');
      // Waiting for the class of the first pupil proves that the form was filled; otherwise the
      // empty field at the end would show nothing.
      await cabinet.until(() => expect(cabinet.all<HTMLInputElement>('input')[0].value).toBe('5Б'));
      cabinet.back();
      await cabinet.tap('Добавить учащегося');
      await cabinet.sees('Свидетельство о рождении');
      expect(cabinet.all<HTMLInputElement>('text-control input')[0].value).toBe('');
    });

    it('keeps the order back when a document is refused, and forgets the child with the session', async () => {
      await toPupil('Тимофей');
      for (const name of ['Продолжить', 'Лесная', 'Продолжить', 'Профсоюзная', 'Продолжить'])
        await cabinet.tap(name);
      const order = TestBed.inject(SchoolCardOrderService);
      await answer('CB_CREATESCHOOLCARD', { ERRORCODE: 1, ERRORMESSAGE: 'Договор закрыт' });
      await cabinet.tap('Подтвердить');
      await cabinet.sees('Договор закрыт');
      // The refused order keeps its pupil, so the client can try again without filling in the form
      // anew.
      expect(order.pupil?.child?.FIO).toContain('Тимофей');
      TestBed.inject(SessionEnds).end('session');
      expect(order.pupil).toBeUndefined();
    });

    it('orders nothing when a document is not taken, and forgets it after the order', async () => {
      await enter(`${NEW}/MIR_SCHOOL/info`);
      for (const name of ['Продолжить', 'Добавить учащегося', 'Выберите школу', 'Лицей № 2030'])
        await cabinet.tap(name);
      await cabinet.fill('Класс', '1А');
      for (const field of cabinet.all<HTMLInputElement>('input[type=file]')) {
        const scan = new File(['scan'], 'scan.png', { type: 'image/png' });
        // A script cannot assign an array to the `files` of an input, so a property on the element
        // itself hides the built-in one. The `change` event has to be sent by hand, as nothing
        // else reports the file.
        Object.defineProperty(field, 'files', { value: [scan] });
        field.dispatchEvent(new Event('change', { bubbles: true }));
      }
      cabinet.all('input[type=checkbox]')[0].click();
      for (const name of ['Продолжить', 'Лесная', 'Продолжить', 'Профсоюзная', 'Продолжить'])
        await cabinet.tap(name);
      // One failed upload is enough to hold the order back: the count of `CB_CREATESCHOOLCARD`
      // stays at 0, and the model is kept for another try.
      await cabinet.bank.next({
        match: 'models/lyvFileService server/uploadFile',
        answer: 'fail',
      });
      await cabinet.tap('Подтвердить');
      await cabinet.sees('Сервис временно недоступен');
      await cabinet.tap('Закрыть');
      expect(cabinet.url).toBe(`${SCHOOL}/choose-bank-branch`);
      expect(await cabinet.bank.received('CB_CREATESCHOOLCARD')).toBe(0);
      expect(TestBed.inject(CardService).schoolCardModel).toBeDefined();

      // The failure is used up, so the same documents go through now, and the model is dropped
      // only after this success.
      await cabinet.tap('Продолжить');
      await cabinet.tap('Подтвердить');
      await cabinet.sees('Ваша заявка принята');
      expect(TestBed.inject(CardService).schoolCardModel).toBeUndefined();
    });

    it('shows the main page behind the success, and the new account among the notices', async () => {
      await toPupil('Тимофей');
      const notices = () =>
        firstValueFrom(TestBed.inject(ProductNotificationService).getSmsPacketInfo());
      // Counted before the order; the reading at the end must show one more, so a list kept from
      // this first reading would fail the test.
      const { length } = await notices();
      for (const name of ['Продолжить', 'Лесная', 'Продолжить', 'Профсоюзная', 'Продолжить'])
        await cabinet.tap(name);
      await cabinet.tap('Подтвердить');
      await cabinet.sees('Ваша заявка принята');
      await at('/cabinet/main');
      // The address is already that of the main page while the success is still on the screen, so
      // closing it leaves the client there.
      expect(cabinet.text).toContain('Ваша заявка принята');
      expect(await notices()).toHaveLength(length + 1);
    });

    it.each(['select-child', 'add-child', 'choose-design-card', 'choose-bank-branch'])(
      'steps back from "%s" when nothing has been chosen',
      async (page) => {
        // Opened by address alone, with no pupil in the order. `enter` has put the chooser behind
        // the page, and that is where the step back ends.
        await enter(`${SCHOOL}/${page}`);
        await at(CHOOSER);
      },
    );
  });
});
