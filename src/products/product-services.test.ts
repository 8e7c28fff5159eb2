import { HttpErrorResponse } from '@angular/common/http';
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom as first, NEVER, Observable, Subject, throwError } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { DepositOffersService } from '@bank/accounts-deposits/deposit-offers.service';
import { DepositProductModel } from '@bank/accounts-deposits/model/deposit-product-model';
import { actionReply, providePhone, refusal, ScriptedBank } from '@bank/auth/testing/scripted-bank';
import { CardService } from '@bank/cards/card.service';
import { DateRange } from '@bank/core/dates/date-range';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { PushMessage, PushMessages } from '@bank/device/push-messages';
import { FormModel } from '@bank/forms/model/form-model';
import { CreditService } from '@bank/loans/credit.service';
import { OtpCodeService } from '@bank/operations/confirmation/otp-code.service';
import { orderGuard } from '@bank/operations/order-guard';
import { BalanceUnavailable } from './model/balance-info';
import { ProductService } from './product.service';
import { ProductCache } from './product-cache';
import { NoClientText } from './product-request-base';
import { StoredReplies } from './stored-replies';

const value = (fields: object = {}) =>
  actionReply({ Result: 'Approved', Value: { ERRORCODE: 0, ...fields } });
const balance = (amount: number) =>
  actionReply({ AccountBalanceInfo: { AvailableBalance: amount, LedgerBalance: amount } });
const card = (HASH_PAN: string, more: object = {}) => ({
  HASH_PAN,
  ACCOUNT: [{ ACCOUNTNO: '1' }],
  ...more,
});
const deposit = (id: string) => ({
  ACCOUNTFULL: id,
  ACCOUNTNO: id,
  CONTRACTID: id,
  DEPOSITCURRENCY: 810,
});

/** Notes what a stream does, in order. */
function record<T>(stream: Observable<T>): (T | 'error' | 'end')[] {
  const seen: (T | 'error' | 'end')[] = [];
  stream.subscribe({
    next: (one) => seen.push(one),
    error: () => seen.push('error'),
    complete: () => seen.push('end'),
  });
  return seen;
}

let bank: ScriptedBank;
let unhandled: unknown[];
const message$ = new Subject<Pick<PushMessage, 'message' | 'additionalData'>>();
const cache = () => TestBed.inject(ProductCache);
const accounts = () => TestBed.inject(AccountService);
const cards = () => TestBed.inject(CardService);
const deposits = () => TestBed.inject(DepositService);
const credits = () => TestBed.inject(CreditService);
const products = () => TestBed.inject(ProductService);
const endSession = () => TestBed.inject(SessionEnds).end('session');
const storedKeys = () => Object.keys(sessionStorage).filter((key) => !key.includes('ID_STORAGE'));

/** Holds the bank's answer to a service back until the returned function gives it. */
function holdBack(name: string): (reply: object) => void {
  const answer = (bank.replies[name] = new Subject<object>());
  return (reply) => {
    answer.next(reply);
    answer.complete();
  };
}

async function startApplication(): Promise<void> {
  TestBed.resetTestingModule();
  const errors = { handleError: (error: unknown) => unhandled.push(error) };
  TestBed.configureTestingModule({
    providers: [
      bank.providers,
      { provide: ErrorHandler, useValue: errors },
      { provide: ModalService, useValue: {} },
      { provide: PushMessages, useValue: { message$ } },
    ],
  });
  const session = TestBed.inject(SessionIdStoreService);
  session.setSessionId('session');
  await first(session.setCustomerId('7'));
}

beforeEach(() => {
  sessionStorage.clear();
  bank = new ScriptedBank();
  unhandled = [];
  return startApplication();
});

describe.each<
  [string, string, object, (force?: boolean) => Observable<ProductModel[]>, () => void]
