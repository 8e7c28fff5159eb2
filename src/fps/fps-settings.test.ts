/*
 * Drives the settings pages as a client would, by visible labels, against a test bank whose
 * answers and records the tests control. A test usually scripts the bank's next answer with
 * `bank.next`, taps its way to an order, and then compares the text on the page with the orders
 * received and the alias that the bank has kept. An answer has to be scripted before the tap or
 * the page that causes its call. Orders that need a code run through shared helpers, which read
 * the code from the bank's messages. The closing tests check the models without a page.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, ReplaySubject, Subject } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { AppOptions } from '@bank/core/settings/app-options';
import { AppOptionsPreset } from '@bank/core/settings/app-options-preset';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { expectSoundEndings, REFUSAL } from '@bank/shell/testing/order-endings';
import { BankMember } from '@bank/transfers/model/banks';
import { FastPaymentSystemService } from './fast-payment-system.service';
import { FastPaymentSystemConnectionService } from './fast-payment-system-connection.service';
import { FpsSubscriptionService } from './fps-subscription.service';
import { FpsConnectionFormModel, FpsConnectionModel } from './model/fps-connection-model';
import { allowedBanks } from './model/me-to-me-settings';
import { FpsConnectionPageComponent } from './pages/fps-connection-page/fps-connection-page';

const SETTINGS = '/cabinet/main/settings';
/**
 * Both prefixes end where the name of an action begins, so that `${PLATFORM}getAliasList` matches
 * one kind of call. The blank before "server/" matters too: the test of lost replies splits there
 * to get "server/deleteAlias".
 */
const PLATFORM = 'payments/FpsNspk/Model server/';
const SHOPS = 'models/lyvSbpService server/';
/**
 * A refusal without `Tokens`, which `getAcctTokensInfo` turns into null and not into an error.
 */
const refused = { data: { response: { success: 'false', responseText: 'Счет не подходит' } } };

/**
 * What the bank keeps for a client's phone. `account` receives money, `debited` is the one that
 * other banks' requests draw on, and `banks` maps a BIC to whether that bank may ask.
 */
interface Alias {
  account: string;
  defaultBank?: string;
  debited?: string;
  banks?: Record<string, boolean>;
}

/**
 * Reads the bank's own record, so a test can tell what was really kept from what the page claims.
 */
const aliasOf = (cabinet: Cabinet, login: string) =>
  cabinet.bank.ask<Alias>('phone-alias', { login });

