/*
 * Pins down how calls to the bank are written, shared, judged and cut off, with Angular's testing
 * controller in the place of the network. A test makes calls, takes the open requests from the
 * controller, answers them and compares what `record` has noted. The first group goes through
 * `BankCalls` with a session set, and separates reads, which may share a request, from orders,
 * which may not and whose outcome can be unknown. The second works on the request services
 * beneath: locked reads, questions for a code, encoding of bodies and XML replies.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { SessionEnds } from '../reactive/session-end';
import { SessionIdStoreService } from '../storage/session-id-store.service';
import { AnonymousRequestService } from './anonymous-request.service';
import { ApiAction, ApiModule } from './api-names';
import { AuthorizedRequestService } from './authorized-request.service';
import { BankCalls, OrderOptions, PathOptions } from './bank-calls';
import { EndpointConfig } from './endpoint-config';
import { HttpError } from './http-error';
import { OrderTest } from './judge-order';
import { UnknownOutcomeText } from './lost-answer';
import { yesBy, yesByAnswer, yesByField, yesByStatus } from './order-tests';
import { RequestService } from './request.service';
import { ContentType } from './request-types';

const API = 'https://bank.test/api/';
const ORDER_KEY = 'Idempotency-Key';
/** The bank's words to an order that comes again. */
const HAD = 'Операция уже завершена или отменена';

/** What a stream did, in order. */
function record(stream: Observable<unknown>): unknown[] {
  const seen: unknown[] = [];
  stream.subscribe({
    next: (value) => seen.push(value),
    // Errors shrink to their code and text, so an expected failure is written as a pair like ['0',
    // 'Нет'] and can't be mistaken for a value followed by 'end'.
    error: (error: HttpError) => seen.push([error.ErrorCode, error.ErrorText]),
    complete: () => seen.push('end'),
  });
  return seen;
}

/**
 * Puts a result at the depth where the bank's replies carry it. What a caller gets on success is
 * the `Value` inside, without these layers.
 */
function resultReply(ActionResult: object): object {
  return { data: { response: { mcp: { Body: { ActionRs: { ActionResult } } } } } };
}

function valueReply(Value: unknown): object {
  return resultReply({ Result: 'Approved', Value });
}