>([
  [
    'CB_GETCHECKINGACCOUNT',
    'ACCOUNTLIST',
    { ACCOUNTNO: 'a' },
    (force) => accounts().getAccounts(force),
    () => cache().clearAccounts(),
  ],
  [
    'CB_GETCLIENTCARDLIST_V2',
    'CARDS',
    card('a'),
    (force) => cards().getCards(force),
    () => cache().clearCards(),
  ],
  [
    'CB_GETDEPOSIT_BASE',
    'DEPOSITS',
    deposit('a'),
    (force) => deposits().getDeposits(force),
    () => cache().clearDeposits(),
  ],
  [
    'CB_GETCREDITINFO_BASE',
    'CONTRACTS',
    { ID: 'A' },
    (force) => credits().getCredits(force),
    () => cache().clearCreditsResponse(),
  ],
])('the list of %s', (service, name, row, read, remove) => {
  const one = value({ [name]: row });
  const listOfOne = [[expect.objectContaining({ Id: 'a' })], 'end'];

  it('is asked for once, also when its first reader leaves; a lone row is a list of one', async () => {
    const answer = holdBack(service);
    read().subscribe().unsubscribe();
    const second = record(read());
    answer(one);
    expect(second).toEqual(listOfOne);

    const [forced] = await first(read(true));
    expect(forced.Id).toBe('a');
    expect(second[0][0]).not.toBe(forced);
    expect(bank.sent(service)).toHaveLength(1);
  });

  it('fails everybody who waits, and is asked for again afterwards', () => {
    const answer = holdBack(service);
    const readers = [record(read()), record(read())];
    answer(value({ ERRORCODE: -1 }));
    expect(readers).toEqual([['error'], ['error']]);
    bank.replies[service] = one;
    expect(record(read())).toEqual(listOfOne);
  });

  it('is a failure, and not "none", when the reply has no value', () => {
    for (const reply of [{}, actionReply({ Result: 'Approved', Value: '' })]) {
      bank.replies[service] = reply;
      expect(record(read())).toEqual(['error']);
    }
    bank.replies[service] = one;
    expect(record(read())).toEqual(listOfOne);
  });

  it('is asked for anew once it is removed, even behind a request that never ends', () => {
    bank.replies[service] = NEVER;
    const waiting = record(read());
    bank.replies[service] = one;
    remove();
    expect(waiting).toEqual(listOfOne);

    bank.replies[service] = value();
    remove();
    expect(record(read())).toEqual([[], 'end']);
  });

  it('keeps no answer that comes after the end of its session', () => {
    const answer = holdBack(service);
    const waiting = record(read());
    endSession();
    answer(one);
    expect(waiting).toEqual(['end']);
    expect(storedKeys()).toEqual([]);
    bank.replies[service] = value();
    expect(record(read())).toEqual([[], 'end']);
  });

  it('is not asked for without a client', async () => {
    TestBed.inject(SessionIdStoreService).clear();
    const error = await first(read()).catch((reason: unknown) => reason);
    expect(HttpError.safeCast(error).ErrorText).toBe(NoClientText);
    expect(bank.received).toEqual([]);
  });
});

describe('stored replies', () => {
  beforeEach(() => {
    bank.replies['CB_GETCLIENTCARDLIST_V2'] = value({ CARDS: [card('a')] });
    bank.replies['getBalanceInfo'] = balance(10);
    record(cards().getCards());
    record(cache().getBalanceInfo('1', '810'));
  });

  it('are asked for anew after a reload: money may have moved on another device', async () => {
    sessionStorage.setItem('RATE_CURRENCY_LIST_9', '[]');
    await startApplication();
    expect(await first(cards().getCards())).toHaveLength(1);
    bank.replies['getBalanceInfo'] = balance(7);
    expect(await first(cache().getBalanceInfo('1', '810'))).toMatchObject({ AvailableBalance: 7 });
    expect(storedKeys()).toContain('RATE_CURRENCY_LIST_9');
  });

  it('are gone with the rates after a restart on a phone', () => {
    sessionStorage.setItem('RATE_CURRENCY_LIST_9', '[]');
    TestBed.resetTestingModule().configureTestingModule({ providers: [providePhone()] });
    TestBed.inject(StoredReplies);
    expect(storedKeys()).toEqual([]);
  });

  it('go with a session that ends before any product is shown; other keys stay', async () => {
    sessionStorage.setItem('onBoardingWasShown', 'true');
    await startApplication();
    TestBed.inject(StoredReplies).set('b_1', balance(10));
    endSession();
    expect(storedKeys()).toEqual(['onBoardingWasShown']);
  });

  it('are replaced by a write, which is announced unless it is silent', async () => {
    const heard = vi.fn();
    document.addEventListener(ProductCache.CARDS_RESPONSE_EVENT, heard);
    cache().setItem(ProductCache.CARDS_RESPONSE_KEY, { CARDS: [card('b')] }, true);
    expect(await first(cards().getCards())).toMatchObject([{ Id: 'b' }]);
    cache().setItem(ProductCache.CARDS_RESPONSE_KEY, null);
    document.removeEventListener(ProductCache.CARDS_RESPONSE_EVENT, heard);
    expect(heard).toHaveBeenCalledOnce();
    expect(cache().hasCards()).toBe(false);
  });
});

