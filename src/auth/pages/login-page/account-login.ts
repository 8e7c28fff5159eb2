import { Component, DestroyRef, inject, Injector, output, signal } from '@angular/core';
import { viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, defer, EMPTY, map, Observable, switchMap } from 'rxjs';
import { GlobalErrorHandlerService } from '@bank/core/errors/global-error-handler.service';
import { isMissingCode, MissingCode } from '@bank/core/errors/missing-code.service';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { wayEnd } from '@bank/core/navigation/when-still-here';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { AppPreferencesService } from '@bank/core/storage/app-preferences.service';
import { CacheType, DataService } from '@bank/core/storage/data.service';
import { Keyboard } from '@bank/device/keyboard';
import { SelectButton } from '@bank/forms/pickers/select/select-button/select-button';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { LoginFormModel } from '../../model/login-form-model';
import { LoginType } from '../../model/login-model';
import { BankLogo } from '../../widgets/bank-logo/bank-logo';
import { AccountLoginFormComponent } from './account-login-form';

/** No part of the first load: the shell fetches it while the client types the password. */
const signInCode$ = defer(() => import('../../password-sign-in.service'));

/** Signs a client in by phone number or login name, with the password. */
@Component({
  selector: 'account-login',
  imports: [AccountLoginFormComponent, BankLogo, LoaderComponent, SelectButton, UiButtonComponent],
  templateUrl: './account-login.html',
  styleUrl: './account-login.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountLoginComponent {
  readonly success = output();

  protected readonly model = new LoginFormModel();
  protected readonly tab = signal(LoginType.phone);
  protected readonly tabs = [
    { Name: 'По номеру телефона', Value: LoginType.phone },
    { Name: 'По логину', Value: LoginType.login },
  ];
  protected readonly loading = busy();
  protected readonly isShowRecoveryButton = toSignal(this._offersRecovery());

  /** Unlike `loading`, it stays raised while the client types a code. */
  private readonly _isRunning = busy();
  private readonly _form = viewChild.required(AccountLoginFormComponent);
  private readonly _injector = inject(Injector);
  private readonly _preferences = inject(AppPreferencesService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _keyboard = inject(Keyboard);
  private readonly _errors = inject(GlobalErrorHandlerService);
  private readonly _events = inject(GlobalEventService);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _destroy = inject(DestroyRef);
  private readonly _missingCode = inject(MissingCode);

  constructor() {
    inject(DataService).removeType(CacheType.Personal);
    this.model.createDefault();
    this._setLastLogin();
  }

  changeTab(type: LoginType): void {
    this.tab.set(type);
    this.model.changeLoginType(type);
  }

  login(): void {
    if (this._isRunning()) return;
    this._form().readFields();
    if (!this.model.submitEnabled) {
      this.model.identity.Control.markAsTouched();
      this.model.Password.Control.markAsTouched();
      return;
    }
    this._keyboard.hide();
    const dto = this.model.toModel().toDto();
    const type = this.tab();
    signInCode$
      .pipe(
        this.loading.during(),
        switchMap(({ PasswordSignIn }) =>
          this._injector.get(PasswordSignIn).signIn(dto, type, this.loading),
        ),
        this._isRunning.during(),
        takeUntilDestroyed(this._destroy),
      )
      .subscribe({
        next: (admission) => {
          // The page may stay behind the next one: the password must not.
          this.model.Password.resetValue();
          if (admission === 'admitted') this._successCallback();
          else this._toSetNewPasswordPage();
        },
        error: (error: unknown) => {
          // Also when the bank has asked for a code, and only the dialog is missing.
          if (isMissingCode(error)) {
            // The page is loaded anew then.
            this._preferences.lastLogin = { login: dto.login, type };
            this._missingCode.tell();
          } else this._errors.handleError(HttpError.safeCast(error));
        },
      });
  }

  protected toRegistration(): void {
    this._leaveFor(this._platform.isMobile() ? '/account/register' : '/account/registration');
  }

  protected toRecovery(): void {
    this._leaveFor('/account/recovery');
  }

  /** This page stays beneath, and the client comes back to it with another password. */
  private _leaveFor(url: string): void {
    this.model.Password.resetValue();
    void this._router.navigateByUrl(url);
  }

  private _toSetNewPasswordPage(): void {
    void this._router.navigateByUrl('/account/set-new-password');
  }

  private _successCallback(): void {
    void this._modals.closeAll();
    this.success.emit();
    this._waitForNextPage();
    this._events.triggerEvent({ type: GlobalEventType.RefreshBanner });
  }

  /** On a slow connection it takes seconds, and the emptied form would look like a failure. */
  private _waitForNextPage(): void {
    if (!this._router.currentNavigation()) return;
    wayEnd(this._router).pipe(this.loading.during(), takeUntilDestroyed(this._destroy)).subscribe();
  }

  private _setLastLogin(): void {
    const { login, type } = this._preferences.lastLogin ?? {};
    this.changeTab(login && type === LoginType.login ? LoginType.login : LoginType.phone);
    if (login && type === this.tab()) this.model.identity.setValue(login, true, false);
  }

  private _offersRecovery(): Observable<boolean> {
    return inject(BankInfoService)
      .getBankInfo(true)
      .pipe(
        map(({ forgotPassword }) => Object.values(forgotPassword).some(Boolean)),
        catchError(() => EMPTY),
      );
  }
}
