import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { GlobalEventService } from '../events/global-event.service';
import { ModalService } from '../modal/modal.service';
import { AuthorizedRequestService } from '../requests/authorized-request.service';
import { EndpointConfig } from '../requests/endpoint-config';
import { HttpError } from '../requests/http-error';
import { HttpErrorHandlerService } from '../requests/http-error-handler.service';
import { RequestService } from '../requests/request.service';
import { Tracker } from '../statistics/tracker';
import { SessionIdStoreService } from '../storage/session-id-store.service';
import { ErrorDictionaryService } from './error-dictionary.service';
import { GlobalErrorHandlerService } from './global-error-handler.service';
import { SystemErrorModel } from './system-error.service';

class PassingHandler extends HttpErrorHandlerService {
  protected onHttpError(): never {
    throw new Error('No dialog here');
  }
}

const BANK = 'https://bank.test/api/http-json';

function httpError(fields: Partial<HttpError>): HttpError {
  return Object.assign(new HttpError(), fields);
}

// What is noted for developers would only clutter the tests' report.
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue(undefined);
  vi.spyOn(console, 'error').mockReturnValue(undefined);
});

describe('errors that nobody took', () => {
  const trackEvent = vi.fn();
  const showError = vi.fn();
  const unknownSessionEvent = vi.fn();

  beforeEach(() => {
    vi.clearAllMocks();
    EndpointConfig.setOptions({ apiEndpoint: 'https://bank.test/api/' });
    TestBed.configureTestingModule({
      providers: [
        { provide: Tracker, useValue: { trackEvent } },
        { provide: ModalService, useValue: { showError } },
        { provide: GlobalEventService, useValue: { unknownSessionEvent } },
      ],
    });
  });

  it.each([
    ['a refused session', { StatusCode: 401, Url: BANK }, 'signed out'],
    ['an unknown one', { StatusCode: 400, ErrorText: 'Unknown session' }, 'signed out'],
    ['a refusal by another service', { StatusCode: 401, Url: 'https://chat.test/' }, 'shown'],
    ['any other refusal', { StatusCode: 400, ErrorText: 'Отказ', Url: BANK }, 'shown'],
  ])('lead back to sign-in only when the bank lost the session: %s', (_, fields, outcome) => {
    TestBed.inject(GlobalErrorHandlerService).handleError(httpError(fields));
    expect(unknownSessionEvent).toHaveBeenCalledTimes(outcome === 'signed out' ? 1 : 0);
    expect(showError).toHaveBeenCalledTimes(outcome === 'shown' ? 1 : 0);
  });

  it('are reported once in a while, and shown only when they ask for it', () => {
    const handler = TestBed.inject(GlobalErrorHandlerService);
    handler.handleError(new Error('x is undefined'));
    handler.handleError(new Error('x is undefined'));
    handler.handleError(SystemErrorModel.create({ show: false }));
    expect(trackEvent.mock.calls).toEqual([
      ['System errors', 'x is undefined', null, undefined],
      ['System errors', 'Что-то пошло не так. Уже исправляем.', null, undefined],
    ]);
    expect(showError).not.toHaveBeenCalled();
    handler.handleError(SystemErrorModel.create({ text: 'Ой' }));
    expect(showError).toHaveBeenCalledOnce();
  });
});

describe("the bank's texts for error codes", () => {
  let network: HttpTestingController;

  beforeEach(() => {
    EndpointConfig.setOptions({ apiEndpoint: 'https://bank.test/api/' });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
        { provide: HttpErrorHandlerService, useClass: PassingHandler },
      ],
    });
    network = TestBed.inject(HttpTestingController);
  });

  it('come in a session of their own, which the client never sees', () => {
    const errors = TestBed.inject(HttpErrorHandlerService);
    const dictionary = TestBed.inject(ErrorDictionaryService);
    const requests = TestBed.inject(RequestService);
    TestBed.inject(SessionIdStoreService).setSessionId('client');
    const ended = vi.fn();
    dictionary.dictionaryInited$.subscribe(ended);

    dictionary.initialize();
    network.expectOne(BANK).flush({ data: { response: { sessionId: 'own' } } });
    const request = network.expectOne(BANK);
    expect(decodeURIComponent(request.request.body as string)).toContain('"sessionId":"own"');
    const entry = { '@Code': '12', '@Title': 'Недостаточно средств' };
    request.flush({
      data: { globalDictionaries: [[{ responseCodesList: [{ ResponseCode: [entry] }] }]] },
    });
    expect(errors.errorDictionary.get('12')).toEqual(entry);
    expect(ended).toHaveBeenCalledOnce();
    expect(requests.SessionId).toBe('client');
  });

  it('let waiting screens go on when they cannot be had', () => {
    const dictionary = TestBed.inject(ErrorDictionaryService);
    const ended = vi.fn();
    dictionary.dictionaryInited$.subscribe(ended);
    dictionary.initialize('S');
    network.expectOne(BANK).flush(null, { status: 500, statusText: '-' });
    expect(ended).toHaveBeenCalledOnce();
    expect(dictionary.initialized).toBe(true);
  });
});