describe('a balance', () => {
  const read = () => record(cache().getBalanceInfo('1', '810'));

  it('is asked for once until it is removed, also by a reader that has just got it', () => {
    const answer = holdBack('getBalanceInfo');
    cache()
      .getBalanceInfo('1', '810')
      .subscribe(() => {
        bank.replies['getBalanceInfo'] = balance(7);
        cache().clearBalances();
      });
    const second = read();
    answer(balance(10));
    expect(second).toMatchObject([{ AvailableBalance: 10 }, 'end']);
    expect(read()).toMatchObject([{ AvailableBalance: 7 }, 'end']);
    expect(bank.sent('getBalanceInfo')).toHaveLength(2);
  });

  it('is not kept when the reply names no amount', () => {
    bank.replies['getBalanceInfo'] = balance(undefined as never);
    expect(read()).toEqual(['Error', 'end']);
    bank.replies['getBalanceInfo'] = balance(7);
    expect(read()).toMatchObject([{ AvailableBalance: 7 }, 'end']);
  });

  it.each([
    [BalanceUnavailable, BalanceUnavailable, 1, 0],
    ['Other', 'Error', 2, 1],
  ])('that fails with %s reads as %s', (code, text, requests, rowsLeft) => {
    bank.replies['getBalanceInfo'] = refusal(code);
    expect([read(), read()]).toEqual([
      [text, 'end'],
      [text, 'end'],
    ]);
    expect(bank.sent('getBalanceInfo')).toHaveLength(requests);
    expect(cache().getFilteredProducts([card('a')], ProductType.card)).toHaveLength(rowsLeft);
    expect(cache().getFilteredProducts([{ ACCOUNTNO: '1' }], ProductType.account)).toHaveLength(
      rowsLeft,
    );
  });
});

