import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { catchError, defer, identity, map, Observable, of, ReplaySubject } from 'rxjs';
import { EMPTY, from, mergeMap, Subject, takeUntil, throwError } from 'rxjs';
import { onSessionEnd } from '../reactive/session-end';
import { findObjectWithKey, parseJsonSafe } from '../utils/object-utils';
import { newGuid } from '../utils/values';
import { EndpointConfig } from './endpoint-config';
import { HttpError } from './http-error';
import { HttpErrorHandlerService, RequestFactory } from './http-error-handler.service';
import { refusal } from './judge-order';
import { unknownOutcome, wasAnswerLost } from './lost-answer';
import { HTTP_REQUEST_CONTAINER } from './request-container';
import { parseGenericResponse } from './request-content';
import { GenericResponse, RequestOptions, SentRequest } from './request-types';

export const NoAnswerText =
  'Данные из автоматизированной банковской системы не получены. Попробуйте зайти на страницу позже.';

/**
 * Sends a request when the operation is called, whether or not anybody listens, and keeps its
 * outcome for those who subscribe later: one reply, one `HttpError`, or an end without either.
 */
export abstract class BaseRequestService {
  readonly requestContainer = inject(HTTP_REQUEST_CONTAINER);
  private readonly _errorHandler = inject(HttpErrorHandlerService, { optional: true });
  private readonly _cut = new Subject<void>();
  /** Rises with every end of a session. */
  private _session = 0;

  constructor() {
    onSessionEnd(() => this._session++);
  }

  protected abstract withBodyRequest(options: SentRequest): Observable<GenericResponse>;
  protected abstract withoutBodyRequest(options: SentRequest): Observable<GenericResponse>;

  post<Data = unknown>(url: string, data: unknown, options?: RequestOptions) {
    return this._typed<Data>(this.withBodyRequest({ ...options, url, data, method: 'POST' }));
  }

  put<Data = unknown>(url: string, data: unknown, options?: RequestOptions) {
    return this._typed<Data>(this.withBodyRequest({ ...options, url, data, method: 'PUT' }));
  }

  get<Data = unknown>(url: string, options?: RequestOptions) {
    return this._typed<Data>(this.withoutBodyRequest({ ...options, url, method: 'GET' }));
  }

  delete<Data = unknown>(url: string, options?: RequestOptions) {
    return this._typed<Data>(this.withoutBodyRequest({ ...options, url, method: 'DELETE' }));
  }

  /** Shares the request in flight under the same lock key; so do the other locked operations. */
  postLocked<Data = unknown>(url: string, data: unknown, options?: RequestOptions) {
    return this._typed<Data>(this._withBodyLocked({ ...options, url, data, method: 'POST' }));
  }

  putLocked<Data = unknown>(url: string, data: unknown, options?: RequestOptions) {
    return this._typed<Data>(this._withBodyLocked({ ...options, url, data, method: 'PUT' }));
  }

  getLocked<Data = unknown>(url: string, options?: RequestOptions) {
    return this._typed<Data>(this._withoutBodyLocked({ ...options, url, method: 'GET' }));
  }

  deleteLocked<Data = unknown>(url: string, options?: RequestOptions) {
    return this._typed<Data>(this._withoutBodyLocked({ ...options, url, method: 'DELETE' }));
  }

  /** Ends every request of this service that is in flight, without a value, and forgets the shared ones. */
  unsub(): void {
    this._cut.next();
    this.requestContainer.removeAll();
  }

  /**
   * The key that callers of a locked request share: their own `token`, else the address, else module
   * and action. All of the bank's own services have the same module and action: give a token.
   */
  getLockToken({ token, url, data }: SentRequest): string {
    if (token) return token;
    if (url !== EndpointConfig.BasePath) return url;
    const envelope = parseJsonSafe((data as { data?: string } | null)?.data);
    if (typeof envelope !== 'object' || envelope === null) return newGuid();
    const { module, action } = envelope as { module?: string; action?: string };
    return `${module}_${action}`;
  }

