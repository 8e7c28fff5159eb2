/*
 * Drives the real request services, error handler and dialogs against a fake network, and checks
 * what a client sees and what the caller receives after a failure. A test usually sends a call,
 * answers it with a chosen status, waits a little, and then reads the page's text or the list of
 * noted outcomes. The statuses steer the path: -6 brings up the connection dialog, 401 from the
 * bank ends the session, and 500 is explained and returned. The network is checked after each
 * test, so a call sent once too often fails it.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { catchError, Observable } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { GlobalErrorHandlerService } from '@bank/core/errors/global-error-handler.service';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { DadataService } from '@bank/core/lookups/dadata.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { AuthorizedRequestService } from '@bank/core/requests/authorized-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { HttpError } from '@bank/core/requests/http-error';
import { HttpErrorHandlerService } from '@bank/core/requests/http-error-handler.service';
import { RequestService } from '@bank/core/requests/request.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { start } from '../cabinet/after-reload';
import { AppHttpErrorHandlerService } from './app-http-error-handler.service';
import { cardBlockedInterceptor } from './card-blocked-interceptor';

const API = 'https://bank.test/api/';
const RETRY = 'Повторить попытку';

/**
 * A window with a text of its own, by which the tests tell whether it is still open or has taken
 * the place of another.
 */
@Component({ template: 'Другое окно' })
class OtherModal extends ModalComponentBase {}

