import { inject, Service } from '@angular/core';
import {
  catchError,
  forkJoin,
  fromEvent,
  map,
  Observable,
  share,
  shareReplay,
  Subject,
  take,
  takeWhile,
  tap,
} from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { writePlainKey } from './plain-keys';
import { SecureStorageService } from './secure-storage.service';

/** What every authorised call carries. */
export interface SessionRecord {
  CustomerId: string | null;
  SessionId: string | null;
}

/** Plain keys of local storage, read by the application's other tabs. */
const TAB_SESSION = 'tabSession';
const MULTI_TAB = 'multitab';

/** Keeps the identifiers of the server's session and of the signed-in client. */
@Service()
export class SessionIdStoreService {
  static readonly SESSION_ID_STORAGE_KEY = 'SESSION_ID_STORAGE_KEY';
  static readonly CUSTOMER_ID_STORAGE_KEY = 'CUSTOMER_ID_STORAGE_KEY';

  private readonly _storage = inject(SecureStorageService);
  private readonly _events = inject(GlobalEventService);
  private readonly _session = new Subject<SessionRecord | null>();
  private _sessionId: string | null = null;
  private _customerId: string | null = null;

  /** Every later change; null when there is no session. */
  readonly OnSession = this._session.asObservable();

  constructor() {
    onSessionEnd(() => this.clear(), 'client');
  }

  getSessionId(): Observable<string | null> {
    return this._storage.get<string>(SessionIdStoreService.SESSION_ID_STORAGE_KEY).pipe(
      tap((id) => (this._sessionId = id)),
      catchError(plainError),
    );
  }

  getCustomerId(): Observable<string | null> {
    return this._storage
      .get<string>(SessionIdStoreService.CUSTOMER_ID_STORAGE_KEY)
      .pipe(tap((id) => (this._customerId = id)));
  }

  /** Reads both identifiers and announces them. */
  getSession(): Observable<SessionRecord | null> {
    return forkJoin([this.getSessionId().pipe(take(1)), this.getCustomerId().pipe(take(1))]).pipe(
      map(() => this._announce()),
      catchError(plainError),
    );
  }

  /** Stores at once; the stream tells when the identifier counts. */
  setSessionId(id: string | null): Observable<unknown> {
    const stored = this._storage.set(SessionIdStoreService.SESSION_ID_STORAGE_KEY, id).pipe(
      tap(() => {
        this._sessionId = id;
        this._announce();
      }),
      shareReplay(1),
    );
    stored.subscribe({ error: log });
    return stored;
  }

  /** From now on requests carry it. It serves this page alone: no reload and no duplicated tab goes on with it. */
  useSession(id: string): void {
    this._sessionId = id;
    this._announce();
  }

  /** Once its client is admitted: a browser lets in whoever finds a stored session. */
  keepSession(): Observable<unknown> {
    return this.setSessionId(this._sessionId);
  }

  /** The identifier counts once the caller's stream has delivered. */
  setCustomerId(id: string | null): Observable<unknown> {
    return this._storage.set(SessionIdStoreService.CUSTOMER_ID_STORAGE_KEY, id).pipe(
      tap(() => {
        this._customerId = id;
        this._announce();
      }),
    );
  }

  /** No request carries the identifiers any more, however long the store takes to drop them. */
  clear(): void {
    this._sessionId = this._customerId = null;
    this._announce();
    const { SESSION_ID_STORAGE_KEY, CUSTOMER_ID_STORAGE_KEY } = SessionIdStoreService;
    for (const key of [SESSION_ID_STORAGE_KEY, CUSTOMER_ID_STORAGE_KEY])
      this._storage.set(key, null).subscribe({ error: log });
  }

  /**
   * Whether a session exists: true for a signed-in client. Without one it answers null and announces
   * that nobody is signed in, or just false when told not to.
   */
  isAnonymous(announce = true): Observable<boolean | null> {
    return this.getSession().pipe(
      map((session) => {
        if (session) return true;
        if (!announce) return false;
        this._events.unauthorizationEvent();
        return null;
      }),
    );
  }

  /** Tells whether another tab already holds the application, and answers tabs opened later. */
  checkMultiTab(): Observable<boolean> {
    writePlainKey(TAB_SESSION, String(Math.floor(Math.random() * 1_000_000)));
    const reports = fromEvent<StorageEvent>(window, 'storage').pipe(
      map(({ key, newValue }) => {
        if (key === TAB_SESSION && newValue !== null) writePlainKey(MULTI_TAB, newValue);
        if (key !== MULTI_TAB || !newValue) return false;
        writePlainKey(TAB_SESSION, newValue);
        writePlainKey(MULTI_TAB, null);
        return true;
      }),
      takeWhile((isSecond) => !isSecond, true),
      share(),
    );
    // Later tabs get their answer whether or not the caller listens.
    reports.subscribe();
    return reports;
  }

  private _announce(): SessionRecord | null {
    const session =
      this._sessionId || this._customerId
        ? { CustomerId: this._customerId, SessionId: this._sessionId }
        : null;
    this._session.next(session);
    return session;
  }
}

function plainError(error: unknown): never {
  const { ErrorText, message } = (error ?? {}) as { ErrorText?: string; message?: string };
  throw new Error(ErrorText ?? message ?? String(error));
}