describe('a return to the application', () => {
  const comeBack = () => document.dispatchEvent(new Event('visibilitychange'));
  const offline = throwError(() => new HttpErrorResponse({ status: 0 }));
  let told: number;

  beforeEach(() => {
    vi.useFakeTimers();
    bank.replies['getBalanceInfo'] = balance(10);
    record(cache().getBalanceInfo('1', '810'));
    told = 0;
    cache().OnReloadStorage$.subscribe(() => told++);
  });
  afterEach(() => void vi.useRealTimers());

  it('brings the balance anew, however late the connection comes', () => {
    bank.replies['getBalanceInfo'] = offline;
    comeBack();
    vi.advanceTimersByTime(100_000);
    expect([cache().getBalance('1'), told]).toEqual([
      { AvailableBalance: 10, LedgerBalance: 10 },
      0,
    ]);

    bank.replies['getBalanceInfo'] = balance(7);
    vi.advanceTimersByTime(30_000);
    expect([cache().getBalance('1'), told]).toMatchObject([{ AvailableBalance: 7 }, 1]);
    const { length } = bank.received;
    vi.advanceTimersByTime(100_000);
    expect(bank.received).toHaveLength(length);
  });

  it('brings what is owed on a credit card together with what is left of it', () => {
    const owed = (sum: number) => value({ SUMMARY: { VALUE: sum } });
    const summary = () => record(credits().getKeptCreditInfo('1'))[0];
    bank.replies['CB_GETDETAILEDCREDITINFO'] = owed(500);
    expect(summary()).toMatchObject({ Summary: { VALUE: 500 } });
    bank.replies['CB_GETDETAILEDCREDITINFO'] = owed(3000);
    comeBack();
    vi.advanceTimersByTime(1000);
    expect([summary(), told]).toMatchObject([{ Summary: { VALUE: 3000 } }, 1]);

    bank.replies['CB_GETDETAILEDCREDITINFO'] = refusal('Down');
    comeBack();
    vi.advanceTimersByTime(1000);
    expect(summary(), 'after a refusal').toMatchObject({ Summary: { VALUE: 3000 } });
  });

  it('leaves no former balance where the bank gives none any more', () => {
    bank.replies['getBalanceInfo'] = refusal('Down');
    comeBack();
    expect([cache().getBalance('1'), told]).toEqual(['Error', 1]);
  });

  it('has the screens read again once, however many balances the bank refuses', () => {
    record(cache().getBalanceInfo('2', '810'));
    const before = cache().revision();
    bank.replies['getBalanceInfo'] = refusal('Down');
    comeBack();
    vi.advanceTimersByTime(1000);
    expect(cache().revision() - before).toBe(1);
  });

  it('has the screens ask again where not even the products had come, unlike a message, but none after the session', () => {
    endSession();
    comeBack();
    expect(told).toBe(0);
    record(cache().read(ProductCache.ACCOUNTS_RESPONSE_KEY, () => offline));
    comeBack();
    expect(told).toBe(1);
    message$.next({ message: 'Новые тарифы', additionalData: {} });
    vi.advanceTimersByTime(2000);
    expect(told).toBe(1);
  });

  it.each<[string, (answer: Subject<string>) => void, number]>([
    ['paid', (answer) => answer.next('yes'), 0],
    ['refused', (answer) => answer.error(HttpError.create('No')), 1],
  ])(
    "tells an order's form of it only once the order is refused, and one opened meanwhile at once: %s",
    (_, end, times) => {
      const answer = new Subject<string>();
      const own = record(cache().balancesRenewed$);
      record(TestBed.runInInjectionContext(orderGuard).send(() => answer));
      const others = record(cache().balancesRenewed$);
      comeBack();
      vi.advanceTimersByTime(1000);
      expect([told, own.length, others.length]).toEqual([1, 0, 1]);
      end(answer);
      expect([own.length, others.length]).toEqual([times, 1]);
    },
  );

  it('is not needed for what a message tells of: several ask once, and none behind her back', () => {
    const asked = () => bank.sent('getBalanceInfo').length;
    const arrive = (message: string, tap?: boolean) => {
      message$.next({ message, additionalData: { tap } });
      vi.advanceTimersByTime(500);
    };
    const turn = (state: DocumentVisibilityState) => {
      vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
      comeBack();
      vi.advanceTimersByTime(2000);
    };
    bank.replies['getBalanceInfo'] = balance(7);
    arrive('Зачислено 7 ₽');
    arrive('Зачислено 8 ₽');
    vi.advanceTimersByTime(2000);
    expect([cache().getBalance('1'), told, asked()]).toMatchObject([{ AvailableBalance: 7 }, 1, 2]);

    const dialog = TestBed.inject(OtpCodeService).getCode().subscribe();
    arrive('Код 1234');
    arrive('Зачислено 7 ₽', true);
    vi.advanceTimersByTime(2000);
    dialog.unsubscribe();
    arrive('Зачислено 7 ₽');
    turn('hidden');
    arrive('Зачислено 7 ₽');
    vi.advanceTimersByTime(2000);
    expect(asked()).toBe(2);

    turn('visible');
    expect(asked()).toBe(3);
    endSession();
    arrive('Зачислено 7 ₽');
    vi.advanceTimersByTime(2000);
    expect(asked()).toBe(3);
  });

  it.each<[string, () => void]>([
    ['an order has moved money', () => cache().clearBalances()],
    ['the session has ended', endSession],
  ])('keeps no answer from before %s, and asks no more', (_, happen) => {
    const answer = holdBack('getBalanceInfo');
    comeBack();
    happen();
    answer(balance(10));
    expect([cache().getBalance('1'), told]).toEqual(['Error', 0]);

    bank.replies['getBalanceInfo'] = offline;
    comeBack();
    happen();
    const { length } = bank.received;
    vi.advanceTimersByTime(100_000);
    expect(bank.received).toHaveLength(length);
  });
});