describe('a failed call', () => {
  let page: ComponentFixture<ModalPlacesComponent>;
  let requests: RequestService;
  let network: HttpTestingController;

  beforeEach(async () => {
    // The endpoints are shared static settings, so they are set before a service can build an
    // address from them.
    EndpointConfig.setOptions({ apiEndpoint: API });
    // useExisting makes the abstract token and the concrete class one instance. A dictionary put
    // into HttpErrorHandlerService is therefore the one that AppHttpErrorHandlerService reads.
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideHttpClient(withInterceptors([cardBlockedInterceptor])),
        provideHttpClientTesting(),
        provideUiKit(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
        { provide: HttpErrorHandlerService, useExisting: AppHttpErrorHandlerService },
      ],
    });
    // Dialogs are drawn inside this component, and text and button search its element alone. It
    // has to be there before the first call fails.
    page = TestBed.createComponent(ModalPlacesComponent);
    await page.whenStable();
    requests = TestBed.inject(RequestService);
    network = TestBed.inject(HttpTestingController);
  });
  // Fails a test that leaves a request unanswered. This is what catches an order repeated behind
  // the client's back, even where no line expects it.
  afterEach(() => network.verify());

  const unavailable =
    'Извините, в данный момент сервис временно недоступен. Пожалуйста, попробуйте позже';
  const text = (): string => (page.nativeElement as HTMLElement).textContent ?? '';
  const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
  // Undefined when no retry is offered, which some tests check for directly. The optional click
  // elsewhere then does nothing, and the next expected request fails the test.
  const button = (): HTMLElement | undefined =>
    [...(page.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('button')].find(
      (one) => one.textContent?.trim() === RETRY,
    );
  // expectOne demands exactly one open request to the address, so answering also proves that the
  // call was sent, and not twice.
  const answer = (name: string, status: number, body: object | null = null) =>
    network.expectOne(API + name).flush(body, { status, statusText: '-' });
  /** Asks for something and notes what comes of it. */
  const read = (name: string, seen: string[], isOrder = false): void => {
    // A success leaves two lines, such as 'cards: ["cards"]' and 'cards ended'. A failure leaves
    // one with its text, and a call that was given up leaves just 'cards ended'.
    requests.post(API + name, null, { isOrder }).subscribe({
      next: ({ Data }) => seen.push(`${name}: ${JSON.stringify(Data)}`),
      error: ({ ErrorText }: HttpError) => seen.push(`${name}: ${ErrorText}`),
      complete: () => seen.push(`${name} ended`),
    });
  };

  it('waits with all others for one tap, and each caller gets its own answer', async () => {
    const seen: string[] = [];
    const names = ['cards', 'accounts', 'loans'];
    names.forEach((name) => read(name, seen));
    names.forEach((name) => answer(name, -6));
    // Real time has to pass here, since the dialog does not open in the same turn as the failure.
    await pause(150);
    await page.whenStable();
    expect(text()).toContain('Отсутствует подключение');

    button()?.click();
    // One tap has sent all three again. They fail once more, and the empty list below shows that
    // the callers hear nothing of it while the dialog stays.
    names.forEach((name) => answer(name, -6));
    await page.whenStable();
    expect(seen).toEqual([]);
    button()?.click();
    names.forEach((name) => answer(name, 200, [name]));
    // Keeps the lines with data and drops the 'ended' ones, whose place between the answers is of
    // no interest here.
    expect(seen.filter((line) => line.includes('['))).toEqual([
      'cards: ["cards"]',
      'accounts: ["accounts"]',
      'loans: ["loans"]',
    ]);
    await pause(400);
    await page.whenStable();
    expect(text()).not.toContain('Отсутствует подключение');
  });

  it('of the platform itself covers the page only where somebody waits for the answer', async () => {
    const title = 'Возникли технические проблемы';
    const show = vi.spyOn(TestBed.inject(ToastsService), 'showAttentionToast');
    // The failure is the same each time; what differs is the caller. One ignores it, one passes it
    // to the global handler, which shows a toast, and one asks for a dialog, which brings the
    // page-wide message.
    const fail = (error: (reason: HttpError) => void) => {
      requests.get(`${API}cards`).subscribe({ error });
      answer('cards', 500, { errorCodeText: 'PLATFORM_INTERNAL_ERROR' });
      return pause(50);
    };
    await fail(() => undefined);
    expect(show).not.toHaveBeenCalled();
    await fail((error) => TestBed.inject(GlobalErrorHandlerService).handleError(error));
    expect(show).toHaveBeenCalledOnce();
    expect(text()).not.toContain(title);
    await fail((error) => TestBed.inject(ModalService).showError(error));
    await vi.waitFor(() => expect(text()).toContain(title));
    // Still the one call from the second case: the dialog does not bring a toast along.
    expect(show).toHaveBeenCalledOnce();
  });

  // An order waits behind the connection dialog when another window replaces it. That counts as
  // giving up, so the order ends without a value or an error and a ConnectionError event goes out.
  it('is never sent again once another window took the place of the question', async () => {
    const seen: string[] = [];
    const givenUp = vi.fn();
    TestBed.inject(GlobalEventService)
      .listenEvent(GlobalEventType.ConnectionError)
      .subscribe(givenUp);
    read('transfer', seen, true);
    answer('transfer', -6);
    await pause(150);
    TestBed.inject(ModalService).showModal(OtherModal);
    expect(seen).toEqual(['transfer ended']);
    expect(givenUp).toHaveBeenCalledOnce();

    // A second call now fails and is retried. Were the order still held, the same tap would send
    // it too, and the check after the test would find it unanswered.
    read('cards', seen);
    answer('cards', -6);
    await pause(150);
    await page.whenStable();
    button()?.click();
    answer('cards', 200, []);
  });

  it('leaves an open dialog alone', async () => {
    const modals = TestBed.inject(ModalService);
    // Does what a page's own handler would do: it asks for a dialog about the error, although
    // another one is already open.
    const error = vi.fn((reason: HttpError) => void modals.showError(reason));
    void modals.showModal(OtherModal)?.open();
    requests.post(`${API}feeds`, null).subscribe({ error });
    answer('feeds', 500, { errorCodeText: 'PLATFORM_INTERNAL_ERROR', detail: 'SQL' });
    await pause(50);
    await page.whenStable();
    // The caller gets the general text; the server's detail 'SQL' is not what the client would
    // read.
    expect(error.mock.calls).toMatchObject([[{ ErrorText: unavailable }]]);
    expect(text()).toContain('Другое окно');
  });

  // Here the failing call is the load of the error texts itself, which no page has asked for.
  // Neither a server failure nor a lost connection may therefore disturb what the client has open.
  it.each([500, -6])('of the texts with status %d takes no open dialog away', async (status) => {
    // Swallows the one warning that the failed load writes; a second would still show up in the
    // output.
    vi.spyOn(console, 'warn').mockReturnValueOnce(undefined);
    void TestBed.inject(ModalService).showModal(OtherModal)?.open();
    TestBed.inject(ErrorDictionaryService).initialize('S');
    const reply = { errorCodeText: 'PLATFORM_INTERNAL_ERROR' };
    network.expectOne(EndpointConfig.BasePath).flush(reply, { status, statusText: '-' });
    await pause(150);
    await page.whenStable();
    expect(text()).toContain('Другое окно');
  });

  it('tells the client at once when the answer to an order was lost', async () => {
    const seen: string[] = [];
    read('transfer', seen, true);
    // An order answered with -4 fails at once with a text about the unknown result, whereas -6
    // would have put it behind the retry dialog.
    answer('transfer', -4);
    await pause(150);
    expect(seen).toEqual([expect.stringContaining('результат операции неизвестен')]);
    expect(text()).not.toContain('Отсутствует подключение');
  });

  // The session ends while the order is still under way, and the reply comes afterwards. In a live
  // session 401 would raise the unknown-session event and -6 would open the dialog; here neither
  // may happen.
  it.each([
    ['ends no other session', 401],
    ['waits for no retry', -6],
  ])('of a former session %s', async (_, status) => {
    const seen: string[] = [];
    const ended = vi.fn();
    TestBed.inject(GlobalEventService).onUnknownSession().subscribe(ended);
    read('transfer', seen, true);
    TestBed.inject(SessionEnds).end('session');
    answer('transfer', status);
    await pause(150);
    await page.whenStable();
    // The line comes from the session's end, which completes the call. The late answer adds
    // nothing to it.
    expect(seen).toEqual(['transfer ended']);
    expect(ended).not.toHaveBeenCalled();
    expect(button()).toBeUndefined();
  });

  const entry = { '@Code': '12', '@Title': 'Недостаточно средств' };
  // A reply that carries an OTP asks for a confirmation and is not a breakdown, so status 500
  // brings no toast although the dictionary has no entry for it.
  const OTP = { data: { response: { mcp: { Body: { ActionRs: { OTP: ['1'] } } } } } };
  // Has no faultcode at first: the interceptor needs the code, the Fault object and the reason,
  // and writes the faultcode itself.
  const blockedCard = {
    code: 'AbonentListEmpty',
    data: {
      response: {
        mcp: {
          Body: {
            Fault: {
              detail: {
                HostFault: {
                  Reason:
                    "Response for card status 'Restricted' in authorization scheme #1. Card is blocked",
                },
              },
            },
          },
        },
      },
    },
  };

  // Each row gives a title, the status, the reply's body and the fields expected in the error.
  // Other fields are left unchecked.
  it.each<[string, number, object, Partial<HttpError>]>([
    ['the dictionary’s text', 500, { code: '12', detail: 'NSF' }, { ErrorText: entry['@Title'] }],
    [
      'a toast for the rest',
      500,
      { detail: 'SQL' },
      { ErrorText: unavailable, ShowToast: true, ErrorCode: '0' },
    ],
    ['no toast for a confirmation', 500, OTP, { ErrorText: unavailable, ShowToast: false }],
    [
      'a code of its own for a blocked card',
      400,
      blockedCard,
      { ErrorCode: 'AuthenticationErrorByBlockingUser' },
    ],
  ])('brings %s', (_, status, body, expected) => {
    const handler = TestBed.inject(HttpErrorHandlerService);
    // Keys are strings, as the handler turns an error's code into a string before it looks it up.
    handler.errorDictionary = new Map([['12', entry]]);
    let error: unknown;
    requests.get(`${API}x`).subscribe({ error: (reason: unknown) => (error = reason) });
    answer('x', status, body);
    expect(error).toMatchObject(expected);
  });

  it('of a browser without a connection names that', () => {
    // Both conditions are needed for the offline text: the browser says it is offline, and the
    // error event below arrives with status 0. With either one alone the general text would be
    // used.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    let error: unknown;
    requests.get(`${API}x`).subscribe({ error: (reason: unknown) => (error = reason) });
    network.expectOne(`${API}x`).error(new ProgressEvent('error'));
    expect(error).toMatchObject({ ErrorText: 'Отсутствует подключение к интернету' });
  });

  it('that has overtaken the texts waits for its own', () => {
    const texts = TestBed.inject(ErrorDictionaryService);
    texts.initialize('S');
    const dictionary = network.expectOne(EndpointConfig.BasePath);
    let error: unknown;
    // explained holds the error back until the dictionary is there, so the subscriber sees nothing
    // at first and then gets the title for code 12.
    requests
      .get(`${API}x`)
      .pipe(catchError((reason: HttpError) => texts.explained(reason)))
      .subscribe({ error: (reason: unknown) => (error = reason) });
    answer('x', 400, { code: '12' });
    expect(error).toBeUndefined();
    dictionary.flush({
      data: { globalDictionaries: [[{ responseCodesList: [{ ResponseCode: [entry] }] }]] },
    });
    // Status 400 without an entry would have asked for a toast. False shows that the error was
    // explained anew and did not just get another text.
    expect(error).toMatchObject({ ErrorText: entry['@Title'], ShowToast: false });
  });

  // The first load of the texts fails. With 'after', start runs once that is known and loads
  // again. With 'before', start runs while the load is still under way, sends nothing at that
  // moment, and the second load follows the failure.
  it.each(['after', 'before'])(
    'of the texts is made good in a cabinet opened %s it',
    async (moment) => {
      vi.spyOn(console, 'warn').mockReturnValueOnce(undefined);
      TestBed.inject(SessionIdStoreService).setSessionId('S');
      TestBed.inject(ErrorDictionaryService).initialize('S');
      const first = network.expectOne(EndpointConfig.BasePath);
      if (moment === 'before') TestBed.runInInjectionContext(start);
      // The first request has already been taken out by expectOne, so this looks for a second one
      // alone.
      network.expectNone(EndpointConfig.BasePath);
      first.flush(null, { status: -6, statusText: '-' });
      await pause(150);
      if (moment === 'after') TestBed.runInInjectionContext(start);
      network.expectOne(EndpointConfig.BasePath).flush({
        data: { globalDictionaries: [[{ responseCodesList: [{ ResponseCode: [entry] }] }]] },
      });
      expect(TestBed.inject(HttpErrorHandlerService).errorDictionary.get('12')).toEqual(entry);
      // With the dictionary filled, one more start must not ask for it again.
      TestBed.runInInjectionContext(start);
      network.expectNone(EndpointConfig.BasePath);
    },
  );

  it('is explained also in a session that a reload of the page has carried on', () => {
    // Only the stored session id is there, as after a reload; initialize is not called, so the
    // load must come from start.
    TestBed.inject(SessionIdStoreService).setSessionId('S');
    TestBed.runInInjectionContext(start);
    network.expectOne(EndpointConfig.BasePath).flush({
      data: { globalDictionaries: [[{ responseCodesList: [{ ResponseCode: [entry] }] }]] },
    });
    expect(TestBed.inject(HttpErrorHandlerService).errorDictionary.get('12')).toEqual(entry);
  });

  it.each([401, 3])(
    'of the suggestions with status %d concerns its caller alone',
    async (status) => {
      // The suggestions are put under the bank's own address, where a 401 to an ordinary call
      // would end the session. It is thus the kind of call that spares the session here, not a
      // foreign host.
      EndpointConfig.setOptions({ suggestionsEndpoint: `${API}suggest/` });
      const [ended, error] = [vi.fn(), vi.fn()];
      TestBed.inject(GlobalEventService).onUnknownSession().subscribe(ended);
      TestBed.inject(DadataService).getData('Лесная').subscribe({ error });
      answer('suggest/address', status);
      await pause(200);
      expect(error).toHaveBeenCalledOnce();
      expect(ended).not.toHaveBeenCalled();
      expect(button()).toBeUndefined();
    },
  );

  it('leads back to sign-in only when the bank itself refuses the session', async () => {
    const ended = vi.fn();
    TestBed.inject(GlobalEventService).onUnknownSession().subscribe(ended);
    // Tells the two ends apart: 'error' is a failure the caller has to deal with, 'end' a call
    // that finished with its session.
    const outcome = (stream: Observable<unknown>): string[] => {
      const seen: string[] = [];
      stream.subscribe({ error: () => seen.push('error'), complete: () => seen.push('end') });
      return seen;
    };
    const chat = outcome(requests.get('https://chat.test/login'));
    network.expectOne('https://chat.test/login').flush(null, { status: 401, statusText: '-' });
    await pause(20);
    expect(ended).not.toHaveBeenCalled();
    const cards = outcome(requests.get(`${API}cards`));
    answer('cards', 401);
    await pause(20);
    expect(ended).toHaveBeenCalledOnce();
    // The foreign host's 401 is an ordinary error for its caller, while the bank's own 401
    // completes the call without one.
    expect([chat, cards]).toEqual([['error'], ['end']]);
  });
});
