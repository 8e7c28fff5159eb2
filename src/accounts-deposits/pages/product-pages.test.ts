/*
 * Drives the account and deposit pages as a client would: it enters the cabinet, opens addresses,
 * taps buttons and waits for texts. Answers come either from the test bank, where a failure is
 * queued for a matching request, or from spies on the injected services. Where timing matters, a
 * `Subject` stands for the answer, so that the test decides when it arrives or checks that nobody
 * listens any more. Failures and spies have to be in place before the step that sends the request.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, firstValueFrom, NEVER, of, Subject, throwError } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { HttpError } from '@bank/core/requests/http-error';
import { AppLife } from '@bank/device/app-life';
import { BankFile } from '@bank/files/bank-file-requests';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { ProductCache } from '@bank/products/product-cache';
import { ProductNotificationService } from '@bank/settings-profile/product-notification.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { AccountService } from '../account.service';
import { DepositService } from '../deposit.service';
import { DepositModel } from '../model/deposit-model';
import { DepositPayoutAccountModel } from '../model/deposit-payout-account-model';
import { DepositCreated } from '../model/deposit-records';
import { DepositCloseComponent } from './deposit-close-page/deposit-close';
import { DepositCreateOpenComponent } from './deposit-open/deposit-create-open';

/**
 * The catalogue itself and the prefix of each product's address, as in
 * `/cabinet/main/deposit-create-list/NAKOPI/deposit-open`.
 */
const CATALOGUE = '/cabinet/main/deposit-create-list';