describe('cards', () => {
  beforeEach(() => {
    bank.replies['CB_GETCLIENTCARDLIST_V2'] = value({
      CARDS: [
        card('DEBIT', { TYPE: 'DEBIT', NAMEONCARD: 'PETR ILIN' }),
        card('SCHOOL', { TYPE: 'school' }),
        card('ORDERED', { PCSTATE: { STATUS: 'C' } }),
        card('LOOSE', { ACCOUNT: [] }),
      ],
    });
  });

  it('belong to their account, which knows that one is not shown', async () => {
    const CARD = [{ HASH_PAN: 'SCHOOL' }, {}, { HASH_PAN: 'LOOSE' }, { HASH_PAN: 'DEBIT' }];
    bank.replies['CB_GETCHECKINGACCOUNT'] = value({
      ACCOUNTLIST: [{ ACCOUNTNO: '1', CARD }, { ACCOUNTNO: '2' }],
    });
    expect(await first(accounts().getAccounts())).toMatchObject([
      { LinkedCards: [{ Id: 'SCHOOL' }, { Id: 'DEBIT' }], HasBlockCard: true },
      { LinkedCards: undefined, HasBlockCard: undefined },
    ]);
    cards().CardStorage.updateStatusCard('DEBIT', 'lost');
    expect(cards().CardStorage.find('DEBIT')).toMatchObject({ Blocked: true, Cause: 'Потеряна' });
    expect((await first(accounts().getAccounts()))[0].LinkedCards).toMatchObject([
      { Id: 'SCHOOL' },
    ]);
  });

  it("leave no child's documents to the next session", () => {
    cards().schoolCardModel = new FormModel(() => ({}));
    endSession();
    expect(cards().schoolCardModel).toBeUndefined();
  });

  it('pay only while they are open', async () => {
    const { Cards } = await first(products().getListForOperation());
    expect(Cards.map(({ Id }) => Id)).toEqual(['DEBIT', 'SCHOOL']);
    expect((await first(products().getProductById('debit')))?.Id).toBe('DEBIT');
    expect(await first(products().getProductById('ordered'))).toBeUndefined();
  });

  it.each([
    ['DEBIT', 'DEBIT', 1, 1],
    ['SCHOOL', 'SCHOOL', 1, 0],
    ['ORDERED', 'ORDERED', 0, 0],
    ['debit', 'DEBIT', 0, 0],
    ['UNKNOWN', undefined, 0, 0],
  ])(
    'get their details whatever the platform says: %s',
    async (id, found, requests, shownErrors) => {
      bank.replies['getInfo'] = refusal('Down');
      expect((await first(cards().getCardWithInfo(id)))?.CardInfo?.PAN).toBe(found);
      expect([bank.sent('getInfo').length, unhandled.length]).toEqual([requests, shownErrors]);
    },
  );

  it('are listed anew on the platform without a word when that fails', () => {
    bank.replies['getList'] = refusal('Down');
    cards().updateCards();
    expect([bank.sent('getList').length, unhandled]).toEqual([1, []]);
  });
});

describe('an account', () => {
  it.each([{}, actionReply({ Result: 'Declined' })])('keeps its name after %j', async (reply) => {
    bank.replies['CB_GETCHECKINGACCOUNT'] = value({ ACCOUNTLIST: { ACCOUNTNO: '1', TITLE: 'А' } });
    const [account] = await first(accounts().getAccounts());
    bank.replies['CB_SETTITLE'] = reply;
    expect([record(accounts().setProductTitle('1', 'Б')), account.Title]).toEqual([['error'], 'А']);
  });

  it('counts as opened with the code 1 too', () => {
    bank.replies['CB_GETCHECKINACCOUNTS'] = value({ ERRORCODE: 1 });
    expect(record(accounts().createAccount())).toEqual([{ ERRORCODE: 1 }, 'end']);
  });
});

