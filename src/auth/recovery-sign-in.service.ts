import { inject, Service } from '@angular/core';
import { catchError, filter, map, Observable, of, switchMap, throwError } from 'rxjs';
import { ErrorDictionaryService } from '@bank/core/errors/error-dictionary.service';
import { DeviceAuthType, PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { OtpConfirmationManagerService } from '@bank/operations/otp/otp-confirmation-manager.service';
import { AccountRecoveryService, ClientIndentResult } from './account-recovery.service';
import type { AccessRecoveryModel } from './model/access-models';
import { SignInSequence } from './sign-in-sequence.service';
import { UserService } from './user.service';

/**
 * The sign-in with the shared password, which opens nothing but the choice of an own one: no timer
 * starts, and nobody counts as signed in.
 */
@Service()
export class RecoverySignIn {
  private readonly _dictionary = inject(ErrorDictionaryService);
  private readonly _codes = inject(OtpConfirmationManagerService);
  private readonly _requests = inject(AccountRecoveryService);
  private readonly _sequence = inject(SignInSequence);
  private readonly _user = inject(UserService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _preferences = inject(AppPreferencesService);

  /** Starts from nothing: the new password must not get into the record of whoever was here before. */
  identify(client: AccessRecoveryModel): Observable<ClientIndentResult> {
    // Without the shared password a reset would leave the client with none at all.
    if (!SettingsLoader.Instance.stubs?.recovery) {
      return throwError(() => HttpError.create(NoAnswerText));
    }
    this._user.resetUser();
    return this._sequence.openSession().pipe(switchMap(() => this._requests.clientIndent(client)));
  }

  /**
   * Signs in under the login that the bank has named. Delivers once a password may be chosen, and
   * just ends when the client has not confirmed.
   */
  enter(
    login: string,
    { loginId }: AccessRecoveryModel,
    transferType: 'Восстановление пароля' | 'Регистрация',
  ): Observable<true> {
    return this._preferences.getDeviceIdByLogin(loginId).pipe(
      switchMap((deviceId) => {
        this._platform.DeviceAuthTypes = DeviceAuthType.Login;
        return this._requests.doLogon(
          { login },
          this._platform.getDeviceExtendInfoString(),
          deviceId,
        );
      }),
      catchError((error: HttpError) => this._dictionary.explained(error)),
      switchMap((answer) => {
        if (!answer) return of(true as const);
        const request = answer.OTP ?? answer.OTPAddress ?? answer.SecretWord;
        if (!request) {
          answer.ErrorText ||= NoAnswerText;
          throw answer;
        }
        return this._codes.openOtpConfirm(request, { transferType, hideActionsOnError: true }).pipe(
          // A closed dialog and a refusal deliver the model, too.
          filter(({ Success }) => !!Success),
          map(() => true as const),
        );
      }),
    );
  }
}