describe('the settings of the Faster Payments System', { timeout: 30_000 }, () => {
  const cabinet = new Cabinet();
  // The orders about the alias, in the order of their sending, with the calls that only read left
  // out. "server/setAliasPermission" loses its prefix and stays, "server/getAliasList" is dropped,
  // and a call without an action becomes an empty name that the pattern drops. The pattern minds
  // case, so `SetAcctTokenStatus` and its like are not counted.
  const orders = async () =>
    (await cabinet.bank.look<{ action?: string }[]>('calls'))
      .map(({ action }) => action?.replace('server/', '') ?? '')
      .filter((name) => /^(add|edit|delete|update|set\w+For|setAliasP)\w*/.test(name));

  // The options live in one shared instance, so they are set anew before each test.
  beforeEach(() => AppOptions.Instance.setOptions(AppOptionsPreset));

  // Answers the code that is being asked for. The label differs by page: cells start at "Цифра 1",
  // while the page of the banks has a single field "Код".
  async function giveCode(label = 'Цифра 1'): Promise<void> {
    await cabinet.sees('Подтверждение операции');
    // The first message has to be the newest, since after a code that was given up it is the
    // second one that must be typed. Waiting for the heading comes first, as the code is sent only
    // once the order has been made.
    const [{ text }] = await cabinet.bank.look<{ text: string }[]>('messages');
    await cabinet.fill(label, /\d{4,6}/.exec(text)?.[0] ?? '');
    await cabinet.tap('Подтвердить');
  }

  /** The client gives up the first code, and saves what she has chosen again. */
  async function saveAtSecondCode(): Promise<void> {
    await cabinet.tap('Сохранить');
    await cabinet.until(() => expect(cabinet.has('code-cells')).toBe(true));
    cabinet.back();
    // The first dialog must be gone before the second save; otherwise `giveCode` would find the
    // old heading and could type into a dialog that is closing.
    await cabinet.until(() => expect(cabinet.has('code-cells')).toBe(false));
    await cabinet.tap('Сохранить');
    await giveCode();
    await cabinet.sees('успешно подключен');
  }

  it('add to a phone that shops know by a change, and take no code for an answer once it is closed', async () => {
    await cabinet.enter('second', '/cabinet/other');
    // The alias is changed while the client is on another page, so that the settings read the
    // changed one when they open. With shops alone knowing the phone, `checkCurrentBinding` gives
    // `{ C2B: true }` and sets `accHaveC2B`.
    await cabinet.bank.tell('phone-alias', { login: 'second', alias: { c2b: true } });
    await cabinet.open(`${SETTINGS}/fast-payment-system`);
    await cabinet.tap('Добавить номер телефона');
    await cabinet.sees('Счет для зачисления средств');
    expect(cabinet.text).not.toContain('Банка по умолчанию');
    await cabinet.tap('Счет для зачисления средств');
    await cabinet.tap('Счёт для зарплаты');
    await saveAtSecondCode();
    const focused = () => document.activeElement?.textContent;
    // The heading of the result takes the focus, which lets a screen reader announce the outcome.
    await cabinet.until(() => expect(focused()).toBe('Операция прошла успешно'));
    // One change belongs to the code that was given up, the other to the one that was typed. An
    // `addAlias` here would mean that the page had overlooked the alias known to shops.
    expect(await orders()).toEqual(['editAlias', 'editAlias']);
  });

  it('bind a phone as it was first asked for, also after a code that was given up', async () => {
    await cabinet.enter('second', `${SETTINGS}/fast-payment-system`);
    await cabinet.tap('Добавить номер телефона');
    await cabinet.tap('Счет для зачисления средств');
    await cabinet.tap('Счёт для зарплаты');
    await cabinet.tap('Установить Банк');
    await saveAtSecondCode();
    const calls = await cabinet.bank.look<{ action?: string; fields: object }[]>('calls');
    const sent = calls.filter(({ action }) => action === 'server/addAlias');
    expect(sent).toHaveLength(2);
    // Giving up a code must not alter the choices: the second order repeats the first field by
    // field, `SetDefaultBank` included.
    expect(sent[1].fields).toEqual(sent[0].fields);
    expect(sent[1].fields).toMatchObject({ SetDefaultBank: false });
  });

  it('keep a binding when the bank will not take the permissions back', async () => {
    await cabinet.enter('demo', `${SETTINGS}/fast-payment-system`);
    const match = `${PLATFORM}setAliasPermission`;
    // Removing a binding starts with taking back the banks' permissions, so the refusal is put on
    // that first step.
    await cabinet.bank.next({ match, answer: 'declined', errorText: 'Попробуйте завтра' });
    await cabinet.tap('Удалить');
    await cabinet.tap('Продолжить');
    await cabinet.sees('Попробуйте завтра');
    // No `deleteAlias` follows the refused step. Had it been sent, the client would have lost the
    // binding although she was told of a failure.
    expect(await orders()).toEqual(['setAliasPermission']);
    expect(await aliasOf(cabinet, 'demo')).toMatchObject({ banks: { '044599708': true } });
  });

  it('allow a bank only after the code, and leave nothing behind a closed one', async () => {
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.tap('Убрать: Банк «Берег»');
    await cabinet.tap('Выберите Банк(и)');
    await cabinet.tap('Северный банк');
    await cabinet.tap('Счет списания');
    await cabinet.tap('На отпуск');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Динамический код');
    cabinet.back();
    await cabinet.sees('Выберите банк получателя');
    // Striking off a bank needs no code, so it has taken effect even though the dialog for the
    // code was closed. The bank newly chosen is still waiting for its code at this point.
    expect(await aliasOf(cabinet, 'demo')).toMatchObject({ banks: { '044599708': false } });

    // The choices are made anew because the first save was half done and the form shows what the
    // bank holds now. The next test strikes off no bank and can save again at once.
    await cabinet.tap('Выберите Банк(и)');
    await cabinet.tap('Северный банк');
    await cabinet.tap('Счет списания');
    await cabinet.tap('На отпуск');
    await cabinet.tap('Сохранить');
    await giveCode('Код');
    await cabinet.until(() =>
      expect(cabinet.texts('.bank-chip__title')).toEqual(['Северный банк']),
    );
    // The first permission takes «Берег» back, the two `updateAlias` are the closed code and the
    // confirmed one, and the last permission allows «Северный банк». A permission between the two
    // updates would mean that a bank was allowed without a code.
    expect(await orders()).toEqual([
      'setAliasPermission',
      'updateAlias',
      'updateAlias',
      'setAliasPermission',
    ]);
  });

  it('keep the bank and the account chosen when the code is given up', async () => {
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.tap('Выберите Банк(и)');
    await cabinet.tap('Северный банк');
    await cabinet.tap('Счет списания');
    await cabinet.tap('На отпуск');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Динамический код');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.text).not.toContain('Динамический код'));
    await cabinet.tap('Сохранить');
    await giveCode('Код');
    // A single further tap on "Сохранить" was enough, so both the bank and the account outlived
    // the closed dialog.
    await cabinet.until(() =>
      expect(cabinet.texts('.bank-chip__title')).toEqual(['Банк «Берег»', 'Северный банк']),
    );
    await cabinet.sees('На отпуск');
  });

  it('leave a bank allowed that was struck off by mistake and chosen again', async () => {
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.tap('Убрать: Банк «Берег»');
    await cabinet.until(() => expect(cabinet.texts('.bank-chip__title')).toEqual([]));
    await cabinet.tap('Выберите Банк(и)');
    await cabinet.tap('Банк «Берег»');
    await cabinet.tap('Счет списания');
    await cabinet.tap('На отпуск');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Динамический код');
    cabinet.back();
    await cabinet.until(() => expect(cabinet.texts('.bank-chip__title')).toEqual(['Банк «Берег»']));
    // A bank struck off and chosen again is no change, so no permission is sent. Only the new
    // account is, and that order stops at its code.
    expect(await orders()).toEqual(['updateAlias']);
  });

  it('say where to add a phone that the bank does not know', async () => {
    const body = { data: { response: { mcp: { Body: { SelectRs: { Alias: [] } } } } } };
    // With no first row in the list, `getPhoneNumber` has no phone to give, and the page has to
    // explain this and not offer a form that can't be saved.
    await cabinet.bank.next({ match: `${PLATFORM}getAllowedAliasList`, answer: 'body', body });
    await cabinet.enter('novice', `${SETTINGS}/fast-payment-system`);
    await cabinet.tap('Добавить номер телефона');
    await cabinet.sees('В банке нет номера телефона');
    await cabinet.sees('Нет счетов для списания');
    expect(cabinet.button('Сохранить')?.disabled).toBe(true);
  });

  // Neither the phones nor the cards are needed to show the permissions, so a failure of either
  // must not hide the banks. `isOptional` marks the answer that may stay unused.
  it.each([
    ['the list of the phones fails', { match: `${PLATFORM}getAllowedAliasList` }],
    // Not even asked for.
    ['the cards do not come', { match: 'CB_GETCLIENTCARDLIST_V2', isOptional: true }],
  ])('show the banks that are allowed also when %s', async (_, call) => {
    await cabinet.bank.next({ ...call, answer: 'fail' });
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.until(() => expect(cabinet.texts('.bank-chip__title')).toEqual(['Банк «Берег»']));
  });

  it('show the one bank that is allowed, when the bank sends it without a list', async () => {
    // One permission and one alias come as bare objects where a list is usual. Code that took them
    // for arrays would show no bank here.
    const Permissions = { Pid: '044599708', Properties: { Me2Me: true } };
    const Alias = { Pid: { Id: '79130000000' }, Properties: { Me2Me: true, Permissions } };
    const body = { data: { response: { mcp: { Body: { SelectRs: { Alias } } } } } };
    // The page reads the alias both from the list and by itself, so both calls get the same body;
    // with one of them left alone, the usual list would hide the case.
    for (const name of ['getAliasList', 'getAliasInfo']) {
      await cabinet.bank.next({ match: PLATFORM + name, answer: 'body', body });
    }
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.until(() => expect(cabinet.texts('.bank-chip__title')).toEqual(['Банк «Берег»']));
  });

  it("show the account that other banks' requests debit, not the one where money arrives", async () => {
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    // The second account is debited while the alias keeps its own `account` for incoming money.
    // The page must therefore show "На отпуск", the name of the second one.
    const alias = { debited: accounts[1].number };
    await cabinet.bank.tell('phone-alias', { login: 'demo', alias });
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.sees('На отпуск');
  });

  it('ask before unsaved banks are left, and send nothing for a service that is only looked at', async () => {
    await cabinet.enter('demo', '/cabinet/other');
    // The service is off for this client, though the permission of «Берег» is still on record.
    await cabinet.bank.tell('phone-alias', { login: 'demo', alias: { me2me: false } });
    await cabinet.open(`${SETTINGS}/me-to-me`);
    await cabinet.tap('Добавить счет списания');
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(false));
    // The form can be saved as it opens, yet opening it is no order: nothing is sent until the
    // client taps "Сохранить".
    expect(await orders()).toEqual([]);
    await cabinet.tap('Убрать: Банк «Берег»');
    cabinet.back();
    await cabinet.sees('Выйти без сохранения?');
    await cabinet.tap('Отмена');
    // "Отмена" keeps her on the page, so the bank she struck off is neither saved nor lost.
    expect(cabinet.url).toBe(`${SETTINGS}/me-to-me`);
  });

  it('offer nobody to leave without saving while the bank is saving', async () => {
    await cabinet.enter('demo', `${SETTINGS}/me-to-me`);
    await cabinet.tap('Убрать: Банк «Берег»');
    // The spy has to stand before the save, since going back follows at once while the order is
    // still under way.
    const ask = vi.spyOn(TestBed.inject(ModalService), 'showConfirmNew');
    await cabinet.tap('Сохранить');
    cabinet.back();
    expect(ask).not.toHaveBeenCalled();
    // Leaving does not call the order off. The wait also keeps the test from ending while the bank
    // is still at work.
    await cabinet.until(async () =>
      expect((await aliasOf(cabinet, 'demo')).banks).toEqual({ '044599708': false }),
    );
  });

  it("change a shop's account, and tell a refusal", async () => {
    await cabinet.enter('demo', `${SETTINGS}/fps-subscribe-list`);
    // The capitals and the trailing blank check that the search minds neither: the shop is written
    // «Экран».
    await cabinet.fill('Поиск', 'ЭКРАН ');
    await cabinet.sees('Кинотеатр');
    cabinet.all('nav-item')[0].click();
    await cabinet.sees('Ежемесячная подписка на фильмы');
    expect(cabinet.button('Сохранить')?.disabled).toBe(true);
    await cabinet.tap('Выберите источник средств');
    await cabinet.tap('На отпуск');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Привязка счета для ТСП "Кинотеатр «Экран»" изменена');
    cabinet.back();
    // Once saved, the new account is the starting point, so the button stays disabled until
    // something differs from it.
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(true));
    const match = `${SHOPS}SetAliasSubscription`;
    // This reply has no `success` at all. It has to count as a refusal, and the client reads a
    // general text in place of the bare "no".
    await cabinet.bank.next({
      match,
      answer: 'body',
      body: { data: { response: { responseText: 'no' } } },
    });
    await cabinet.tap('Отключить привязку счета');
    await cabinet.sees('Произошла ошибка. Попробуйте позже');
  });

  const bound = { RetailerName: 'Кинотеатр', SubscriptionToken: 'sub-1', Status: 1 };
  // None of these replies carries `success`, so the page has to judge by `responseText`. "OK"
  // comes with a single shop as a bare object, not a list, while "Сервис закрыт" counts as a
  // failure and not as an empty list.
  it.each([
    [{ responseText: 'OK', AliasSubscriptions: bound }, 'Кинотеатр'],
    [{ responseText: '' }, 'Привязок счета нет'],
    [{ responseText: 'Сервис закрыт' }, 'Не удалось загрузить привязки счета'],
  ])('read the shops out of %j', async (response, text) => {
    const body = { data: { response } };
    await cabinet.bank.next({ match: `${SHOPS}GetAliasInfo`, answer: 'body', body });
    await cabinet.enter('demo', `${SETTINGS}/fps-subscribe-list`);
    await cabinet.sees(text);
  });

  it('tell of a phone that is not connected only while the client is at the list', async () => {
    const page = `${SETTINGS}/fps-subscribe-list`;
    await cabinet.enter('demo', '/cabinet/other');
    // It replays its last value, so the second reading, after `refreshSubscriptions`, gets the
    // same null at once and the test can check the message without waiting.
    const answer = new ReplaySubject<null>(1);
    vi.spyOn(TestBed.inject(FpsSubscriptionService), 'getSubscriptions').mockReturnValue(answer);
    await cabinet.open(page);
    await cabinet.until(() => expect(answer.observed).toBe(true));
    const told = vi.spyOn(TestBed.inject(ModalService), 'showError');
    // The list lives on beneath the page that the client has gone to.
    const address = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/cabinet/main');
    // Null stands for a phone that is not connected. The client is elsewhere by now, and an error
    // shown there would have nothing to do with her page.
    answer.next(null);
    expect(told).not.toHaveBeenCalled();

    address.mockReturnValue(page);
    TestBed.inject(FastPaymentSystemService).refreshSubscriptions.next();
    // The count covers the first answer too, so one call proves both that the early null was
    // silent and that the later one was told.
    expect(told).toHaveBeenCalledExactlyOnceWith('Привязка счета не найдена');
  });

  // The first reply is a plain no. The other two leave it open whether the bank has made the
  // connection, so the text sends the client to check it in SBPay.
  it.each([
    ['body', { body: { data: { response: { success: 'false' } } } }, 'Банк не подтвердил операцию'],
    ['lose-reply', {}, 'Проверьте подключение в приложении СБПэй'],
    ['empty', {}, 'Проверьте подключение в приложении СБПэй'],
  ])('tell SBPay of no success after "%s"', async (answer, more, text) => {
    const open = vi.fn();
    const browser = { provide: InAppBrowser, useValue: { open } };
    await cabinet.enter('demo', `${SETTINGS}/fps-connection?tokenIntentId=a/b`, [browser]);
    await cabinet.bank.next({ match: `${SHOPS}CreateAcctToken`, answer, ...more });
    await cabinet.tap('Подключить');
    await cabinet.sees(text);
    // Opening SBPay's address would report a success there, so it must not happen while the
    // outcome is a refusal or unknown.
    expect(open).not.toHaveBeenCalled();
  });

  it('connect SBPay, show the connection and end it', async () => {
    const open = vi.fn();
    const browser = { provide: InAppBrowser, useValue: { open } };
    await cabinet.enter('demo', `${SETTINGS}/fps-connection?tokenIntentId=a/b`, [browser]);
    await cabinet.tap('Подключить');
    // The slash in the identifier is escaped, "a/b" to "a%2Fb", or it would split into two
    // segments of the address.
    await cabinet.until(() =>
      expect(open).toHaveBeenCalledExactlyOnceWith('sbpay://tokenIntent/a%2Fb/success', '_system'),
    );
    // Without `tokenIntentId` the same page shows the connection just made and offers to end it.
    await cabinet.open(`${SETTINGS}/fps-connection`);
    await cabinet.tap('Удалить связку');
    await cabinet.sees('Сервис СБПэй не подключен');
  });

  it.each([
    ['says no', { answer: 'body', body: refused }],
    ['fails to answer', { answer: 'fail' }],
  ])('find a connection to SBPay also when the bank %s about another account', async (_, reply) => {
    await cabinet.enter('demo', '/cabinet/other');
    const { account: first } = await aliasOf(cabinet, 'demo');
    const accounts = await firstValueFrom(TestBed.inject(AccountService).getAccounts());
    // The connection goes to an account other than the phone's. The one spoiled answer then falls
    // on an account without a connection, and the search has to go on past it.
    const [{ Id: Account }] = accounts.filter(({ Id }) => Id !== first);
    const connections = TestBed.inject(FastPaymentSystemConnectionService);
    await firstValueFrom(connections.sendNewBinding({ Account, TokenIntentId: 'a' }));
    // Only the next such call is affected. `refused` comes out of `getAcctTokensInfo` as null and
    // "fail" as an error, and neither may end the search.
    await cabinet.bank.next({ match: `${SHOPS}GetAcctTokensInfo`, ...reply });
    await cabinet.open(`${SETTINGS}/fps-connection`);
    await cabinet.sees('Удалить связку');
  });

  it('keep the next request of SBPay when the one before it is answered', async () => {
    const open = vi.fn();
    const browser = { provide: InAppBrowser, useValue: { open } };
    await cabinet.enter('demo', `${SETTINGS}/fps-connection?tokenIntentId=1`, [browser]);
    // A subject holds the first order open until the test answers it, by which time the second
    // request has arrived on the same page.
    const answer = new Subject<object>();
    const connections = TestBed.inject(FastPaymentSystemConnectionService);
    vi.spyOn(connections, 'sendNewBinding').mockReturnValue(answer);
    await cabinet.tap('Подключить');
    await cabinet.open(`${SETTINGS}/fps-connection?tokenIntentId=2`);
    const leave = vi.spyOn(TestBed.inject(NavController), 'navigateRoot');
    answer.next({});
    // SBPay is told about the first request, but the page stays, because leaving for the root
    // would throw away the second one.
    expect(open).toHaveBeenCalledOnce();
    expect(leave).not.toHaveBeenCalled();
  });

  it('offer nothing more to SBPay, once it is answered, to a client who comes back', async () => {
    const browser = { provide: InAppBrowser, useValue: { open: vi.fn() } };
    await cabinet.enter('demo', '/cabinet/other', [browser]);
    let page: unknown;
    // The page's instance is caught here because the test has to call its `ionViewWillEnter`
    // itself further down.
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    const request = `${SETTINGS}/fps-connection?tokenIntentId=1`;
    await cabinet.open(request);
    const answer = new Subject<object>();
    const connections = TestBed.inject(FastPaymentSystemConnectionService);
    vi.spyOn(connections, 'sendNewBinding').mockReturnValue(answer);
    await cabinet.tap('Подключить');
    // The client counts as being elsewhere when the answer arrives, so the page stays alive with
    // the old request still in its address.
    const address = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/cabinet/main');
    answer.next({});
    address.mockReturnValue(request);
    // A mocked address sets off no navigation, so the hook for coming back is called by hand. The
    // request has been answered and must not be offered again, though `tokenIntentId` is still in
    // the address.
    (page as FpsConnectionPageComponent).ionViewWillEnter();
    await cabinet.sees('Сервис СБПэй не подключен');
  });

  it('show what the bank has kept of a binding after a lost reply', async () => {
    await cabinet.enter('demo', `${SETTINGS}/fps-subscribe-list-item?token=sub-3140`);
    // The bank carries the order out and only its reply is lost, so reading the binding again
    // finds it gone.
    await cabinet.bank.next({ match: `${SHOPS}SetAliasSubscription`, answer: 'lose-reply' });
    await cabinet.tap('Отключить привязку счета');
    await cabinet.sees('Привязка счета не найдена');
    expect(cabinet.button('Отключить привязку счета')).toBeUndefined();
  });

  it('show a binding as ended also to a client who was elsewhere at the answer', async () => {
    await cabinet.enter('demo', `${SETTINGS}/fps-subscribe-list-item?token=sub-3140`);
    const match = `${SHOPS}SetAliasSubscription`;
    // The delay makes sure that the client has left before the bank answers.
    await cabinet.bank.next({ match, answer: 'late', ms: 400 });
    await cabinet.tap('Отключить привязку счета');
    await cabinet.setOff();
    await cabinet.sees('Привязка счета не найдена');
  });

  it.each([
    [`${PLATFORM}deleteAlias`, 'fast-payment-system', 'Удалить > Продолжить', 'настройки СБП'],
    [`${PLATFORM}setAliasPermission`, 'me-to-me', 'Убрать: > Сохранить', 'список банков'],
    [
      `${SHOPS}SetAliasSubscription`,
      'fps-subscribe-list-item?token=sub-3140',
      'Отключить привязку счета',
      'список привязок счета',
    ],
  ])(
    'call %s neither done nor failed when its reply is lost',
    async (match, page, taps, advice) => {
      await cabinet.enter('demo', `${SETTINGS}/${page}`);
      await cabinet.bank.next({ match, answer: 'lose-reply' });
      // The taps are one string so that a case fits in a row: "Удалить > Продолжить" is two taps.
      // "Убрать:" gives only the beginning of a button's name, which goes on with the bank's.
      for (const name of taps.split(' > ')) await cabinet.tap(name);
      await cabinet.sees(`Проверьте ${advice}, прежде чем повторить`);
      expect(cabinet.text).not.toMatch(/успешно|не удалась|отключена/);
      // "server/deleteAlias" and the others must arrive exactly once: an order whose outcome is
      // unknown may not be repeated by the program itself.
      expect(await cabinet.bank.received(match.split(' ')[1])).toBe(1);
    },
  );

  it.each(['fast-payment-system', 'me-to-me', 'fps-connection', 'fps-subscribe-list'])(
    'say so when %s cannot be read, and try again',
    async (page) => {
      // One refusal is scripted, so the first reading fails and the one after "Повторить"
      // succeeds. The four pages share this call, which is why one answer serves them all.
      await cabinet.bank.next({ match: `${PLATFORM}getAliasList`, answer: 'declined' });
      await cabinet.enter('demo', `${SETTINGS}/${page}`);
      await cabinet.sees('Не удалось');
      await cabinet.tap('Повторить');
      await cabinet.until(() => expect(cabinet.text).not.toContain('Не удалось'));
    },
  );
});

