import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, of, Subject, switchMap } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { CreditService } from '@bank/loans/credit.service';
import { CreditModel } from '@bank/loans/model/credit-model';
import { NotificationService } from '@bank/settings-profile/notification.service';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { CardBlockService } from '../actions/card-block-manager.service';
import { CardCloseService } from '../actions/card-close-manager.service';
import { CARD_FLOW_FORM } from '../actions/card-flow-manager';
import { CardNotificationService } from '../actions/card-notification-manager.service';
import { CardService } from '../card.service';
import { CardManagerService } from '../card-manager.service';
import { CardRequestsService } from '../card-requests.service';
import { CardModel } from '../model/card-model';

interface BookedCard {
  pan: string;
  hash: string;
  state: string;
  closed?: string;
}

const [DEBIT, VIRTUAL, CREDIT] = ['4417', '0932', '7781'];
const ROW = '.card-layout__additional-row';

describe("a card's pages", { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();

  async function booked(ending: string): Promise<BookedCard> {
    const { cards } = await cabinet.bank.look<{ cards: BookedCard[] }>('books/demo');
    return cards.filter(({ pan }) => pan.endsWith(ending))[0];
  }

  async function enter(ending: string, tail = '', providers: Parameters<Cabinet['enter']>[2] = []) {
    const card = await booked(ending);
    await cabinet.enter('demo', `/cabinet/main/card/${card.hash}${tail}`, providers);
    await cabinet.until(() => expect(cabinet.has('new-header')).toBe(true));
    return { PAN: card.hash, HostDataType: ending === VIRTUAL ? 'virtual' : 'plastic' };
  }

  const rows = () =>
    cabinet
      .texts(ROW)
      .map((text) => /^[А-Я][а-я]+(?: [а-яПИН-]+)?/.exec(text)?.[0])
      .join(', ');

  const [LIMITS_PIN, END] = [
    'Настроить лимиты, Сменить ПИН-код',
    'Блокировать карту, Закрыть карту',
  ];
  const OFFERS = 'Перевыпустить карту, Программа лояльности';

  it.each([
    ['debit', DEBIT, {}, `${LIMITS_PIN}, ${OFFERS}, Уведомления, ${END}`],
    ['credit', CREDIT, {}, `Льготный период, ${LIMITS_PIN}, ${OFFERS}, ${END}`],
    ['virtual', VIRTUAL, {}, `${LIMITS_PIN}, Уведомления, ${END}`],
    ['school', DEBIT, { type: 'school' }, `${LIMITS_PIN}, Перевыпустить карту, ${END}`],
    ['ordered', DEBIT, { state: 'C' }, `${LIMITS_PIN}, Уведомления, ${END}`],
    ['blocked', VIRTUAL, { state: '0' }, `${LIMITS_PIN}, Разблокировать карту, Закрыть карту`],
  ])('list the rows of a %s card', async (kind, ending, change, expected) => {
    await cabinet.bank.tell('card', { ending, ...change });
    await enter(ending);
    await cabinet.until(() => expect(rows()).toBe(expected));
    expect(cabinet.has(`${ROW}:enabled`)).toBe(kind !== 'ordered');
    const asksForNotices = kind === 'debit' || kind === 'virtual';
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('CB_GET_SMS_PACKET_INFO')).toBe(Number(asksForNotices)),
    );
  });

  it('ask for no notices in the name of a session that has ended', async () => {
    await enter(DEBIT);
    await cabinet.until(() => expect(cabinet.texts('card-notices-row')[0]).toContain('ключены'));
    const asked = vi.spyOn(TestBed.inject(ProductNotificationService), 'getSmsPacketInfo');
    TestBed.inject(SessionEnds).end('session');
    await new Promise((resolve) => setTimeout(resolve));
    TestBed.tick();
    expect(asked).not.toHaveBeenCalled();
  });

  it('let a credit card be blocked while its loan fails', async () => {
    await cabinet.bank.next({ match: 'CB_GETDETAILEDCREDITINFO', answer: 'fail' });
    await enter(CREDIT);
    await cabinet.sees('Не удалось загрузить льготный период');
    expect(rows()).toBe(`${LIMITS_PIN}, ${OFFERS}, ${END}`);
    await cabinet.tap('Повторить');
    await cabinet.sees('Льготный период');
  });

  it('show the loan of their card, not another one whose number holds that one', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    const loans = CreditModel.prepareData([{ ID: '112' }, { ID: '12' }]);
    vi.spyOn(TestBed.inject(CreditService), 'getCredits').mockReturnValue(of(loans));
    const card = new CardModel({ HASH_PAN: '1', TYPE: 'credit', CONTRACT: '12' });
    const { Credit } = await firstValueFrom(TestBed.inject(CardManagerService).initCardData(card));
    expect(Credit?.Id).toBe('12');
  });

  it('give a virtual card its CVV2, and the card alone when that fails', async () => {
    const { hash } = await booked(VIRTUAL);
    await cabinet.enter('demo', '/cabinet/other');
    const [cards, manager] = [TestBed.inject(CardService), TestBed.inject(CardManagerService)];
    const card$ = cards.getCardWithInfo(hash).pipe(filter((card) => card !== undefined));
    const cvv = async () =>
      (await firstValueFrom(card$.pipe(switchMap((card) => manager.initCardData(card)))))
        .VirtualCardCvv;
    const match = 'models/cards server/calculateVirtualCardCvv2';
    await cabinet.bank.next({ match, answer: 'fail' });
    expect(await cvv()).toBeUndefined();
    expect(await cvv()).toMatch(/^\d{3}$/);
  });

  it('wait for no loan where they show none', async () => {
    const { hash } = await booked(CREDIT);
    await cabinet.enter('demo', '/cabinet/other');
    const loans = vi.spyOn(TestBed.inject(CreditService), 'getCredits');
    for (const [tail, text] of [
      ['reissue', 'Выберите причину'],
      ['change-pin', 'Придумайте ПИН-код'],
    ]) {
      await cabinet.open(`/cabinet/main/card/${hash}/${tail}`);
      await cabinet.sees(text);
    }
    expect(loans).not.toHaveBeenCalled();
  });

  it('say so when the address names a card that there is not', async () => {
    await cabinet.enter('demo', '/cabinet/main/credits-and-deposits');
    for (const tail of [
      '',
      'info',
      'secret-info',
      'requisites',
      'change-pin',
      'setting',
      'cashback',
      'reissue',
      'history',
    ]) {
      await cabinet.open('/cabinet/main/card/create');
      await cabinet.until(() => expect(cabinet.text).not.toContain('Карта не найдена'));
      await cabinet.open(`/cabinet/main/card/1${tail && `/${tail}`}`);
      await cabinet.sees('Карта не найдена');
    }
  });

  it('ask for the number and the code again after failures, and own up to a refused copy', async () => {
    await cabinet.bank.next({ match: 'CB_GETCARDPAN', answer: 'fail' });
    await cabinet.bank.next({
      match: 'CB_GETCARDCVV',
      answer: 'code-one',
      errorText: 'СМС недоступны',
    });
    await enter(DEBIT, '/secret-info');
    await cabinet.sees('Не удалось загрузить номер карты');
    expect(cabinet.button('Скопировать: Номер карты')).toBeUndefined();
    await cabinet.tap('Повторить');

    document.execCommand = () => false;
    await cabinet.tap('Скопировать: Номер карты');
    await cabinet.sees('Не удалось скопировать');
    Reflect.deleteProperty(document, 'execCommand');

    await cabinet.tap('Отправить CVC/CVV');
    await cabinet.sees('СМС недоступны');
    expect(cabinet.text).not.toContain('CVV-код отправлен');
    expect(cabinet.button('Отправить CVC/CVV')?.disabled).toBe(false);
  });

  it.each([
    ['101', true],
    ['102', false],
  ])('tell of limit %s whether a save makes a daily one of it: %s', async (limit, isTold) => {
    const { hash } = await booked(DEBIT);
    await cabinet.enter('demo', `/cabinet/main/card/plastic-${hash}/change-limit/${limit}`);
    await cabinet.sees('Вам доступно максимальное значение');
    expect(cabinet.text.includes('станет ежедневным')).toBe(isTold);
  });

  it('tell a client who has left meanwhile that a limit is saved', async () => {
    const { hash } = await booked(DEBIT);
    const address = `/cabinet/main/card/plastic-${hash}/change-limit/101`;
    await cabinet.enter('demo', address);
    await cabinet.fill('Новый лимит', '30000');
    await cabinet.bank.next({ match: 'models/limits server/saveLimit', answer: 'late', ms: 600 });
    await cabinet.tap('Сохранить');
    await cabinet.open('/cabinet/other');
    await cabinet.sees('Лимит карты изменен');
    expect(cabinet.url).toBe('/cabinet/other');
  });

  it('show a reissue that the bank has turned down, with its reason', async () => {
    await enter(DEBIT, '/reissue');
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'])
      await cabinet.tap(name);
    await cabinet.sees('Подтверждение перевыпуска карты');
    await cabinet.bank.tell('card', { ending: DEBIT, form: 'virtual' });
    await cabinet.tap('Продолжить');
    await cabinet.sees('Эту карту нельзя перевыпустить');
    expect(cabinet.text).not.toContain('Ваша заявка принята');
  });

  it('lead away from a reissue with an unknown outcome, and say where to look', async () => {
    await cabinet.bank.next({ match: 'CB_GETREMAKECARD', answer: 'empty' });
    await enter(DEBIT, '/reissue');
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'])
      await cabinet.tap(name);
    await cabinet.sees('Подтверждение перевыпуска карты');
    await cabinet.tap('Продолжить');
    await cabinet.sees('Посмотрите на главной странице, появилась ли новая карта');
    await cabinet.until(() => expect(cabinet.url).toBe('/cabinet/main'));
  });

  const TO_BRANCHES = ['Перевыпустить карту', 'Карта потеряна', 'Продолжить'];

  it.each([
    ['CB_GETREMAKEFEE', DEBIT, '', [...TO_BRANCHES, 'Ленинградский', 'Продолжить'], 'Нет ответа'],
    ['CB_GETBRANCHES', DEBIT, '', TO_BRANCHES, 'Не удалось загрузить отделения'],
    [
      'models/limits server/getLimitList',
      DEBIT,
      '',
      ['Настроить лимиты'],
      'Не удалось загрузить лимиты',
    ],
    ['CB_GET_SMS_PACKET_INFO', DEBIT, '', [], 'Не удалось загрузить. Повторить'],
    ['CB_GET_SMS_PACKET_FEE', VIRTUAL, '', ['Отключены'], 'Нет ответа'],
    [
      'models/cards server/getCardSecretDetails',
      VIRTUAL,
      '/info',
      ['Показать номер'],
      'Не удалось загрузить реквизиты',
    ],
  ])('do not take a declined %s for "free" or "none"', async (match, ending, tail, taps, words) => {
    await cabinet.bank.next({ match, answer: 'declined', errorText: 'Нет ответа' });
    await enter(ending, tail);
    for (const name of taps) await cabinet.tap(name);
    await cabinet.sees(words);
  });

  it('point at the card, not at the history, when a block has an unknown outcome', async () => {
    await cabinet.bank.next({ match: 'CB_SETSTATUS', answer: 'empty' });
    await enter(DEBIT);
    await cabinet.tap('Блокировать карту');
    await cabinet.tap('Заблокировать');
    await cabinet.sees('результат операции неизвестен. Проверьте состояние карты');
  });

  it('keep the reason of a reissue and drop the branch when the arrow leads back', async () => {
    await enter(DEBIT, '/reissue');
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Назад'])
      await cabinet.tap(name);
    await cabinet.sees('Выберите причину');
    expect(cabinet.all('input:checked')).toHaveLength(1);
    await cabinet.tap('Продолжить');
    await cabinet.sees('Ленинградский');
    expect(cabinet.button('Продолжить')?.disabled).toBe(true);
    await cabinet.tap('Ленинградский');
    await cabinet.tap('Продолжить');
    await cabinet.sees('Подтверждение перевыпуска карты');
    expect(cabinet.text).toMatch(/Карта повреждена.*300,00/);
  });

  it('ask for no word on a reissue once the client is on the way to another page', async () => {
    await enter(DEBIT, '/reissue');
    const fee = new Subject<number>();
    vi.spyOn(TestBed.inject(CardRequestsService), 'getRemakeFee').mockReturnValue(fee);
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'])
      await cabinet.tap(name);
    await cabinet.until(() => expect(fee.observed).toBe(true));

    await cabinet.setOff();
    await cabinet.until(() => expect(fee.observed).toBe(false));
  });

  it('ask for no word on a reissue whose branch the client has gone back from', async () => {
    await enter(DEBIT, '/reissue');
    const fee = new Subject<number>();
    vi.spyOn(TestBed.inject(CardRequestsService), 'getRemakeFee').mockReturnValue(fee);
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'])
      await cabinet.tap(name);
    await cabinet.until(() => expect(fee.observed).toBe(true));

    await cabinet.tap('Назад');
    expect(fee.observed).toBe(false);
    await cabinet.sees('Выберите причину');
  });

  it('order no second reissue for a client who has left and comes back before the answer', async () => {
    const { PAN } = await enter(DEBIT, '/reissue');
    await cabinet.bank.next({ match: 'CB_GETREMAKECARD', answer: 'held' });
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'])
      await cabinet.tap(name);
    await cabinet.sees('Подтверждение перевыпуска карты');
    await cabinet.tap('Продолжить');
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('CB_GETREMAKECARD')).toBe(1),
    );

    await cabinet.open('/cabinet/other');
    await cabinet.open(`/cabinet/main/card/${PAN}/reissue`);
    await cabinet.sees('Выберите причину');
    expect(cabinet.has('.loader')).toBe(true);
    await cabinet.bank.tell('release');
    await cabinet.sees('Ваша заявка принята');
    expect(cabinet.has('.loader')).toBe(false);
  });

  it('block one card while another one waits for the same answer', async () => {
    await enter(DEBIT);
    await cabinet.bank.next({ match: 'CB_SETSTATUS', answer: 'held' });
    await cabinet.tap('Блокировать карту');
    await cabinet.tap('Заблокировать');
    await cabinet.until(async () => expect(await cabinet.bank.received('CB_SETSTATUS')).toBe(1));
    cabinet.back();

    await cabinet.open(`/cabinet/main/card/${(await booked(VIRTUAL)).hash}`);
    await cabinet.tap('Блокировать карту');
    await cabinet.tap('Заблокировать');
    await cabinet.sees('Карта заблокирована!');
    expect((await booked(VIRTUAL)).state).toBe('0');
    await cabinet.bank.tell('release');
  });

  it('fetch nobody back when a reissue is ordered, and do not offer to order it again', async () => {
    await enter(DEBIT, '/reissue');
    const answer = new Subject<{ TEXTCOMMENT: string }>();
    vi.spyOn(TestBed.inject(CardRequestsService), 'getRemakeCard').mockReturnValue(answer);
    for (const name of ['Карта повреждена', 'Продолжить', 'Ленинградский', 'Продолжить'])
      await cabinet.tap(name);
    await cabinet.sees('Подтверждение перевыпуска карты');
    await cabinet.tap('Продолжить');
    await cabinet.until(() => expect(answer.observed).toBe(true));

    await cabinet.setOff();
    answer.next({ TEXTCOMMENT: '' });
    await cabinet.sees('Ваша заявка принята');
    expect(TestBed.inject(Router).currentNavigation()).not.toBeNull();
    await cabinet.sees('Карта повреждена');
  });

  it('rename a card and change its PIN from the settings, with one dialog for each', async () => {
    await enter(DEBIT, '/setting');
    await cabinet.tap('Переименовать');
    await cabinet.fill('Введите новое название', 'На отпуск');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Имя карты успешно изменено');
    cabinet.back();

    await cabinet.tap('Сменить PIN-код');
    await cabinet.sees('Установите новый PIN-код');
    for (const label of cabinet.texts('product-chng-modal label'))
      await cabinet.fill(label, '7305');
    await cabinet.tap('Сменить PIN-код');
    await cabinet.sees('PIN-код успешно изменен');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.has('[role$="dialog"]')).toBe(false));
    expect(await booked(DEBIT)).toMatchObject({ pin: '7305' });
    await cabinet.open(`/cabinet/main/card/${(await booked(DEBIT)).hash}/info`);
    await cabinet.sees('На отпуск');
  });

  it('tell what switching the notices off does to the fee', async () => {
    await enter(DEBIT);
    await cabinet.tap('Подключены');
    await cabinet.sees('Отключение уведомлений об операциях');
    await cabinet.sees('Комиссия за текущий месяц будет списана в полном объеме');
  });

  it('fetch nobody back who is on the way elsewhere by the time a card is closed', async () => {
    const card = await enter(VIRTUAL, '/setting');
    await cabinet.bank.next({ match: 'CB_SETSIGNSTATUS', answer: 'late', ms: 600 });
    TestBed.inject(CardCloseService).toggleClose(card);
    await cabinet.sees('Восстановить карту будет невозможно');
    await cabinet.tap('Закрыть');
    const led = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    await cabinet.setOff();
    await cabinet.sees('Карта закрыта!');
    await cabinet.tap('OK');
    await cabinet.until(() => expect(cabinet.text).not.toContain('Карта закрыта!'));
    expect(led).not.toHaveBeenCalled();
    expect(TestBed.inject(Router).currentNavigation()).not.toBeNull();
  });

  it('take "history/search" for the search, not for a card', async () => {
    await cabinet.enter('demo', '/cabinet/main/card/history/search');
    await cabinet.until(() => expect(cabinet.has('tv-smart-search')).toBe(true));
  });

  describe('in the web form', () => {
    const web = [{ provide: CARD_FLOW_FORM, useValue: 'web' }];

    it('block after a confirmation', async () => {
      const card = await enter(DEBIT, '', web);
      TestBed.inject(CardBlockService).toggleBlock(card, true);
      await cabinet.tap('Подтвердить');
      await cabinet.sees('Карта заблокирована!');
      expect((await booked(DEBIT)).state).toBe('0');
    });

    it.each([
      [DEBIT, 'Украдена', '6'],
      [VIRTUAL, '', '5'],
    ])('close card %s for its reason', async (ending, reason, code) => {
      const card = await enter(ending, '', web);
      TestBed.inject(CardCloseService).toggleClose(card);
      await cabinet.until(() => expect(cabinet.button('Продолжить')?.disabled).toBe(!!reason));
      if (reason) await cabinet.tap(reason);
      await cabinet.tap('Продолжить');
      await cabinet.sees('Карта закрыта!');
      expect((await booked(ending)).closed).toBe(code);
    });
  });

  describe("switch a card's recipients", () => {
    const outcome = () => firstValueFrom(TestBed.inject(CardNotificationService).initGetProduct);
    const recipients = async (PAN: string) =>
      (await firstValueFrom(TestBed.inject(NotificationService).getAbonentList('card', PAN)))
        .length;

    async function confirm(sent: number): Promise<void> {
      const messages = () => cabinet.bank.look<{ text: string }[]>('messages');
      await cabinet.until(async () =>
        expect((await messages()).filter(({ text }) => text.includes('оповещений'))).toHaveLength(
          sent,
        ),
      );
      const cell = await cabinet.until(() => {
        const [first] = cabinet.all<HTMLInputElement>('code-cells input:enabled');
        expect(first?.value).toBe('');
        return first;
      });
      cell.value = /\d+/.exec((await messages())[0].text)?.[0] ?? '';
      cell.dispatchEvent(new InputEvent('input', { bubbles: true }));
      await cabinet.tap('Подтвердить');
    }

    it('on by a code, and off only when the last one is gone', async () => {
      const card = await enter(DEBIT, '/setting');
      const notices = TestBed.inject(CardNotificationService);
      notices.toggleNotification(card, true);
      await cabinet.tap('Подключить');
      await confirm(1);
      expect([await outcome(), await recipients(card.PAN)]).toEqual([true, 2]);

      notices.toggleNotification(card, false);
      await cabinet.tap('Отключить');
      await cabinet.until(async () =>
        expect(await cabinet.bank.received('server/deleteAbonent')).toBe(1),
      );
      await cabinet.bank.next({
        match: 'models/Messaging server/deleteAbonent',
        answer: 'declined',
        errorText: 'Нельзя удалить',
      });
      await confirm(2);
      await cabinet.sees('Нельзя удалить');
      expect([await outcome(), await recipients(card.PAN)]).toEqual([false, 1]);
    });

    it('off at once when there are none, and not on without a phone', async () => {
      const card = await enter(VIRTUAL, '/setting');
      const notices = TestBed.inject(CardNotificationService);
      notices.toggleNotification(card, false);
      await cabinet.tap('Отключить');
      expect(await outcome()).toBe(true);

      TestBed.inject(UserService).clientBaseInfo$.next({});
      await cabinet.bank.next({
        match: 'CB_GETCLIENT_BASE',
        answer: 'body',
        body: {
          code: '1',
          data: {
            response: {
              mcp: { Body: { ActionRs: { ActionResult: { Value: { NAME: 'Мария' } } } } },
            },
          },
        },
      });
      notices.toggleNotification(card, true);
      await cabinet.tap('Подключить');
      await cabinet.sees('Добавить его можно, позвонив в контакт-центр');
      expect(await cabinet.bank.received('server/editAbonent')).toBe(0);
    });
  });
});
