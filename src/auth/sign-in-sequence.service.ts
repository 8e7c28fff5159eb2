import { inject, Injector, Service } from '@angular/core';
import { catchError, concat, defer, EMPTY, filter, finalize, map, Observable, of } from 'rxjs';
import { switchMap, tap, throwError } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { DeviceAuthType, PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { busy } from '@bank/core/reactive/busy';
import { endedSessions } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { Tracker } from '@bank/core/statistics/tracker';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import type { OtpConfirmationConfig } from '@bank/operations/otp/otp-confirmation-config';
import { OTP_CONFIRMATION_MODULE_OPTIONS } from '@bank/operations/otp/otp-confirmation-options';
import { LoginService, LogonAnswer } from './login.service';
import { LoginDto } from './model/login-model';
import { UserCredentialsModel } from './model/user-credentials-model';
import { SessionTimeLifeService } from './session-time-life.service';
import { SignedInService } from './signed-in.service';
import { UserService } from './user.service';

/** The bank has let the client in, or wants them to choose a password of their own first. */
export type Admission = 'admitted' | 'password-not-set';

/** The steps of every sign-in, by password, PIN or biometrics, in their order. */
@Service()
export class SignInSequence {
  /** The latest sign-in has ended with the question for a new password. */
  needsPassword = false;

  private readonly _user = inject(UserService);
  private readonly _login = inject(LoginService);
  private readonly _session = inject(SessionIdStoreService);
  private readonly _timer = inject(SessionTimeLifeService);
  private readonly _signedIn = inject(SignedInService);
  private readonly _dictionary = inject(ErrorDictionaryService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _preferences = inject(AppPreferencesService);
  private readonly _events = inject(GlobalEventService);
  private readonly _tracker = inject(Tracker);
  private readonly _injector = inject(Injector);
  private readonly _dialogs = inject(OTP_CONFIRMATION_MODULE_OPTIONS);

  /** A new session; its error texts load beside the next steps. */
  openSession(): Observable<string> {
    this.needsPassword = false;
    return this._user.createSession().pipe(tap((id) => this._dictionary.initialize(id)));
  }

  /** Starts the session's timer and presents the credentials. */
  logOn(dto: LoginDto, way: DeviceAuthType): Observable<LogonAnswer> {
    return this._timer.setupTimer().pipe(
      switchMap(() => this._preferences.getDeviceIdByLogin(dto.login)),
      switchMap((deviceId) => {
        this._platform.DeviceAuthTypes = way;
        return this._login.login(dto, this._platform.getDeviceExtendInfoString(), deviceId);
      }),
      catchError((error: HttpError) => this._dictionary.explained(error)),
      switchMap((answer) => {
        const reply = answer instanceof HttpError ? undefined : answer.Data?.data?.response;
        const deviceId = reply?.mcp?.Body?.ActionRs?.ActionResult?.DeviceId;
        return this._keepDevice(dto.login, deviceId).pipe(map(() => answer));
      }),
    );
  }

  /**
   * Has the client answer what the bank asks, if anything. Ends without a value when the client
   * gives up, and fails with an answer that neither admits nor asks. `loading` is raised until the
   * dialog has come: on a slow connection that takes seconds.
   */
  confirm(
    login: string,
    answer: LogonAnswer,
    config: OtpConfirmationConfig,
    loading = busy(),
  ): Observable<Admission> {
    if (!(answer instanceof HttpError)) return of('admitted');
    const request = answer.OTP ?? answer.SecretWord ?? answer.OTPAddress;
    if (!request) return throwError(() => answer);
    // Nobody is in yet: a warning of the session's end would only take the dialog's place.
    this._timer.stopTimer();
    return defer(() =>
      Promise.all([
        import('@bank/operations/otp/otp-confirmation-manager.service'),
        this._dialogs.Component(),
      ]),
    ).pipe(
      loading.during(),
      switchMap(([{ OtpConfirmationManagerService }]) =>
        this._injector
          .get(OtpConfirmationManagerService)
          .openOtpConfirm(request, { ...config, autoConfirm: true }),
      ),
      filter(({ Success }) => !!Success),
      tap(({ isUndefinedSecretCode }) => (this.needsPassword = !!isUndefinedSecretCode)),
      switchMap(({ response, newPassword }) =>
        this.needsPassword
          ? of('password-not-set' as const)
          : this._keepPassword(newPassword).pipe(
              switchMap(() => this._keepDevice(login, response?.DeviceId)),
              map(() => 'admitted' as const),
            ),
      ),
    );
  }

  /** Reads who has signed in, and makes the sign-in count. */
  finish(): Observable<UserCredentialsModel> {
    return this._user.getUserInfo().pipe(
      switchMap((info) => this._session.keepSession().pipe(map(() => info))),
      tap(({ CustomerId }) => {
        this._tracker.setUserId(CustomerId);
        this._signedIn.complete();
        this._timer.setTimer();
        this._events.authorizationEvent();
      }),
    );
  }

  /**
   * Follows the steps however they end. Calls in a session that the bank has lost just end: without a
   * word, the client would take the button for a broken one.
   */
  run<T>(steps$: Observable<T>): Observable<T> {
    const sessions = endedSessions();
    const lost$ = defer(() => {
      if (endedSessions() === sessions) return EMPTY;
      throw HttpError.create('Банк прервал вход. Попробуйте ещё раз');
    });
    return concat(steps$, lost$).pipe(
      // After a sign-in that came to nothing there is no session to warn about.
      finalize(() => this._signedIn.isSignedIn || this._timer.stopTimer()),
    );
  }

  /** The next sign-in by PIN would repeat the one that has run out. */
  private _keepPassword(Password?: string): Observable<unknown> {
    return Password ? this._user.setUserCredentials({ Password }) : of(null);
  }

  private _keepDevice(login: string, deviceId?: string): Observable<void> {
    return deviceId ? this._preferences.setDeviceIdByLogin(login, deviceId) : of(undefined);
  }
}