  wrapLockedRequest(
    send: () => Observable<GenericResponse>,
    key: string,
  ): Observable<GenericResponse> {
    return this.requestContainer.run(send, key);
  }

  /** Sends the request and carries its outcome past the error handler to everybody who asks. */
  protected handleResponse(
    request: () => Observable<HttpResponse<unknown>>,
    { isOrder, isOptional, survivesSignOut, outlivesSession }: RequestOptions = {},
  ): Observable<GenericResponse> {
    const session = this._session;
    const send: RequestFactory = () => {
      const wasOffline = !navigator.onLine;
      return defer(request).pipe(
        map(parseGenericResponse),
        catchError((failure: unknown) => this.parseHttpError(failure)),
        mergeMap((reply) => {
          const isLate = session !== this._session && !survivesSignOut;
          // What comes after its session must not be shown to the next client, or kept for them.
          if (!(reply instanceof HttpError)) return isLate && !outlivesSession ? EMPTY : of(reply);
          // A browser without a network has sent nothing. An error without a code would be a question.
          if (isOrder && wasOffline && reply.StatusCode === 0) reply.ErrorCode = '0';
          else if (isOrder && wasAnswerLost(reply)) throw unknownOutcome();
          // A late failure must neither end the next session nor wait for a retry in it.
          if (isLate) return EMPTY;
          throw reply;
        }),
      );
    };
    const handler = survivesSignOut ? null : this._errorHandler;
    const outcome = new ReplaySubject<GenericResponse>(1);
    send()
      .pipe(
        catchError((error: unknown) =>
          handler ? handler.handleError(error, send, isOptional) : throwError(() => error),
        ),
        map(withoutBankError),
        survivesSignOut ? identity : takeUntil(this._cut),
      )
      .subscribe(outcome);
    return outcome.asObservable();
  }

  /** Reads the error body of a failed request; a file's request gets even that as a file. */
  protected parseHttpError(failure: unknown): Observable<HttpError> {
    const body: unknown = failure instanceof HttpErrorResponse ? failure.error : null;
    return body instanceof Blob
      ? from(body.text()).pipe(map((text) => httpError(failure, parseJsonSafe(text))))
      : of(httpError(failure, parseJsonSafe(body)));
  }

  private _withBodyLocked(options: SentRequest): Observable<GenericResponse> {
    return this.wrapLockedRequest(() => this.withBodyRequest(options), this.getLockToken(options));
  }

  private _withoutBodyLocked(options: SentRequest): Observable<GenericResponse> {
    return this.wrapLockedRequest(
      () => this.withoutBodyRequest(options),
      this.getLockToken(options),
    );
  }

  private _typed<Data>(reply: Observable<GenericResponse>): Observable<GenericResponse<Data>> {
    return reply as Observable<GenericResponse<Data>>;
  }
}

interface ErrorBody {
  code?: string;
  errorCode?: string;
  detail?: string;
  errorText?: string;
  errorCodeText?: string;
}

function httpError(failure: unknown, body: unknown): HttpError {
  // The record, and the question for a code with it, may stand one level deeper.
  const inner = (body as { error?: unknown } | null)?.error;
  const source = ((typeof inner === 'object' && inner) || body || failure || {}) as ErrorBody;
  const error = new HttpError({
    errorCode: source.code || source.errorCode,
    errorText: source.detail || source.errorText,
  });
  error.checkConfirm(source);
  error.ErrorCodeText = source.errorCodeText;
  error.OriginError = failure;
  if (failure instanceof HttpErrorResponse) {
    error.StatusCode = failure.status;
    error.Headers = failure.headers;
    error.Url = failure.url;
  }
  return error;
}

/** The bank reports its errors inside good replies; the first code found in them counts. */
function withoutBankError(reply: GenericResponse): GenericResponse {
  const result = findObjectWithKey(reply.Data, 'ERRORCODE');
  if (!result || result['ERRORCODE'] === 0 || result['ERRORCODE'] === 1) return reply;
  throw refusal(result, result['ERRORMESSAGE'] || NoAnswerText, result['ERRORCODE']);
}
