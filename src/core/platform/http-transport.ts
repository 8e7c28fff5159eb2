import {
  FetchBackend,
  HttpBackend,
  HttpErrorResponse,
  HttpEvent,
  HttpHeaders,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Provider, Service } from '@angular/core';
import { catchError, map, Observable } from 'rxjs';
import { busy } from '@bank/core/reactive/busy';
import { NativeHttp, NativeRequest } from '@bank/device/native-http';

/** Sends requests to servers through the phone's own HTTP client, everything else through the web view's. */
@Service()
export class HttpTransport implements HttpBackend {
  /** Raised while any request is on its way. */
  readonly inFlight = busy();
  private readonly _webView = inject(FetchBackend);
  private readonly _phone = inject(NativeHttp);
  /** Kept from the moment the page goes until the browser brings it back, if it ever does. */
  private _pageShown?: Promise<unknown>;

  constructor() {
    const wait = () =>
      (this._pageShown = new Promise((shown) =>
        addEventListener('pageshow', shown, { once: true }),
      ));
    // Before all other listeners: the browser breaks its requests off between two of them.
    addEventListener('pagehide', wait, true);
  }

  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    const send = (asked: HttpRequest<unknown>): Observable<HttpEvent<unknown>> =>
      this._phone.serves(asked.url) ? this._sendByPhone(asked) : this._sendByWebView(asked);
    if (request.responseType !== 'json') return send(request).pipe(this.inFlight.during());
    // JSON is read here, for both clients alike: a reply in another form keeps its text for callers.
    return send(request.clone({ responseType: 'text' })).pipe(
      map(readJson),
      catchError((failure: unknown) => {
        throw readJsonFailure(failure);
      }),
      this.inFlight.during(),
    );
  }

  /** A page that goes hears of no failure: what it has sent may well be answered. */
  private _sendByWebView(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return this._webView.handle(request).pipe(
      catchError(async (failure: unknown) => {
        await this._pageShown;
        throw failure;
      }),
    );
  }

  private _sendByPhone(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return new Observable((caller) => {
      const cut = new AbortController();
      this._phone.send(nativeRequest(request), cut.signal).then(
        ({ status, url, headers, body }) => {
          const head = { status, url, headers: new HttpHeaders(headers) };
          if (status < 200 || status >= 300) {
            return caller.error(new HttpErrorResponse({ ...head, error: body }));
          }
          caller.next(new HttpResponse({ ...head, body }));
          caller.complete();
        },
        (error: unknown) => caller.error(new HttpErrorResponse({ error, url: request.url })),
      );
      return () => cut.abort();
    });
  }
}

/** To be listed after `provideHttpClient()`. */
export function provideHttpTransport(): Provider {
  return { provide: HttpBackend, useExisting: HttpTransport };
}

function nativeRequest(request: HttpRequest<unknown>): NativeRequest {
  const headers = Object.fromEntries(
    request.headers.keys().map((name) => [name, request.headers.getAll(name)?.join(',') ?? '']),
  );
  const contentType = request.detectContentTypeHeader();
  if (!request.headers.has('Accept')) headers['Accept'] = 'application/json, text/plain, */*';
  if (!request.headers.has('Content-Type') && contentType) headers['Content-Type'] = contentType;
  return {
    url: request.urlWithParams,
    method: request.method,
    headers,
    body: request.serializeBody(),
    responseType: request.responseType,
    withCredentials: request.withCredentials,
  };
}

function readJson(event: HttpEvent<unknown>): HttpEvent<unknown> {
  if (!(event instanceof HttpResponse) || typeof event.body !== 'string') return event;
  const text = event.body;
  try {
    return event.clone({ body: text === '' ? null : (JSON.parse(text) as unknown) });
  } catch (error) {
    const { headers, status } = event;
    throw new HttpErrorResponse({ error: { error, text }, headers, status, url: event.url ?? '' });
  }
}

function readJsonFailure(failure: unknown): unknown {
  if (!(failure instanceof HttpErrorResponse) || typeof failure.error !== 'string') return failure;
  try {
    const { headers, status, url } = failure;
    return new HttpErrorResponse({
      error: JSON.parse(failure.error),
      headers,
      status,
      url: url ?? '',
    });
  } catch {
    return failure;
  }
}