describe('deposits', () => {
  beforeEach(() => {
    const PERCENTSUM = { VALUE: 5, CURRENCY: 810 };
    bank.replies['CB_GETDEPOSIT_BASE'] = value({
      DEPOSITS: [{ ...deposit('1'), PERCENT: 9, PERCENTSUM }],
    });
    bank.replies['getBalanceInfo'] = balance(100.1);
  });

  it.each([
    ['fail', refusal('Down')],
    ['are empty', actionReply()],
    ['end without an answer', EMPTY],
    ['are not heard of for long', NEVER],
  ])('are listed with their sums when their details %s', async (_, reply) => {
    vi.useFakeTimers();
    bank.replies['CB_GETDEPOSIT_DETAIL'] = reply;
    const listed = record(deposits().getDepositFullInfo());
    await vi.advanceTimersByTimeAsync(10_000);
    vi.useRealTimers();
    expect(listed).toMatchObject([[{ Id: '1', Percent: 9, LegerBalance: 100.1 }], 'end']);
  });

  it.each([
    ['long for one that can pay', 810, 10_000],
    ['at all for one in another currency', 840, 0],
  ])('can be paid from the accounts without waiting for a balance %s', async (_, CURRENCY, ms) => {
    vi.useFakeTimers();
    bank.replies['CB_GETCHECKINGACCOUNT'] = value({
      ACCOUNTLIST: [{ ACCOUNTNO: '1', CURRENCY, TRANSACTONTYPE: { OUTGOING: 1 } }],
    });
    bank.replies['getBalanceInfo'] = NEVER;
    const inRoubles = new DepositProductModel({ Currency: 810 });
    const sources = record(TestBed.inject(DepositOffersService).getSourceAccounts(inRoubles));
    await vi.advanceTimersByTimeAsync(ms);
    vi.useRealTimers();
    expect(sources).toMatchObject([[{ Id: '1' }], 'end']);
  });

  it('are waited for by whoever has no account to pay from', async () => {
    vi.useFakeTimers();
    const listed = bank.replies['CB_GETDEPOSIT_BASE'];
    const answer = holdBack('CB_GETDEPOSIT_BASE');
    bank.replies['CB_GETCHECKINGACCOUNT'] = value({ ACCOUNTLIST: [] });
    const list = record(products().getListForOperation());
    await vi.advanceTimersByTimeAsync(5_000);
    expect(list).toEqual([]);
    answer(listed);
    await vi.advanceTimersByTimeAsync(5_000);
    vi.useRealTimers();
    expect(list).toMatchObject([{ Deposits: [{ Id: '1' }] }, 'end']);
  });

  it('take their details over, in an older model and in the stored one', async () => {
    const [older] = await first(deposits().getDeposits());
    const [stored] = await first(deposits().getDeposits(true));
    bank.replies['CB_GETDEPOSIT_DETAIL'] = value({
      ...deposit('1'),
      PERCENT: 11,
      TRANSACTONTYPE: { INCOMING: 1 },
    });
    await first(deposits().getDepositCombinedInfo(older, { LedgerBalance: 3 }));
    const merged = {
      Percent: 11,
      LegerBalance: 3,
      ProfitAmount: null,
      PercentSum: { value: 5 },
      AvailableActions: ['refill'],
    };
    expect([older, stored]).toMatchObject([merged, merged]);

    await first(deposits().getDepositCombinedInfo(stored, 'Error'));
    expect(stored.LegerBalance).toBeUndefined();
    expect(bank.sent('CB_GETDEPOSIT_DETAIL')).toHaveLength(1);
    await first(deposits().getDepositVolatileInfo('1', true));
    expect(bank.sent('CB_GETDEPOSIT_DETAIL')).toHaveLength(2);
  });

  it('are read anew after a closing that nobody waits for, or that the bank leaves in doubt', async () => {
    record(deposits().getDeposits());
    const answer = holdBack('CB_CLOSEDEPOSIT');
    deposits().closeDeposit('2', '1').subscribe().unsubscribe();
    answer(value({ RESULT: 'OK' }));
    record(deposits().getDeposits());

    bank.replies['CB_CLOSEDEPOSIT'] = value({ ERRORCODE: 1, ERRORMESSAGE: 'Вклад под арестом' });
    await expect(first(deposits().closeDeposit('2', '1'))).rejects.toMatchObject({
      ErrorText: 'Вклад под арестом',
    });
    record(deposits().getDeposits());
    bank.replies['CB_CLOSEDEPOSIT'] = {};
    deposits().closeDeposit('2', '1');
    record(deposits().getDeposits());
    expect(bank.sent('CB_GETDEPOSIT_BASE')).toHaveLength(3);

    bank.replies['CB_CLOSEDEPOSIT'] = actionReply({ Result: 'Approved', Value: {} });
    const closed = first(deposits().closeDeposit('2', '1'));
    await expect(closed).rejects.toMatchObject({ OutcomeUnknown: true });
  });

  it('leave no word of an opening to the next session', () => {
    bank.replies['CB_CREATEDEPOSIT'] = value({ FIO: 'Ильин' });
    deposits().createDeposit('A', 1, '2', '1');
    expect(deposits().getDepositCreated()?.Value?.FIO).toBe('Ильин');
    const answer = holdBack('CB_CREATEDEPOSIT');
    deposits().createDeposit('A', 1, '2', '1');
    endSession();
    answer(value({ FIO: 'Ильин' }));
    expect(deposits().getDepositCreated()).toBeUndefined();
  });

  it("say in the bank's words why they can't be closed", async () => {
    const read = () => first(accounts().getAccListForDeposit('1'));
    bank.replies['CB_ACCFORCLOSEDEPOSIT'] = value({ ERRORCODE: -20707, ERRORMESSAGE: 'Нет счёта' });
    expect(await read()).toEqual({ ErrorText: 'Нет счёта' });
    bank.replies['CB_ACCFORCLOSEDEPOSIT'] = value({ ERRORCODE: -1 });
    await expect(read()).rejects.toMatchObject({ ErrorCode: '-1' });
  });
});

