import { inject, Service } from '@angular/core';
import { map, Observable, of, switchMap, tap } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { Tracker } from '@bank/core/info/tracker';
import { DeviceAuthType, PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { LoginService, LogonAnswer } from './login.service';
import { LoginDto } from './model/login-model';
import { UserCredentialsModel } from './model/user-credentials-model';
import { SessionTimeLifeService } from './session-time-life.service';
import { SignedInService } from './signed-in.service';
import { UserService } from './user.service';

/** What the bank wants answered before it lets the client in, if anything. */
export function confirmationOf(answer: LogonAnswer): ConfirmationRequest | undefined {
  return answer instanceof HttpError
    ? (answer.OTP ?? answer.SecretWord ?? answer.OTPAddress)
    : undefined;
}

/** The steps of every sign-in, by password, PIN or biometrics, in their order. */
@Service()
export class SignInSequence {
  private readonly _user = inject(UserService);
  private readonly _login = inject(LoginService);
  private readonly _timer = inject(SessionTimeLifeService);
  private readonly _signedIn = inject(SignedInService);
  private readonly _dictionary = inject(ErrorDictionaryService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _preferences = inject(AppPreferencesService);
  private readonly _events = inject(GlobalEventService);
  private readonly _tracker = inject(Tracker);

  /** A new session; its error texts load beside the next steps. */
  openSession(): Observable<string> {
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
      switchMap((answer) => {
        const reply = answer instanceof HttpError ? undefined : answer.Data?.data?.response;
        const deviceId = reply?.mcp?.Body?.ActionRs?.ActionResult?.DeviceId;
        return this._keepDevice(dto.login, deviceId).pipe(map(() => answer));
      }),
    );
  }

  /** Reads who has signed in, and makes the sign-in count. */
  finish(): Observable<UserCredentialsModel> {
    return this._user.getUserInfo().pipe(
      tap(({ CustomerId }) => {
        this._tracker.setUserId(CustomerId);
        this._signedIn.complete();
        this._events.authorizationEvent();
      }),
    );
  }

  /** After a sign-in that came to nothing there is no session to warn about. */
  giveUp(): void {
    if (!this._signedIn.isSignedIn) this._timer.stopTimer();
  }

  private _keepDevice(login: string, deviceId?: string): Observable<void> {
    return deviceId ? this._preferences.setDeviceIdByLogin(login, deviceId) : of(undefined);
  }
}
