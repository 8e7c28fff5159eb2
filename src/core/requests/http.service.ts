import { HttpClient, HttpErrorResponse, HttpHeaders, HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, filter, identity, Observable, of, takeUntil, throwError, timeout } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { log } from '../diagnostics/log';
import { GlobalEventService } from '../events/global-event.service';
import { DOCUMENT_PATIENCE, GIVE_UP_AFTER } from '../reactive/patience';
import { newGuid } from '../utils/values';
import { EndpointConfig } from './endpoint-config';
import { isXml } from './request-content';
import { ContentType, HttpMethod, RequestOptions } from './request-types';

/** Without a `contentType` or a header of that name the body is a form. */
export interface SendOptions extends RequestOptions {
  body?: unknown;
  withCredentials?: boolean;
}

/**
 * Sends single requests and delivers their final reply. A read ends when nothing has come of it for
 * so long that nobody would wait any more; an order is waited for, since it may have been carried
 * out. On a phone, sign-out cuts those in flight.
 */
@Service()
export class HttpService {
  private readonly _http = inject(HttpClient);
  private readonly _events = inject(GlobalEventService);
  private readonly _isPhone = inject(DeviceFacts).isPhone;

  request(
    url: string,
    method: HttpMethod,
    options: SendOptions,
  ): Observable<HttpResponse<unknown>> {
    const { body, responseType = 'json', withCredentials, survivesSignOut } = options;
    const patience = options.isDocument ? DOCUMENT_PATIENCE : GIVE_UP_AFTER;
    // What a server in between says when it has waited in vain.
    const gaveUp = new HttpErrorResponse({ status: 504, url });
    return this._http
      .request(method, url, {
        body,
        headers: withOrderKey(withContentType(options), options),
        // The reply's type follows this value; its reader knows which one it asked for.
        responseType: responseType as 'json',
        withCredentials,
        observe: 'events',
        reportProgress: true,
      })
      .pipe(
        // A large reply that is still coming in is no silence.
        options.isOrder
          ? identity
          : timeout({ each: patience, with: () => throwError(() => gaveUp) }),
        filter((event) => event instanceof HttpResponse),
        catchError((failure: unknown) => {
          const xml = xmlReply(failure);
          if (xml) return of(xml);
          this._note(method, url, failure);
          throw failure;
        }),
        this._isPhone && !survivesSignOut ? takeUntil(this._events.onUnauthorization()) : identity,
      );
  }

  private _note(method: HttpMethod, url: string, failure: unknown): void {
    const [address] = url.split('?');
    if (!this._isPhone || address.endsWith('ping')) return;
    const path = address.replace(EndpointConfig.ClientRestPath, '/');
    log({ [`ERROR_${method.toLowerCase()}`]: [path, (failure as HttpErrorResponse).status] });
  }
}

/** An empty type leaves it to the HTTP client to name the body. */
function withContentType({ headers = new HttpHeaders(), contentType }: SendOptions): HttpHeaders {
  const type = convertContentType(contentType ?? ContentType.FormUrlEncoded);
  return headers.has('Content-Type') || !type ? headers : headers.set('Content-Type', type);
}

/**
 * A browser whose connection breaks sends a request again by itself, and no page can forbid it: by
 * the key the bank knows an order that it has had already.
 */
function withOrderKey(headers: HttpHeaders, { isOrder }: SendOptions): HttpHeaders {
  return isOrder ? headers.set('Idempotency-Key', newGuid()) : headers;
}

function convertContentType(contentType: ContentType): string {
  switch (contentType) {
    case ContentType.JSON:
      return 'application/json';
    case ContentType.FormUrlEncoded:
      return 'application/x-www-form-urlencoded';
    case ContentType.Text:
      return 'text';
    default:
      // The boundary of a multipart body is known to the HTTP client alone.
      return '';
  }
}

/** The HTTP client takes an XML reply for a broken JSON one, but keeps its text. */
function xmlReply(failure: unknown): HttpResponse<unknown> | null {
  if (!(failure instanceof HttpErrorResponse) || failure.status >= 300) return null;
  const { error, headers, status, url } = failure;
  const { text } = (error ?? {}) as { text?: string };
  return text && isXml(headers)
    ? new HttpResponse({ body: text, headers, status, url: url ?? undefined })
    : null;
}
