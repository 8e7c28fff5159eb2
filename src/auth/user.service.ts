import { DOCUMENT, inject, Service } from '@angular/core';
import { BehaviorSubject, catchError, defer, EMPTY, map, Observable, of } from 'rxjs';
import { switchMap, tap, timeout } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { orElse } from '@bank/core/reactive/or-else';
import { onSessionEnd, SessionEnds } from '@bank/core/reactive/session-end';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { HttpError } from '@bank/core/requests/http-error';
import { DataService } from '@bank/core/storage/data.service';
import { SecureStorageError } from '@bank/core/storage/secure-storage-error';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { AccessRequests } from './access-requests';
import { GET_USER_INFO, LoginService, LogonAnswer } from './login.service';
import { LoginDto } from './model/login-model';
import { SecurityOptions } from './model/security-options';
import { NoInformationText } from './model/sign-in-texts';
import { parseUserAgent } from './model/user-agent';
import { UserCredentials, UserCredentialsModel } from './model/user-credentials-model';

/** For so many ms a sign-in waits until the bank has noted the phone's time zone. */
const PATIENCE = 5000;

interface NewSession {
  data?: { response?: { sessionId?: string } };
}

/**
 * The way to the client for every screen. This class opens, identifies and closes the session; the
 * requests about the client stand in those that it extends.
 */
@Service()
export class UserService extends AccessRequests {
  /** Null until the session has named its client. */
  readonly userInfo$ = new BehaviorSubject<UserCredentialsModel | null>(null);
  readonly _userInfo$ = this.userInfo$.asObservable();

  private readonly _login = inject(LoginService);
  private readonly _session = inject(SessionIdStoreService);
  private readonly _events = inject(GlobalEventService);
  private readonly _ends = inject(SessionEnds);
  private readonly _cache = inject(DataService);
  private readonly _document = inject(DOCUMENT);

  constructor() {
    super();
    onSessionEnd(() => {
      sessionStorage.removeItem(GET_USER_INFO);
      this.userInfo$.next(null);
    });
    onSessionEnd(() => {
      sessionStorage.clear();
      this.deleteAllCoockies();
    }, 'client');
  }

  /** Opens a session at the bank; every request carries it by the time this answers. */
  createSession(withTimeOffset = true): Observable<string> {
    // Reading waits for a clearing of the store that is still under way, which would take the new session along.
    return this.storage.get().pipe(
      catchError((error: unknown) => {
        if (!(error instanceof SecureStorageError)) throw error;
        throw HttpError.create(SecurityOptions.Instance.Mobile.WarningPinMessage);
      }),
      switchMap(() => this._session.getSession()),
      switchMap(() =>
        this.bank.exchange<NewSession>(
          { module: ApiModule.User, action: ApiAction.CreateSession, sessionId: undefined },
          { token: ApiAction.CreateSession },
        ),
      ),
      switchMap(({ Data }) => {
        const id = Data?.data?.response?.sessionId;
        if (!id) throw HttpError.create(NoInformationText);
        this._session.useSession(id);
        const offset = -new Date().getTimezoneOffset();
        const told$ = withTimeOffset ? this.saveClientTimeOffset(offset, id) : of(null);
        return told$.pipe(map(() => id));
      }),
    );
  }

  /** The minutes are positive east of Greenwich. Whatever the bank answers, the sign-in goes on. */
  saveClientTimeOffset(minutes: number, sessionId: string): Observable<null> {
    return this.bank
      .exchange(
        {
          module: ApiModule.Services,
          action: ApiAction.SaveClientTimeOffset,
          sessionId,
          clientTimeOffsetInMinutes: minutes,
        },
        { isOptional: true },
      )
      .pipe(
        map(() => null),
        timeout(PATIENCE),
        orElse(null),
      );
  }

  switchDevice(): number {
    return this._login.switchDevice();
  }

  /** Like `login` of `LoginService`, and the user information is published. */
  login(dto: LoginDto, deviceInfo?: string, storedDeviceId?: string): Observable<LogonAnswer> {
    const isDesktop = parseUserAgent().kind === 'desktop';
    return this._login
      .login(dto, isDesktop ? undefined : deviceInfo, storedDeviceId)
      .pipe(
        switchMap((answer) =>
          answer instanceof HttpError ? of(answer) : this.getUserInfo().pipe(map(() => answer)),
        ),
      );
  }

  /** Who is signed in. `force` passes over the copy that outlasts a reload of the page. */
  getUserInfo(force = false, sessionId?: string): Observable<UserCredentialsModel> {
    return defer(() => {
      const copy = force ? null : sessionStorage.getItem(GET_USER_INFO);
      if (!copy) return this._login.getUserInfo(sessionId);
      const info = this.userInfo$.value ?? (JSON.parse(copy) as UserCredentialsModel);
      if (this.bank.CustomerId) return of(info);
      return this._session.setCustomerId(info.CustomerId).pipe(map(() => info));
    }).pipe(
      tap((info) => {
        if (info === this.userInfo$.value) return;
        try {
          sessionStorage.setItem(GET_USER_INFO, JSON.stringify(info));
        } catch {
          // The client's picture may be too large: after a reload the bank is asked again.
          sessionStorage.removeItem(GET_USER_INFO);
        }
        this.userInfo$.next(info);
      }),
    );
  }

  /** Makes the next `getUserInfo(true)` ask the bank. */
  resetUserInfo(): void {
    this._cache.dataChange(GET_USER_INFO);
  }

  getUserCredentials(): Observable<UserCredentials | null> {
    return this.storage.get();
  }

  setUserCredentials(partial: UserCredentials): Observable<unknown> {
    return this.storage.update(partial);
  }

  /**
   * Ends the session at the bank and forgets the client at once, whether or not anybody listens.
   * `WayOut` leads to the sign-in, once all requests are cut: opened earlier, that would lose its own.
   * The stream brings the bank's reply, or just ends when there is none.
   */
  logout(): Observable<unknown> {
    this._events.unauthorizationEvent();
    const reply = this.requests.SessionId
      ? this.bank.exchange(
          { module: ApiModule.User, action: ApiAction.DoLogout },
          { survivesSignOut: true },
        )
      : EMPTY;
    this.resetUser(true);
    return reply.pipe(
      map(({ Data }) => Data),
      catchError(() => EMPTY),
    );
  }

  /** Forgets everything about the client on this device; `full` also cuts the requests in flight. */
  resetUser(full = false): void {
    this._ends.end('client');
    // Afterwards: an order that is cut before would count as given up by the client.
    if (full) this.requests.unsub();
    this.storage.setIsNotShownUpdateMessage();
  }

  deleteAllCoockies(): void {
    for (const cookie of this._document.cookie.split(';')) {
      const name = cookie.split('=')[0].trim();
      if (!name) continue;
      // A cookie is replaced only under its own path: the page's, or the site's.
      const expired = `${name}=;expires=Thu, 01 Jan 1970 00:00:00 GMT`;
      this._document.cookie = expired;
      this._document.cookie = `${expired};path=/`;
    }
  }
}