describe('calls to the bank', () => {
  let bank: BankCalls;
  let network: HttpTestingController;

  beforeEach(() => {
    EndpointConfig.setOptions({ apiEndpoint: API });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
      ],
    });
    bank = TestBed.inject(BankCalls);
    network = TestBed.inject(HttpTestingController);
    const session = TestBed.inject(SessionIdStoreService);
    // These two identifiers turn up again in the expected envelopes, as `sessionId` and as `token`
    // and IDCLIENT.
    session.setSessionId('S-1');
    session.setCustomerId('7001').subscribe();
  });

  // Fails a test that leaves a request unclaimed. `match` and `expectOne` take requests off the
  // controller's list, so a request that was looked at counts as claimed even without an answer.
  afterEach(() => network.verify());

  // Claims all open requests and undoes the form encoding, so that the JSON text can be compared
  // as it was written.
  const sent = (): string[] =>
    network
      .match(() => true)
      .map(({ request }) => decodeURIComponent((request.body as string).replace('data=', '')));

  it('writes the envelope as the server reads it', () => {
    // Nobody subscribes to these three, and still three requests are found below: a call goes out
    // when it is made.
    bank.call('CB_GETCARDPRODUCTLIST');
    bank.call(
      'CB_ACCOUNTREQUIS',
      { IDCLIENT: bank.CustomerId, LANG: 'RU', VERSION: '1', SERVICE: 'CB_ACCOUNTREQUIS', NO: 5 },
      { payload: { infoType: undefined } },
    );
    bank.action(ApiModule.User, ApiAction.CreateSession, undefined, {
      envelope: { sessionId: undefined },
    });
    // Whole strings are compared, so the order of the fields counts too. `parameters` is JSON text
    // inside JSON, hence the escaped quotes. A field overridden with undefined disappears:
    // `infoType` from the second envelope, `sessionId` from the third. The parameters of the
    // second call keep the order in which they were given, and NO stays a number.
    expect(sent()).toEqual([
      '{"module":"models/lyvUserModule","action":"server/lyvDoUserDefinedAction","sessionId":"S-1","language":"RU","dataType":"json","data":{"token":"7001","tokenType":"identifier","infoType":"CB","dataType":"json","parameters":"{\\"SERVICE\\":\\"CB_GETCARDPRODUCTLIST\\",\\"IDCLIENT\\":\\"7001\\",\\"LANG\\":\\"RU\\"}"}}',
      '{"module":"models/lyvUserModule","action":"server/lyvDoUserDefinedAction","sessionId":"S-1","language":"RU","dataType":"json","data":{"token":"7001","tokenType":"identifier","dataType":"json","parameters":"{\\"IDCLIENT\\":\\"7001\\",\\"LANG\\":\\"RU\\",\\"VERSION\\":\\"1\\",\\"SERVICE\\":\\"CB_ACCOUNTREQUIS\\",\\"NO\\":5}"}}',
      '{"module":"models/user","action":"server/createSession","language":"RU","dataType":"json"}',
    ]);
  });

  it('shares a read only with the same question of the same session', () => {
    const readers = [record(bank.call('CB_A')), record(bank.call('CB_A'))];
    const other = record(bank.call('CB_A', { ACCOUNT: '1' }));
    // The same question as the first two, but under another session, so it must not join their
    // open request.
    TestBed.inject(SessionIdStoreService).setSessionId('S-2');
    const nextClient = record(bank.call('CB_A'));
    const requests = network.match(`${API}http-json`);
    // Four calls make three requests. The index in each reply shows who got which: 0 goes to both
    // equal readers, 1 to the call with an account, 2 to the new session.
    requests.forEach((request, index) => request.flush(valueReply({ ERRORCODE: 0, index })));
    expect(readers).toEqual(Array(2).fill([{ ERRORCODE: 0, index: 0 }, 'end']));
    expect(other).toEqual([{ ERRORCODE: 0, index: 1 }, 'end']);
    expect(nextClient).toEqual([{ ERRORCODE: 0, index: 2 }, 'end']);
  });

  it('asks anew once every reader has given up on a silent read', () => {
    const [first, second] = [bank.call('CB_A').subscribe(), bank.call('CB_A').subscribe()];
    first.unsubscribe();
    const third = bank.call('CB_A').subscribe();
    // Proves that the third reader joined: one reader had left, but the second kept the request in
    // use.
    const silent = network.expectOne(`${API}http-json`);

    second.unsubscribe();
    third.unsubscribe();
    const again = record(bank.call('CB_A'));
    // The controller throws when a cancelled request is flushed, so the abandoned one is still
    // open here. Its late reply must not reach the reader that came after everybody had left.
    silent.flush(valueReply({ ERRORCODE: 0, age: 'old' }));
    network.expectOne(`${API}http-json`).flush(valueReply({ ERRORCODE: 0, age: 'new' }));
    expect(again).toEqual([{ ERRORCODE: 0, age: 'new' }, 'end']);
  });

  it('never joins two orders, equal ones included', () => {
    bank.order('CB_PAY', { SUM: 100 });
    bank.order('CB_PAY', { SUM: 100 });
    const keys = network.match(() => true).map(({ request }) => request.headers.get(ORDER_KEY));
    // Null stands for a missing header. The set reaches 3 only if both keys exist and differ;
    // equal keys or a missing one would give less.
    expect(new Set(keys).add(null).size, 'a key for each').toBe(3);
  });

  it('names the lost connection when a browser without one is given an order', () => {
    const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    const seen = record(bank.order('CB_PAY'));
    // The browser counts as offline only while the order is made, so its state has to be read then
    // and not when the failure arrives.
    online.mockRestore();
    network.expectOne(() => true).error(new ProgressEvent('error'));
    // No text for an unknown outcome, unlike a lost answer while online: this order can't have
    // left the device.
    expect(seen).toEqual([['0', undefined]]);
  });

  // The last column says whether the order may have been carried out. Status 500 occurs with both
  // results, so there the body decides: a question for a code or the bank's own refusal is a clear
  // answer, while a page of HTML or a failed platform leaves the outcome open.
  it.each([
    ['a lost answer', 0, null, true],
    ['a gateway that got no answer', 504, null, true],
    ['a server that fails without a word', 500, '<h1>Error</h1>', true],
    [
      'a question for a code',
      500,
      { data: { response: { mcp: { Body: { ActionRs: { OTP: [] } } } } } },
      false,
    ],
    ['a failed platform', 500, { code: '9', errorCodeText: 'PLATFORM_INTERNAL_ERROR' }, true],
    ['an order that it has had before', 400, { code: 'OperationNotFound', detail: HAD }, true],
    ['a server that takes no calls', 503, null, false],
    ['no network at all', -6, null, false],
    ['a refusal of the bank', 500, { code: '12' }, false],
  ])('tells the client that an outcome is unknown after %s only', (_, status, body, isUnknown) => {
    let error: HttpError | undefined;
    bank.order('CB_PAY').subscribe({ error: (e: HttpError) => (error = e) });
    network.expectOne(() => true).flush(body, { status, statusText: '-' });
    expect(!!error?.OutcomeUnknown).toBe(isUnknown);
    // The mark and the text go together: a view that shows just the text must not present an open
    // outcome as a refusal, nor the other way round.
    expect(error?.ErrorText === UnknownOutcomeText).toBe(isUnknown);
  });

  const UNKNOWN = [['0', UnknownOutcomeText]];
  const NOT_APPROVED = [['0', 'Банк не подтвердил операцию']];
  // Code 1 with a reason beside it: a refusal by default, a success under `acceptsCodeOne`, but
  // not when the result is 'Declined'.
  const one = { ERRORCODE: 1, ERRORMESSAGE: 'Лимит' };
  // Each row gives a reply, the options of the order and what its caller hears. Without a result
  // or a value the outcome is unknown, and `yesByStatus` doesn't change that for an empty object.
  // A refusal without words gets the standard text. A value may come as JSON text and is searched
  // for its code all the same, here -5. The words in HAD outweigh the code -7, because the earlier
  // order may have gone through. An approved reply without a value, or an empty value without a
  // result, is a success.
  it.each<[object | null, OrderOptions<unknown>, unknown[]]>([
    [null, {}, UNKNOWN],
    [{}, {}, UNKNOWN],
    [{ errorText: 'Сбой' }, {}, UNKNOWN],
    [resultReply({}), {}, UNKNOWN],
    [{}, { test: yesByStatus }, UNKNOWN],
    [resultReply({ Result: 'Declined', Value: { ERRORCODE: 0 } }), {}, NOT_APPROVED],
    [resultReply({ Result: 'Declined', Value: { ERRORMESSAGE: 'Нет' } }), {}, [['0', 'Нет']]],
    [resultReply({ Result: 'Declined', Value: one }), { acceptsCodeOne: true }, [['0', 'Лимит']]],
    [valueReply(one), {}, [['1', 'Лимит']]],
    [valueReply({ ERRORCODE: -7, ERRORMESSAGE: HAD }), {}, UNKNOWN],
    [valueReply(JSON.stringify({ ...one, ERRORCODE: -5 })), {}, [['-5', 'Лимит']]],
    [valueReply(one), { test: yesByStatus }, [['1', 'Лимит']]],
    [valueReply({ ERRORCODE: 0, RESULT: -1 }), { test: yesBy('RESULT', 1) }, NOT_APPROVED],
    [valueReply(one), { acceptsCodeOne: true }, [one, 'end']],
    [valueReply(undefined), {}, [undefined, 'end']],
    [resultReply({ Value: '' }), {}, ['', 'end']],
  ])('judges the reply %j to an order with %j', (reply, options, outcome) => {
    const seen = record(bank.order('CB_PAY', {}, options));
    network.expectOne(() => true).flush(reply);
    expect(seen).toEqual(outcome);
  });

  it('gives a read that follows an order no answer from before it', () => {
    const before = record(bank.call('CB_BALANCE'));
    // Claimed now and answered late, so that the order and the second read happen while this one
    // is still on its way.
    const early = network.expectOne(() => true);
    record(bank.order('CB_PAY'));
    network.expectOne(() => true).flush(valueReply({ ERRORCODE: 0 }));
    // The same question, but it must not join the early request: that one may carry the balance
    // from before the payment. So the first reader gets 100 and this one 70.
    const after = record(bank.call('CB_BALANCE'));

    early.flush(valueReply({ SUM: 100 }));
    network.expectOne(() => true).flush(valueReply({ SUM: 70 }));
    expect([before[0], after[0]]).toEqual([{ SUM: 100 }, { SUM: 70 }]);
  });

  it('takes no declined read for an answer', () => {
    const seen = record(bank.call('CB_FEE'));
    // There is no error code here, just the declined result. Taken for an answer, this would tell
    // the client that the fee is 0.
    const Value = { FEE: 0, ERRORMESSAGE: 'Нет' };
    network.expectOne(() => true).flush(resultReply({ Result: 'Declined', Value }));
    expect(seen).toEqual([['0', 'Нет']]);
  });

  // Success is '0' in `Error`; on a refusal the text comes from `Messages` and the code from
  // `Error`. The rows show that a number 0 matches the text '0', as the text 'true' matches true,
  // and that a list of messages is joined line by line.
  const byError = yesBy('Error', '0', { text: 'Messages', code: 'Error' });
  // Such replies lie directly under `response`, so without a test even `success` proves nothing. A
  // test's field that is missing or empty leaves the outcome unknown; one with another value is a
  // refusal. `yesByAnswer` takes a reply with some content, but not an empty object.
  it.each<[object, OrderTest | undefined, unknown[] | 'done']>([
    [{ success: 'true' }, undefined, UNKNOWN],
    [{ success: 'true' }, yesBy('success', true), 'done'],
    [{ success: 'false' }, yesBy('success', true), NOT_APPROVED],
    [{ Error: 0 }, byError, 'done'],
    [{ Error: '7', Messages: ['Нет', 'счёта'] }, byError, [['7', 'Нет\nсчёта']]],
    [{ thisTranId: '1' }, byError, UNKNOWN],
    [{ id: '5' }, yesByField('id'), 'done'],
    [{ errorCode: 3, errorText: 'Нет' }, yesByField('id'), [['3', 'Нет']]],
    [{ id: '' }, yesByField('id'), UNKNOWN],
    [{ thisTranId: '1' }, yesByAnswer, 'done'],
    [{}, yesByAnswer, UNKNOWN],
  ])("judges %j, which has no result, by the caller's test", (response, test, outcome) => {
    const seen = record(bank.orderAction(ApiModule.User, ApiAction.SetAlias, {}, { test }));
    network.expectOne(() => true).flush({ data: { response } });
    expect(seen).toEqual(outcome === 'done' ? [response, 'end'] : outcome);
  });

  it.each<[PathOptions, unknown]>([
    [{ contentType: ContentType.FormUrlEncoded }, 'id=a%20b'],
    [{ anonymous: true }, { id: 'a b' }],
    [{ anonymous: true, contentType: ContentType.FormUrlEncoded }, 'id=a%20b'],
  ])('orders beside the JSON endpoint with %j', (options, body) => {
    const seen = record(
      bank.orderPath(`${API}x`, { id: 'a b' }, { ...options, test: yesByStatus }),
    );
    const call = network.expectOne(`${API}x`);
    // Anonymous calls go without credentials. Without a content type they hand the object over as
    // it is; the form type makes encoded text of it in both services.
    expect([call.request.body, call.request.withCredentials]).toEqual([body, !options.anonymous]);
    call.flush(null);
    expect(seen).toEqual([null, 'end']);
  });

  it('delivers after the end of a session only what belongs to none, or was meant to outlive it', () => {
    // The first three must stay silent, the last three deliver. Two of the calls are anonymous,
    // yet only `getPath` gets through: `AnonymousRequestService` presets `outlivesSession` for
    // requests without a body and not for those with one.
    const seen = [
      bank.call('CB_A'),
      bank.order('CB_PAY'),
      bank.readPath(`${API}receipts`, {}, { anonymous: true }),
      bank.call('CB_B', {}, { survivesSignOut: true }),
      bank.order('CB_PASSWORD', {}, { outlivesSession: true }),
      bank.getPath(`${API}file.json`, {}, { anonymous: true }),
    ].map(record);
    TestBed.inject(SessionEnds).end('session');
    // Flushing a cancelled request would throw, so all six are still open after the end: the cut
    // ones lose their readers, not their requests.
    for (const call of network.match(() => true)) call.flush(valueReply({}));
    // A delivered call has noted a value and its end, 2 - 1 = 1; a cut one has a single entry, 1 -
    // 1 = 0.
    expect(seen.map((ends) => ends.length - 1)).toEqual([0, 0, 0, 1, 1, 1]);
  });

  it("knows no outcome of an order whose reply can't be read", () => {
    const seen = record(bank.order('CB_PAY'));
    // A failure with status 200 is how the HTTP client reports a body that it can't parse. The
    // server did answer, so the order may well have been carried out.
    network.expectOne(() => true).error(new ProgressEvent('load'), { status: 200 });
    expect(seen).toEqual([['0', UnknownOutcomeText]]);
  });

  it("delivers an order's result though the storage is full", () => {
    // The time of the last call is written on the way of each reply. A throw there would turn a
    // finished order into an error for its caller.
    const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    const seen = record(bank.order('CB_PAY'));
    network.expectOne(() => true).flush(valueReply({ RESULT: 'OK' }));
    full.mockRestore();
    expect(seen).toEqual([{ RESULT: 'OK' }, 'end']);
  });

  // The search stops at the first code that it meets: the outer 0 hides the inner 7, while the 5
  // inside a list is found. Code 1 without a message passes as a value, but a message makes an
  // error even of '0'. An empty message is replaced by the standard text.
  it.each([
    [{ ERRORCODE: 0, inner: { ERRORCODE: 7 } }, 'value'],
    [{ ERRORCODE: 1 }, 'value'],
    [{ ERRORCODE: '0', ERRORMESSAGE: 'Отказ' }, ['0', 'Отказ']],
    [
      { inner: [{ ERRORCODE: 5, ERRORMESSAGE: '' }] },
      [
        '5',
        'Данные из автоматизированной банковской системы не получены. Попробуйте зайти на страницу позже.',
      ],
    ],
  ])('takes the first error code inside a good reply: %j', (value, outcome) => {
    const seen = record(bank.call('CB_A'));
    network.expectOne(() => true).flush(valueReply(value));
    expect(seen).toEqual(outcome === 'value' ? [value, 'end'] : [outcome]);
  });
});