describe('loans', () => {
  it.each([
    [{ CONTRACTS: [{ NO: '1' }, { ID: 'A' }] }, 1],
    [{ CONTRACTS: [{ ID: 'A' }], ERRORCODE: 1 }, 0],
    [{ CONTRACTS: '' }, 0],
  ])('of the reply %j are %i, the same ones for every reader', async (reply, count) => {
    bank.replies['CB_GETCREDITINFO_BASE'] = value(reply);
    const list = await first(credits().getCredits());
    expect(list).toHaveLength(count);
    expect(await first(credits().getCredits())).toBe(list);
  });

  it('keep their details until fresh ones are wanted; a refusal and an empty answer are not kept', async () => {
    const debt = async (read: Observable<{ CurrentDebt?: number } | undefined>) =>
      (await first(read))?.CurrentDebt;
    const reply = (fields: object) => (bank.replies['CB_GETDETAILEDCREDITINFO'] = fields);
    reply(value({ ERRORCODE: 1, ERRORMESSAGE: 'Нет договора' }));
    await expect(debt(credits().getKeptCreditInfo('a'))).rejects.toMatchObject({
      ErrorCode: '1',
      ErrorText: 'Нет договора',
    });
    reply(actionReply());
    expect(await debt(credits().getKeptCreditInfo('a'))).toBeUndefined();
    reply(value({ CURDEBT: { VALUE: 5 } }));
    expect(await debt(credits().getKeptCreditInfo('a'))).toBe(5);
    reply(value({ CURDEBT: { VALUE: 4 } }));
    expect(await debt(credits().getKeptCreditInfo('a'))).toBe(5);
    expect(await debt(credits().getCreditInfo('a'))).toBe(4);
    expect(await first(cache().getItem('c_a'))).toMatchObject({ CURDEBT: { VALUE: 4 } });
  });
});

describe('products of several groups', () => {
  it('are one list for those who ask together, and a new one after a failure', async () => {
    const answer = holdBack('CB_GETDEPOSIT_BASE');
    const together = [record(products().getList()), record(products().getList())];
    answer(value());
    expect(together[0][0]).toBe(together[1][0]);

    bank.replies['CB_GETDEPOSIT_BASE'] = refusal('Down');
    cache().clearDeposits();
    expect(record(products().getList())).toEqual(['error']);
    bank.replies['CB_GETDEPOSIT_BASE'] = value({ DEPOSITS: deposit('1') });
    expect((await first(products().getList())).Deposits).toHaveLength(1);
  });

  it('follow the deposits as they change', () => {
    const lists = record(products().getProductsStorageSubscriber());
    bank.replies['CB_GETDEPOSIT_BASE'] = value({ DEPOSITS: deposit('1') });
    cache().clearDeposits();
    record(deposits().getDeposits());
    expect(lists).toMatchObject([{ Deposits: [] }, { Deposits: [{ Id: '1' }] }]);
  });
});