// Runs three orders through the shared checks of how an order may end. Each case names the call to
// be tampered with, brings the page to the last step before it, and says what the bank must have
// kept.
describe('an order about the phone in the Faster Payments System', () => {
  const cabinet = new Cabinet();
  // Reads the alias and the connections to SBPay together, so one snapshot serves the three cases
  // and also shows a change in the part that an order should not touch.
  const kept = () =>
    Promise.all([
      cabinet.bank.ask('phone-alias', { login: 'demo' }),
      cabinet.bank.ask('account-bindings', { login: 'demo' }),
    ]);
  // Types the code but does not confirm it; the label of the button goes back to the caller, so
  // that the shared checks make the decisive tap.
  const typeCode = async () => {
    await cabinet.until(() => expect(cabinet.has('code-cells')).toBe(true));
    const [{ text }] = await cabinet.bank.look<{ text: string }[]>('messages');
    await cabinet.fill('Цифра 1', /\d{4,6}/.exec(text)?.[0] ?? '');
    return 'Подтвердить';
  };

  beforeEach(() => AppOptions.Instance.setOptions(AppOptionsPreset));

  // In the first two cases the call is the one that confirms the code, not `editAlias` or
  // `setDefaultBankForAlias`, as the order takes effect only with the code.
  expectSoundEndings(cabinet, [
    {
      name: 'another account',
      call: 'system/refinements server/processRefinement',
      address: () => `${SETTINGS}/fast-payment-system`,
      prepare: async () => {
        await cabinet.tap('Изменить');
        // The button goes away once the form is open for changes; tapping the account earlier
        // could hit the page as it was.
        await cabinet.until(() => expect(cabinet.button('Изменить')).toBeUndefined());
        await cabinet.tap('Счет для зачисления средств');
        await cabinet.tap('На отпуск');
        await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(false));
        cabinet.button('Сохранить')?.click();
        return typeCode();
      },
      kept,
      done: /прошла успешно/,
      advice: 'Проверьте настройки СБП',
    },
    {
      name: 'the default bank',
      call: 'system/refinements server/processRefinement',
      // Another bank is made the default before the page opens, or there would be no reason to
      // offer "Установить Банк".
      address: async () => {
        const another = { login: 'demo', defaultBank: '100000000111' };
        await cabinet.bank.tell('phone-alias', another);
        return `${SETTINGS}/fast-payment-system`;
      },
      prepare: async () => {
        await cabinet.tap('Установить Банк');
        await cabinet.tap('Сохранить');
        return typeCode();
      },
      kept,
      done: /прошла успешно/,
      advice: 'Проверьте настройки СБП',
    },
    {
      name: 'the end of the connection to SBPay',
      call: `${SHOPS}SetAcctTokenStatus`,
      refusal: { data: { response: { success: 'false', responseText: REFUSAL } } },
      // The connection is made through the service, without the page, so the case starts with
      // something to end.
      address: async () => {
        const { account: Account } = await aliasOf(cabinet, 'demo');
        const connections = TestBed.inject(FastPaymentSystemConnectionService);
        await firstValueFrom(connections.sendNewBinding({ Account, TokenIntentId: 'a' }));
        return `${SETTINGS}/fps-connection`;
      },
      // Ending the connection asks for no code, so there is nothing to prepare and the first tap
      // already sends the order.
      prepare: () => 'Удалить связку',
      kept,
      advice: 'Проверьте, осталась ли связка',
    },
  ]);
});