describe('requests', () => {
  let requests: RequestService;
  let network: HttpTestingController;

  beforeEach(() => {
    EndpointConfig.setOptions({ apiEndpoint: API });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
      ],
    });
    requests = TestBed.inject(RequestService);
    network = TestBed.inject(HttpTestingController);
  });

  it('gives the reply also to those who come later, and frees its key when cut', () => {
    const reply = requests.getLocked('https://bank.test/list', { params: { page: 1 } });
    const cut = record(requests.getLocked('https://bank.test/list', { params: { page: 2 } }));
    network.expectOne('https://bank.test/list?page=1').flush([1]);
    // Subscribed after the flush, and still value and end arrive: the reply is kept for
    // latecomers.
    expect(record(reply)).toEqual([expect.objectContaining({ Data: [1] }), 'end']);
    // No request for page 2 has been answered, yet this reader already has its two entries.
    expect(cut).toHaveLength(2);

    const waiting = record(requests.getLocked('https://bank.test/list'));
    // A finished read holds its address no longer, so the same one leads to a new request.
    const request = network.expectOne('https://bank.test/list');
    requests.unsub();
    expect(request.cancelled).toBe(true);
    expect(waiting).toEqual(['end']);
    // `unsub` cancelled the request and ended its reader without a value. If it left the address
    // taken, no request would go out here and the next line would fail.
    requests.getLocked('https://bank.test/list');
    network.expectOne('https://bank.test/list');
  });

  it.each([false, true])('takes a question of the bank for a value, wrapped: %s', (isWrapped) => {
    const seen: unknown[] = [];
    // The failure arrives through `next`: with status 500 there is no error callback here, and the
    // caller has to tell an HttpError from a value.
    requests.postWithCatch(API, {}).subscribe((value) => seen.push(value));
    const OTP = [{ Phone: '+7 ***' }];
    const body = { data: { response: { thisTranId: '42', mcp: { Body: { ActionRs: { OTP } } } } } };
    network
      .expectOne(API)
      .flush(isWrapped ? { error: body } : body, { status: 500, statusText: '-' });
    const [error] = seen as HttpError[];
    expect(error).toBeInstanceOf(HttpError);
    // The identifier comes from `response`, the data for the confirmation from deep inside
    // ActionRs; both must be found in either wrapping.
    expect(error.OTP).toEqual({ ThisTranId: '42', ConfirmData: OTP });
    expect(error.CustomerConfirmation).toBeUndefined();
  });

  const FORM = { contentType: ContentType.FormUrlEncoded };
  // The space, the Cyrillic letter and the & must be escaped in a form. The null field is left out
  // of a form but stays in JSON.
  const fields = { data: 'a б&', none: null };
  const files = new FormData();
  // To the bank JSON goes as finished text; the anonymous service leaves the object to the HTTP
  // client. A multipart body gets no Content-Type from the service, since the client has to add
  // the boundary itself.
  it.each([
    ['bank', fields, {}, '{"data":"a б&","none":null}', 'application/json'],
    ['bank', fields, FORM, 'data=a%20%D0%B1%26', 'application/x-www-form-urlencoded'],
    ['others', fields, { contentType: ContentType.JSON }, fields, 'application/json;charset=UTF-8'],
    ['others', files, { contentType: ContentType.MultipartFormData }, files, null],
  ])('sends to the %s %o with %j', (to, data, options, body, type) => {
    const service = to === 'bank' ? requests : TestBed.inject(AnonymousRequestService);
    // The address already has a query, so the parameters follow with &. Here null is written out
    // as text, unlike in a form.
    service.post(`${API}x?a=1`, data, { ...options, params: { b: null, c: 'д' } });
    const { request } = network.expectOne(`${API}x?a=1&b=null&c=%D0%B4`);
    expect(request.body).toBe(body);
    expect(request.headers.get('Content-Type')).toBe(type);
    expect(request.withCredentials).toBe(to === 'bank');
  });

  it('wraps passwords as the server unwraps them', () => {
    expect(requests.passwordEncryption('a б')).toBe('#bm#YSUyMCVEMCVCMQ==#em#');
  });

  it('reads an XML reply as an object tree', () => {
    const xml = '<?xml version="1.0"?><s lang="ru"><p>1</p><p>2</p><!--n--></s>';
    const seen = record(requests.get(API));
    // So the HTTP client hands over a body that was to be JSON and is not.
    network.expectOne(API).error({ text: xml } as unknown as ProgressEvent, {
      status: 200,
      headers: { 'Content-Type': 'text/xml; charset=utf-8' },
    });
    // Attributes gather under one key, text and comments under theirs. An element that occurs
    // twice becomes a list, while the single `s` stays an object; the XML declaration leaves no
    // trace.
    const s = { '@attributes': { lang: 'ru' }, p: [{ '#text': '1' }, { '#text': '2' }] };
    expect(seen).toEqual([
      expect.objectContaining({ Data: { s: { ...s, '#comment': 'n' } } }),
      'end',
    ]);
  });
});