describe('the bank gets each request in the form that its service expects', () => {
  const march = new DateRange({ from: new Date(2024, 2, 1), to: new Date(2024, 2, 31, 23, 59) });
  const versioned = 'IDCLIENT=7 LANG=RU VERSION SERVICE';

  // The second column: which of the envelope's optional fields are there.
  it.each<[string, string, string, () => Observable<unknown>]>([
    [
      'CB_GETCHECKINGACCOUNT',
      'dataType token infoType',
      'SERVICE IDCLIENT=7 LANG=RU',
      () => accounts().doGetAccounts(),
    ],
    [
      'CB_GETCHECKINACCOUNTS',
      'infoType',
      'SERVICE IDCLIENT=7 LANG=RU',
      () => accounts().createAccount(),
    ],
    [
      'CB_ACCFORCLOSEDEPOSIT',
      'token infoType',
      'SERVICE IDCLIENT=7 LANG=RU DEPOSITACC=1',
      () => accounts().getAccListForDeposit('1'),
    ],
    [
      'CB_CREATEVIRTUALCARD',
      'token infoType',
      'SERVICE LANG=RU IDCLIENT=7 CARDDESC=a EXPDATE=2030-01-01 LIMITAMOUNT=5 ACCOUNT=1',
      () => accounts().createVirtualCard('a', new Date(2030, 0, 1), '5', '1'),
    ],
    [
      'CB_SETTITLE',
      'dataType token infoType',
      'IDCLIENT=7 LANG=RU SERVICE TOKENID=1 TOKENTYPE=acc TOKENTITLE=a',
      () => accounts().setProductTitle('1', 'a'),
    ],
    [
      'CB_ACCOUNTREQUIS',
      'dataType token',
      `${versioned} ACCOUNTNO=1`,
      () => accounts().getAccountRequisites('1'),
    ],
    [
      'CB_GETACCOUNTRESTRICT',
      'token infoType',
      'ACCOUNTNO=1 SERVICE IDCLIENT=7 LANG=RU',
      () => cache().getRestrictions(new ProductModel({ id: '1' })),
    ],
    [
      'CB_GETDEPOSIT_DETAIL',
      'dataType token infoType',
      'SERVICE IDCLIENT=7 CONTRACTID=1 LANG=RU',
      () => deposits().getDepositVolatileInfo('1'),
    ],
    [
      'CB_GETDEPOSITALLMONEY',
      'dataType token',
      'SERVICE IDCLIENT=7 DEPOSITTYPE=A LANG=RU',
      () => deposits().getDepositAllMoney('A'),
    ],
    [
      'CB_GETDEPOSITPROBABLEPERCENT',
      'dataType token',
      'SERVICE IDCLIENT=7 DEPOSITTYPE=A LANG=RU SUM=0.3',
      () => deposits().calculateIncome('A', 0.1 + 0.2),
    ],
    [
      'CB_GETDEPOSITFILE',
      'token infoType',
      'SERVICE IDCLIENT=7 LANG=RU TYPE=A REMAIN=5 DEBITACCOUNT=1',
      () => deposits().doGetDepositFile('A', 5, '1'),
    ],
    [
      'CB_CREATEDEPOSIT',
      'dataType token',
      `${versioned} TYPE=A REMAIN=5.5 DEBITACCOUNT=1 CONTRACT=1`,
      () => deposits().createDeposit('A', 5.5, '1', '1'),
    ],
    [
      'CB_CLOSEDEPOSIT',
      'token infoType',
      'SERVICE IDCLIENT=7 SELECTACCOUNT=1 DEPOSITACCOUNTNO=2 LANG=RU',
      () => deposits().closeDeposit('1', '2'),
    ],
    [
      'CB_GETCREDITINFO_BASE',
      'dataType token infoType JSON',
      'SERVICE IDCLIENT=7 LANG=RU',
      () => credits().doGetCreditsBase(),
    ],
    [
      'CB_GETDETAILEDCREDITINFO',
      'token infoType',
      'SERVICE IDCLIENT=7 LANG=RU CONTRACTID=a',
      () => credits().getCreditInfo('a'),
    ],
    [
      'CB_GETCREDITOPERATIONHIST',
      'dataType token',
      `${versioned} CONTRACTNO=1 BEGINDATE=2024-03-01 ENDDATE=2024-03-31`,
      () => credits().getCreditOperation('1', march),
    ],
  ])('%s', (service, optional, parameters, send) => {
    record(send());
    const [{ dataType, data = {} }] = bank.sent(service);
    const present = {
      dataType,
      token: data['token'],
      infoType: data['infoType'],
      JSON: data['dataType'] === 'JSON',
    };
    expect(
      Object.entries(present)
        .flatMap(([name, is]) => (is ? name : []))
        .join(' '),
    ).toBe(optional);
    const fields = Object.entries(
      JSON.parse(String(data['parameters'])) as Record<string, unknown>,
    );
    expect(
      fields
        .map(([name, text]) => (/SERVICE|VERSION/.test(name) ? name : `${name}=${text}`))
        .join(' '),
    ).toBe(parameters);
    expect(fields.filter(([, text]) => typeof text !== 'string')).toEqual([]);
  });
});