it('lets a client end a connection to SBPay that names no phone', () => {
  // The token has no `PhoneNumber`. Were the phone required, the form would be invalid and the
  // client could not end the connection.
  const connection = new FpsConnectionModel([{ Id: '1' } as AccountModel], { Token: 'a' });
  expect(new FpsConnectionFormModel(connection).Valid).toBe(true);
});

describe('the banks that are allowed to ask', () => {
  const members = ['1', '2', '3'].map((BIC): BankMember => ({
    Pid: { Id: BIC },
    Properties: { BIC },
  }));

  // The row with "999999999+" allows all three members, and "999999999- 2+" shows that a bank's
  // own permission outranks that general one. In "1- 3+ 9+" the bank "9" is not among the members
  // and is left out.
  it.each([
    ['999999999+', '1 2 3'],
    ['999999999- 2+', '2'],
    ['1- 3+ 9+', '3'],
    ['', ''],
  ])('are for the permissions "%s": "%s"', (list, expected) => {
    // The last character is the verdict and the rest the bank: "3+" becomes `Pid: '3'` with
    // `Me2Me: true`, and "1-" gives false.
    const Permissions = list.split(' ').map((one) => ({
      Pid: one.slice(0, -1),
      Properties: { Me2Me: one.endsWith('+') },
    }));
    const found = allowedBanks({ Properties: { Permissions } }, members);
    expect(found.map(({ Pid }) => Pid.Id).join(' ')).toBe(expected);
  });
});
