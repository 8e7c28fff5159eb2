/*
 * Sends requests with the client's credentials and notes when the bank last answered. The
 * identifiers come from the session store's announcements. Both kinds of request meet in `_send`,
 * which adds the query, hands the inherited `handleResponse` a function that makes the call and,
 * on a reply, writes the time under a key derived from the session.
 */
import { inject, Service } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { writePlainKey } from '../storage/plain-keys';
import { SessionIdStoreService } from '../storage/session-id-store.service';
import { digestOf } from '../utils/digest-of';
import { HttpService } from './http.service';
import { RequestService } from './request.service';
import { appendQueryParams, prepareContent } from './request-content';
import { ContentType, GenericResponse, SentRequest } from './request-types';

/**
 * The bank's session is renewed by every call; the session timer reads under this key when that was.
 * Tabs share it as they share the session. Its few digits keep closed ones from filling the storage.
 */
export function loginTimeKey(sessionId: string): string {
  // A digest that counts as false, such as 0, adds nothing: the key is then plain `loginTime`.
  return `loginTime${digestOf(sessionId, 9973) || ''}`;
}

@Service()
export class AuthorizedRequestService extends RequestService {
  private readonly _http = inject(HttpService);
  private _customerId = '';
  private _sessionId = '';

  constructor() {
    super();
    inject(SessionIdStoreService).OnSession.subscribe((session) => {
      // An announcement without a session empties both identifiers.
      this._customerId = session?.CustomerId ?? '';
      this._sessionId = session?.SessionId ?? '';
    });
  }

  get CustomerId(): string {
    return this._customerId;
  }

  get SessionId(): string {
    return this._sessionId;
  }

  protected withoutBodyRequest(options: SentRequest): Observable<GenericResponse> {
    return this._send(options, options.contentType);
  }

  protected withBodyRequest(options: SentRequest): Observable<GenericResponse> {
    // JSON is the default only with a body; without one the caller's type is passed on, even when
    // undefined.
    const { data, contentType = ContentType.JSON } = options;
    return this._send(options, contentType, prepareContent(data, contentType));
  }

  private _send(
    options: SentRequest,
    contentType?: ContentType,
    body?: unknown,
  ): Observable<GenericResponse> {
    const url = appendQueryParams(options.url, options.params);
    // A failed request doesn't get to `tap`, so the noted time stays as it was.
    return this.handleResponse(
      () =>
        this._http
          .request(url, options.method, { ...options, body, contentType, withCredentials: true })
          .pipe(tap(() => writePlainKey(loginTimeKey(this._sessionId), String(Date.now())))),
      options,
    );
  }
}
