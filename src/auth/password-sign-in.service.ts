/*
 * Signs a client in by password as one chain: clear the user, open a session, keep the
 * credentials, log on, confirm, and finish if admitted. `SignInSequence` does the steps and runs
 * the chain as a whole; this class sets their order and says when `loading` is raised.
 */
import { inject, Service } from '@angular/core';
import { map, Observable, of, switchMap, tap } from 'rxjs';
import { DeviceAuthType } from '@bank/core/platform/platform-mobile.service';
import { Busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { LogonAnswer } from './login.service';
import { LoginDto, LoginType } from './model/login-model';
import { Admission, SignInSequence } from './sign-in-sequence.service';
import { UserService } from './user.service';

/** The sign-in by password: it starts from nothing, and stores what later sign-ins by PIN replay. */
@Service()
export class PasswordSignIn {
  private readonly _sequence = inject(SignInSequence);
  private readonly _user = inject(UserService);
  private readonly _preferences = inject(AppPreferencesService);

  /** `loading` is raised while the bank is waited for, not while the client types a code. */
  signIn(dto: LoginDto, type: LoginType, loading: Busy): Observable<Admission> {
    this._user.resetUser();
    // `during` covers the log-on and the finish separately. Confirmation lies between them and
    // gets `loading` itself, because it includes the time the client spends typing. Any outcome
    // but `admitted` is passed on without finishing.
    const steps$ = this._logOn(dto, type).pipe(
      loading.during(),
      switchMap((answer) =>
        this._sequence.confirm(dto.login, answer, { hideActionsOnError: true }, loading),
      ),
      switchMap((admission) =>
        admission === 'admitted'
          ? this._sequence.finish().pipe(
              loading.during(),
              map(() => admission),
            )
          : of(admission),
      ),
    );
    return this._sequence.run(steps$);
  }

  private _logOn(dto: LoginDto, type: LoginType): Observable<LogonAnswer> {
    return this._sequence.openSession().pipe(
      switchMap(() => this._user.setUserCredentials({ Login: dto.login, Password: dto.password })),
      switchMap(() => this._sequence.logOn(dto, DeviceAuthType.Login)),
      tap(() => (this._preferences.lastLogin = { login: dto.login, type })),
      switchMap((answer) => {
        // An `HttpError` can arrive here as an ordinary value, not a failure of the stream. One
        // that carries a `SecretWord` sets the flag; any other answer stores false, and the answer
        // itself goes on unchanged.
        const IsCodeWordAuth = answer instanceof HttpError && !!answer.SecretWord;
        return this._user.setUserCredentials({ IsCodeWordAuth }).pipe(map(() => answer));
      }),
    );
  }
}