describe('the pages of accounts and deposits', () => {
  // Shared by all the tests; each one signs in for itself with `enter`.
  const cabinet = new Cabinet();

  // Takes the first account and the first deposit from the bank's books, so that no test depends
  // on a written-out number. The books are those of `demo`, so the addresses suit only tests that
  // enter as that client.
  async function addresses(): Promise<{ account: string; deposit: string }> {
    const books = await cabinet.bank.look<{
      accounts: { number: string }[];
      deposits: { account: string }[];
    }>('books/demo');
    return {
      account: `/cabinet/main/account/${books.accounts[0].number}`,
      deposit: `/cabinet/main/deposit/${books.deposits[0].account}`,
    };
  }

  // Covers the subpages too, since each can be opened directly by its address. The empty tail is
  // the product's own page.
  it('say so when the address names a product that there is not', async () => {
    await cabinet.enter('demo', '/cabinet/main/credits-and-deposits');
    const pages = {
      'Счет не найден': ['', '/info', '/requisites', '/setting', '/history'].map(
        (tail) => `account/1${tail}`,
      ),
      'Вклад не найден': [
        ...['', '/info', '/close', '/history'].map((tail) => `deposit/1${tail}`),
        ...['', '/deposit-open', '/deposit-open/info'].map(
          (tail) => `deposit-create-list/none${tail}`,
        ),
      ],
    };
    // Twelve addresses in all: five for the account, four for the deposit and three for the
    // catalogue.
    for (const [text, paths] of Object.entries(pages)) {
      for (const path of paths) {
        await cabinet.open(`/cabinet/main/${path}`);
        await cabinet.sees(text);
      }
    }
    // No deposit has been opened in this test, so the result page has nothing to show and the
    // client ends up on the main page.
    await cabinet.open(`${CATALOGUE}/NAKOPI/deposit-open/success`);
    expect(cabinet.url).toBe('/cabinet/main');
  });

  // Both failures are queued before entering. The first retry brings the account and uncovers the
  // failed balance; the second brings the balance.
  it('bring a failed account and then its failed balance at a retry', async () => {
    await cabinet.bank.next({ match: 'CB_GETCHECKINGACCOUNT', answer: 'fail' });
    await cabinet.bank.next({ match: 'models/accounts server/getBalanceInfo', answer: 'fail' });
    await cabinet.enter('demo', (await addresses()).account);
    await cabinet.sees('Не удалось загрузить счет');
    await cabinet.tap('Повторить');
    await cabinet.until(() =>
      expect(cabinet.texts('plate-amount')[0]).toContain('Не удалось загрузить'),
    );
    await cabinet.tap('Повторить');
    // Matches a sum such as "1 234,56 ₽" from start to end, so a leftover failure text would not
    // pass.
    await cabinet.until(() => expect(cabinet.texts('plate-amount')[0]).toMatch(/^[\d ]+,\d\d ₽$/));
  });

  it('show an account whose cards do not come, and bring them at a retry', async () => {
    const { account } = await addresses();
    // Entering on a neutral page leaves time to replace `getCards` before an account page asks for
    // the cards.
    await cabinet.enter('demo', '/cabinet/other');
    // `NEVER` neither answers nor fails, which keeps the cards loading while each page must
    // already show its own content.
    const cards = vi.spyOn(TestBed.inject(CardService), 'getCards').mockReturnValue(NEVER);
    const pages = {
      '/info': 'Дата открытия',
      '/requisites': 'Корреспондентский счёт',
      '/history': 'Продукты у дома',
      '': 'О счете',
    };
    for (const [tail, text] of Object.entries(pages)) {
      await cabinet.open(account + tail);
      await cabinet.sees(text);
    }
    // Changes the answer only for later calls; the page has to be left and opened again to make
    // one.
    cards.mockReturnValue(throwError(() => HttpError.create('')));
    await cabinet.open('/cabinet/other');
    await cabinet.open(account);
    await cabinet.sees('Не удалось загрузить карты');
    // The real method must be back before the retry, or the retry would fail like the first
    // attempt.
    cards.mockRestore();
    await cabinet.tap('Повторить');
    await cabinet.until(() => expect(cabinet.texts('account-cards')[0]).toContain('4417'));
  });

  // The client's other deposits must not cost a request each when just one of them is shown.
  it('ask for the details of no other deposit', async () => {
    const { deposit } = await addresses();
    await cabinet.enter('demo', '/cabinet/other');
    const asked = vi.spyOn(TestBed.inject(DepositService), 'getDepositVolatileInfoFromServer');
    await cabinet.open(deposit);
    // Waiting for a text of the loaded page gives the requests time to be made; counting earlier
    // could miss a surplus one.
    await cabinet.sees('До закрытия осталось');
    expect(asked).toHaveBeenCalledOnce();
  });

  it('read the notices anew once their list is dropped, as by the blocking of a card', async () => {
    await cabinet.enter('demo', (await addresses()).account);
    const notices = () => cabinet.texts('account-notifications')[0];
    // The fragment without its beginning fits both "Включены" and "Отключены", so the test does
    // not depend on the state of the notices.
    await cabinet.until(() => expect(notices()).toContain('ключены'));
    // Requests made while the page was loading count as well, so the number is taken just before
    // the list is dropped and compared with one more.
    const asked = await cabinet.bank.received('CB_GET_SMS_PACKET_INFO');
    TestBed.inject(ProductNotificationService).clearStoredData();
    await cabinet.until(async () =>
      expect(await cabinet.bank.received('CB_GET_SMS_PACKET_INFO')).toBe(asked + 1),
    );
    // The second request alone is not enough: the widget must also show a state again afterwards.
    await cabinet.until(() => expect(notices()).toContain('ключены'));
  });

  // A declined answer still is an answer, so it could be mistaken for an empty one. The client
  // would then be told that nothing is reserved, or be offered terms without regard to new money.
  it('take a declined question for a failure, not for "no reserves" or "no new money"', async () => {
    await cabinet.bank.next({ match: 'CB_GETACCOUNTRESTRICT', answer: 'declined' });
    await cabinet.enter('demo', (await addresses()).account);
    await cabinet.sees('Не удалось загрузить резервы');

    // Queued only now, because the request it matches belongs to the page opened next.
    await cabinet.bank.next({ match: 'CB_GETDEPOSITALLMONEY', answer: 'declined' });
    await cabinet.open(`${CATALOGUE}/NADEZHNY/deposit-open`);
    await cabinet.sees('Не удалось загрузить условия вклада');
  });

  // With the details failed, the sum has to come from what is known of the deposit without them.
  // The optional space in the pattern allows for title and sum running together in the page's
  // text.
  it('show the sum of a deposit whose details fail', async () => {
    await cabinet.bank.next({ match: 'CB_GETDEPOSIT_DETAIL', answer: 'fail' });
    await cabinet.enter('demo', `${(await addresses()).deposit}/info`);
    await cabinet.until(() => expect(cabinet.text).toMatch(/Сумма вклада ?[\d ]+,\d\d ₽/));
  });

  it("show a refused name once, in the bank's words, and don't claim a copy that failed", async () => {
    const { account } = await addresses();
    await cabinet.enter('demo', `${account}/requisites`);
    // Makes the browser's copy command report failure, which `copyToClipboard` is expected to pass
    // on.
    document.execCommand = () => false;
    const toast = vi.spyOn(TestBed.inject(ToastsService), 'showAttentionToast');
    // The name is the `aria-label` that the requisites table builds from the text of the row.
    await cabinet.tap('Скопировать: БИК');
    expect(toast).toHaveBeenCalledExactlyOnceWith('Не удалось скопировать');

    await cabinet.open(`${account}/setting`);
    // Queued after the settings page is opened and before saving, so that it meets the renaming.
    await cabinet.bank.next({ match: 'CB_SETTITLE', answer: 'declined', errorText: 'Имя занято' });
    await cabinet.tap('Переименовать');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Имя занято');
    // A declined renaming must not be followed by a message of success.
    expect(cabinet.text).not.toContain('успешно');
  });

  it('say at once why a name with quotes cannot be saved, and let a name be typed in peace', async () => {
    await cabinet.enter('demo', `${(await addresses()).account}/setting`);
    await cabinet.tap('Переименовать');
    // The field exists only once the dialog is shown, so this wait has to precede the lookup of
    // the input.
    await cabinet.sees('Введите новое название');
    const [field] = cabinet.all<HTMLInputElement>('input');
    // Setting `value` from a script fires no event, so the form learns of the text only through
    // the dispatched `input`. Both names typed here must leave saving disabled, which is also the
    // sign that the form has taken them in.
    const type = async (name: string): Promise<void> => {
      field.value = name;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
      await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(true));
    };
    // A trailing space is normal in the middle of typing: the name cannot be saved yet, but it is
    // not called wrong either.
    await type('На ');
    expect(cabinet.text).not.toContain('Неверный формат');
    // Quotes will not become valid by typing on, so the error and the hint about permitted
    // characters appear at once.
    await type('На "море"');
    await cabinet.sees('Неверный формат');
    await cabinet.sees('Можно использовать');
  });

  it('open no requisites file once the client is on the way to another page', async () => {
    await cabinet.enter('demo', `${(await addresses()).account}/requisites`);
    // The file arrives only when the test calls `next`, that is, after the client has set off.
    const [pdf, file] = [TestBed.inject(PdfMobileService), new Subject<BankFile>()];
    vi.spyOn(pdf, 'getPdfFile').mockReturnValue(file);
    // Stubbed so that no real viewer opens should the check fail.
    const show = vi.spyOn(pdf, 'showPdfBase64').mockReturnValue();
    await cabinet.tap('Отправить реквизиты');
    await cabinet.tap('Сформировать PDF');
    // Proves that the request is under way; without this wait the test could pass because nothing
    // had been asked for.
    await cabinet.until(() => expect(file.observed).toBe(true));

    await cabinet.setOff();
    // The late answer must find no listener that would open the file.
    file.next({ BASE64: 'JVBERi0=' });
    expect(show).not.toHaveBeenCalled();
  });

  it('ask nothing about notices once the client is on the way to another page', async () => {
    const { accounts } = await cabinet.bank.look<{ accounts: { number: string }[] }>('books/demo');
    // The second account is used because the test needs one whose notices are switched off, as the
    // tap on "Отключены" shows.
    await cabinet.enter('demo', `/cabinet/main/account/${accounts[1].number}`);
    const fee = new Subject<{ FEE?: number }>();
    vi.spyOn(TestBed.inject(ProductNotificationService), 'getSmsPacketFee').mockReturnValue(fee);
    await cabinet.until(() =>
      expect(cabinet.has('account-notifications switch-toggle-control')).toBe(true),
    );
    await cabinet.tap('Отключены');
    // The fee is being awaited at this point, so leaving does interrupt something.
    await cabinet.until(() => expect(fee.observed).toBe(true));

    await cabinet.setOff();
    // Once unsubscribed, a late fee can no longer bring up a question over another page.
    await cabinet.until(() => expect(fee.observed).toBe(false));
  });

  it('open no list of reserved sums once the client is on the way to another page', async () => {
    await cabinet.enter('demo', CATALOGUE);
    // The full and the short number differ on purpose, to show which of them is used where.
    const record = { ACCOUNTFULL: 'full', ACCOUNTNO: 'short', CONTRACTID: '1' };
    vi.spyOn(TestBed.inject(DepositService), 'getDeposits').mockReturnValue(
      of([new DepositModel({ ...record, TRANSACTONTYPE: { OUTGOING: 1 } })]),
    );
    // Typed `never` because it is not meant to answer: the test looks only at whether somebody is
    // subscribed.
    const [cache, sums] = [TestBed.inject(ProductCache), new Subject<never>()];
    vi.spyOn(cache, 'getBalanceInfo').mockReturnValue(of({ AvailableBalance: 1 }));
    vi.spyOn(cache, 'getRestrictions').mockReturnValue(sums);
    // The address has the number in capitals while the model has `full`; the page finds the
    // deposit all the same.
    await cabinet.open('/cabinet/main/deposit/FULL');
    await cabinet.tap('Доступная сумма');
    await cabinet.until(() => expect(sums.observed).toBe(true));

    await cabinet.setOff();
    // Unsubscribing is what keeps the list from opening on the next page.
    await cabinet.until(() => expect(sums.observed).toBe(false));
  });

  // The two requests take different numbers of the same deposit, and mixing them up would go
  // unnoticed if the record held equal ones.
  it("ask about a closing by the deposit's full number, order it by the short one, and need an account", async () => {
    await cabinet.enter('demo', CATALOGUE);
    const [accounts, deposits] = [TestBed.inject(AccountService), TestBed.inject(DepositService)];
    vi.spyOn(deposits, 'getDeposits').mockReturnValue(
      of([new DepositModel({ ACCOUNTFULL: 'full', ACCOUNTNO: 'short', CONTRACTID: '1' })]),
    );
    // Spied on without a replacement, so the order does reach the test bank.
    const close = vi.spyOn(deposits, 'closeDeposit');
    const ask = vi.spyOn(accounts, 'getAccListForDeposit').mockReturnValue(
      of({
        DepositSum: { Value: 100_000.1, Currency: 810 },
        PrcSum: { Value: 1234.56, Currency: 810 },
        Accounts: [new DepositPayoutAccountModel({ ACCNO: '7', DESCR: 'Запасной', STAT: 'open' })],
      }),
    );
    await cabinet.open('/cabinet/main/deposit/FULL/close');
    // The only account offered is not marked `primary`, so none is chosen beforehand and the
    // closing waits for the client's choice.
    await cabinet.until(() => expect(cabinet.button('Закрыть вклад')?.disabled).toBe(true));
    expect(ask).toHaveBeenCalledExactlyOnceWith('full');

    cabinet.all('[role="combobox"]')[0].click();
    // The click throws while the list has no options, and `until` repeats it until the first one
    // is there.
    await cabinet.until(() => cabinet.all('[role="option"]')[0].click());
    await cabinet.tap('Закрыть вклад');
    // The deposit and its interest together: 100 000,10 + 1 234,56 = 101 234,66.
    await cabinet.sees('101 234,66');
    await cabinet.tap('Подтвердить');
    // The bank has no deposit numbered `short`, so the order is refused; the call itself is
    // checked on the next line.
    await cabinet.sees('Вклад не найден');
    expect(close).toHaveBeenCalledExactlyOnceWith('7', 'short');
    await cabinet.until(() => expect(cabinet.button('Закрыть вклад')?.disabled).toBe(true));
  });

  // The whole text has to appear, including its second sentence, which tells the client what to
  // do.
  it("give the bank's reason why a deposit can't be closed", async () => {
    await cabinet.enter('demo', CATALOGUE);
    const { deposit } = await addresses();
    const errorText = 'Вклад под арестом. Обратитесь в отделение';
    await cabinet.bank.next({
      match: 'CB_ACCFORCLOSEDEPOSIT',
      answer: 'fail',
      errorCode: -20708,
      errorText,
    });
    await cabinet.open(`${deposit}/close`);
    await cabinet.sees(errorText);
  });

  it('close a deposit into the account chosen before, also after the page could not be loaded', async () => {
    await cabinet.enter('demo', CATALOGUE);
    const deposits = TestBed.inject(DepositService);
    vi.spyOn(deposits, 'getDeposits').mockReturnValue(
      of([new DepositModel({ ACCOUNTFULL: 'full', ACCOUNTNO: 'short', CONTRACTID: '1' })]),
    );
    // `EMPTY` completes without a value, so the order can be counted without a result coming up.
    const close = vi.spyOn(deposits, 'closeDeposit').mockReturnValue(EMPTY);
    const ask = vi.spyOn(TestBed.inject(AccountService), 'getAccListForDeposit').mockReturnValue(
      of({
        DepositSum: { Value: 100, Currency: 810 },
        PrcSum: { Value: 1, Currency: 810 },
        Accounts: [
          new DepositPayoutAccountModel({ ACCNO: '6', DESCR: 'Основной', STAT: 'open:primary' }),
          new DepositPayoutAccountModel({ ACCNO: '7', DESCR: 'Запасной', STAT: 'open' }),
        ],
      }),
    );
    let page: unknown;
    // Keeps the page component last announced, so that the test can call its lifecycle hook. The
    // subscription must precede the opening.
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    await cabinet.open('/cabinet/main/deposit/FULL/close');
    await cabinet.until(() => cabinet.all('[role="combobox"]')[0].click());
    // Takes the second account, `7`, although `6` is the primary one; a choice reset to the
    // default would therefore show up in the order.
    await cabinet.until(() => cabinet.all('[role="option"]')[1].click());
    await cabinet.until(() => expect(cabinet.has('[role="option"]')).toBe(false));

    // Fails one call only; the retry gets the accounts from the lasting answer set above.
    ask.mockReturnValueOnce(throwError(() => HttpError.create('')));
    // Called directly to imitate a return to the page, which loads the accounts anew on the same
    // component.
    (page as DepositCloseComponent).ionViewWillEnter();
    await cabinet.tap('Повторить');
    await cabinet.tap('Закрыть вклад');
    await cabinet.tap('Подтвердить');
    // Account `7` has outlived both the failed load and the repeated one.
    await cabinet.until(() => expect(close).toHaveBeenCalledExactlyOnceWith('7', 'short'));
  });

  it('fetch nobody back who has gone elsewhere by the time a deposit is opened', async () => {
    await cabinet.enter('demo', `${CATALOGUE}/NAKOPI/deposit-open`);
    // Holds back the bank's answer until the client has left the page.
    const [deposits, opened] = [TestBed.inject(DepositService), new Subject<DepositCreated>()];
    const open = vi.spyOn(deposits, 'createDeposit').mockReturnValue(opened);
    await cabinet.fill('Сумма вклада', '15000');
    cabinet.all('[role="combobox"]')[0].click();
    await cabinet.until(() => cabinet.all('[role="option"]')[0].click());
    await cabinet.tap('Продолжить');
    // The second step requires the agreement to be ticked before "Продолжить" sends the order.
    await cabinet.until(() => cabinet.all('input[type=checkbox]')[0].click());
    await cabinet.tap('Продолжить');
    await cabinet.until(() => expect(open).toHaveBeenCalledOnce());

    await cabinet.open('/cabinet/other');
    // Set only after the client has moved on, so that the navigation of the test itself is not
    // counted.
    const led = vi.spyOn(TestBed.inject(NavController), 'navigateBack');
    opened.next({ Result: 'Approved' });
    // The result is still shown wherever the client is. Waiting for it first also gives an
    // unwanted navigation the time to happen.
    await cabinet.sees('Вклад успешно открыт');
    expect(led).not.toHaveBeenCalled();
  });

  // The counterpart for closing. No account is picked here, since `demo` gets one chosen
  // beforehand.
  it('fetch nobody back who has gone elsewhere by the time a deposit is closed', async () => {
    await cabinet.enter('demo', `${(await addresses()).deposit}/close`);
    const [deposits, closed] = [TestBed.inject(DepositService), new Subject<string>()];
    const close = vi.spyOn(deposits, 'closeDeposit').mockReturnValue(closed);
    await cabinet.tap('Закрыть вклад');
    await cabinet.tap('Подтвердить');
    await cabinet.until(() => expect(close).toHaveBeenCalledOnce());

    await cabinet.open('/cabinet/other');
    const led = vi.spyOn(TestBed.inject(NavController), 'navigateBack');
    closed.next('Вклад закрыт');
    await cabinet.sees('Вклад успешно закрыт');
    expect(led).not.toHaveBeenCalled();
  });

  it('point at the deposits when a closing has an unknown outcome', async () => {
    await cabinet.enter('demo', `${(await addresses()).deposit}/close`);
    // The reply is lost, so the page can claim neither success nor failure and has to send the
    // client to look at the deposits.
    await cabinet.bank.next({ match: 'CB_CLOSEDEPOSIT', answer: 'lose-reply' });
    await cabinet.tap('Закрыть вклад');
    await cabinet.tap('Подтвердить');
    await cabinet.sees('результат операции неизвестен. Проверьте, есть ли вклад');
  });

  it('open a deposit with the amount chosen last, also where a former one was left', async () => {
    await cabinet.enter('demo', CATALOGUE);
    vi.spyOn(TestBed.inject(PlatformMobileService), 'isMobile').mockReturnValue(true);
    // Drops everything but digits, so that a formatted "20 000" compares as `20000`.
    const amounts = () =>
      cabinet.all<HTMLInputElement>('input').map(({ value }) => value.replace(/\D/g, ''));
    await cabinet.open(`${CATALOGUE}/NAKOPI/deposit-open?amount=20000`);
    await cabinet.until(() => expect(amounts()).toContain('20000'));
    // Moves on to the agreement, so that the second address meets an opening left halfway.
    await cabinet.tap('Продолжить');
    await cabinet.sees('Я ознакомился');
    // Only the query differs from the former address, and the new amount must still replace the
    // old one.
    await cabinet.open(`${CATALOGUE}/NAKOPI/deposit-open?amount=50000`);
    await cabinet.until(() => expect(amounts()).toContain('50000'));
  });

  it('open a deposit also from the account that a client has opened for it meanwhile', async () => {
    // `novice` has no account to open a deposit from, which the message below confirms.
    await cabinet.enter('novice', CATALOGUE);
    let page: unknown;
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    await cabinet.open(`${CATALOGUE}/NAKOPI/deposit-open`);
    await cabinet.sees('Нет счета, с которого можно открыть вклад');

    // The account is created through the service, past the page, which can learn of it only when
    // it is entered again.
    await firstValueFrom(TestBed.inject(AccountService).createAccount());
    (page as DepositCreateOpenComponent).ionViewWillEnter();
    await cabinet.sees('Источник списания');
  });

  it('open a deposit with money that has come while the application was put aside', async () => {
    const resume$ = new Subject<void>();
    // Replaces the signals of the device, so that the test can resume the application itself; the
    // other two streams stay silent.
    const life = { provide: AppLife, useValue: { resume$, pause$: NEVER, backButton$: NEVER } };
    // The replacement is passed to `enter` because providers can no longer be changed once
    // `TestBed` has created its injector.
    await cabinet.enter('demo', `${CATALOGUE}/NADEZHNY/deposit-open`, [life]);
    await cabinet.fill('Сумма вклада', '9000000');
    cabinet.all('[role="combobox"]')[0].click();
    await cabinet.until(() => cabinet.all('[role="option"]')[0].click());
    // The amount is above what the chosen account holds, so the form names the limit.
    await cabinet.sees('не более');

    await cabinet.bank.tell('windfall', { client: 'demo', amount: 900_000_000 });
    // Must follow the windfall: resuming is what makes the page read the balance again. The amount
    // is not typed anew.
    resume$.next();
    await cabinet.until(() => expect(cabinet.button('Продолжить')?.disabled).toBe(false));
  });

  it('name the rate of new money once it has come while the client was elsewhere', async () => {
    await cabinet.enter('demo', CATALOGUE);
    let page: unknown;
    TestBed.inject(GoBackEventService).onActivPage.subscribe((shown) => (page = shown));
    const money = vi.spyOn(TestBed.inject(DepositService), 'getDepositAllMoney');
    // All the money equals the old money, so nothing counts as new and the lower rate of 13.2 %
    // applies.
    money.mockReturnValue(of({ ALLMONEY: 100_000, OLDMONEY: 100_000 }));
    await cabinet.open(`${CATALOGUE}/NADEZHNY/deposit-open`);
    await cabinet.fill('Сумма вклада', '60000');
    cabinet.all('[role="combobox"]')[0].click();
    await cabinet.until(() => cabinet.all('[role="option"]')[0].click());
    await cabinet.tap('Продолжить');
    await cabinet.sees('13.2 % на сумму');

    // Now 160 000 − 100 000 = 60 000 is new, just the amount typed, so the whole of it earns 15 %
    // and the lower rate must disappear.
    money.mockReturnValue(of({ ALLMONEY: 160_000, OLDMONEY: 100_000 }));
    (page as DepositCreateOpenComponent).ionViewWillEnter();
    await cabinet.sees('15 % на сумму');
    expect(cabinet.text).not.toContain('13.2 % на сумму');
  });

  it('show no income of a former amount, ask for none of an invalid one, and write dollars as dollars', async () => {
    await cabinet.enter('demo', `${CATALOGUE}/valutny/deposit-open?next=agreement`);
    await cabinet.fill('Сумма вклада', '1000');
    await cabinet.sees('+ 25,00$');
    expect(cabinet.text).toContain('Доход ($)');

    await cabinet.fill('Сумма вклада', '10');
    // Ten dollars is no valid amount here: the income of the former 1000 has to go, and no request
    // may be sent.
    await cabinet.until(() => expect(cabinet.text).not.toContain('25,00'));
    // Queued after the invalid amount, to meet the request for 2000.
    await cabinet.bank.next({ match: 'CB_GETDEPOSITPROBABLEPERCENT', answer: 'fail' });
    await cabinet.fill('Сумма вклада', '2000');
    await cabinet.sees('Не удалось рассчитать доход');
    expect(cabinet.text).not.toContain('25,00');
    await cabinet.tap('Повторить');
    await cabinet.sees('+ 50,00$');
    // One request for 1000, a failed one for 2000 and its retry; the amount of 10 has added none.
    expect(await cabinet.bank.received('CB_GETDEPOSITPROBABLEPERCENT')).toBe(3);
  });
});
