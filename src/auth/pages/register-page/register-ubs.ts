/*
 * Takes a new client through two steps of one screen. The first sends a code to the phone, checks
 * it and looks the person up by the same phone; a suitable answer leaves a link in `_link` and
 * moves `step` to 2. The second cuts a secret out of that link, hands it to the biometric
 * identification, and carries the secret that comes back to `/ubs` in the query. Both steps share
 * `loading`, which keeps a second press from starting anything while a request is running.
 */
import { Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, defer, EMPTY, switchMap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { parseJsonSafe } from '@bank/core/utils/object-utils';
import { BiometricIdentification } from '@bank/device/biometric-identification';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { ConfirmationManagerService } from '@bank/operations/older-confirmation/confirmation-manager.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { UbsPhoneFormModel } from '../../model/ubs-phone-form-model';
import { FoundClient, UbsRegistrationService } from '../../ubs-registration.service';
import { UserService } from '../../user.service';
import { showNotice } from '../../widgets/register-notice/register-notice';
import { BrowserNotice, FOUND_NOTICES, IDENTIFICATION_FAILED } from './notices';
import { RegisterViewType } from './register-view-type';

/** Finds a new client by phone, and has the biometric system identify them. */
@Component({
  selector: 'account-register-ubs',
  imports: [
    AlertComponent,
    CheckboxControl,
    InAppBrowserDirective,
    LoaderComponent,
    TextControl,
    UiButtonComponent,
  ],
  templateUrl: './register-ubs.html',
  styles: `
    .register-ubs__more {
      display: inline-flex;
      align-items: center;
      min-height: 44px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--accent-strong);
      font: var(--type-body);
      cursor: pointer;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class AccountRegisterUbsComponent {
  readonly model = input.required<UbsPhoneFormModel>();
  readonly changeType = output<RegisterViewType>();

  private readonly _requests = inject(UbsRegistrationService);
  private readonly _user = inject(UserService);
  private readonly _codes = inject(ConfirmationManagerService);
  private readonly _identification = inject(BiometricIdentification);
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _destroyed = inject(DestroyRef);

  /**
   * Goes from 1 to 2 in `_goOn` alone, after `_link` is written, so the second step finds the link
   * of the person just looked up.
   */
  protected readonly step = signal<1 | 2>(1);
  protected readonly loading = busy();
  private _link = '';

  protected sendCode(): void {
    if (!this.model().isPhoneStepValid || this.loading()) return;
    // The form's number lacks the leading 7: 9001234567 is sent as 79001234567. The same string
    // serves the code, its confirmation and the lookup.
    const phone = `7${this.model().Phone.getValue() ?? ''}`;
    // A new client must find nothing of whoever was here before.
    this._user.resetUser();
    // Each request waits for the answer to the one before, and a failure skips the rest and
    // reaches the error dialog. The confirmation is the exception: its failure becomes an empty
    // stream, so no code is checked and no dialog opens.
    this._user
      .createSession()
      .pipe(
        switchMap(() => this._requests.sendDynamicCode(phone)),
        // It fails only when the client gives up.
        switchMap(() => this._codes.openOtpConfirm(phone).pipe(catchError(() => EMPTY))),
        switchMap((code) => this._requests.checkDynamicCode(code)),
        switchMap((verdict) => {
          // The verdict is compared as a string. Throwing here keeps a phone that is not confirmed
          // from being looked up.
          if (verdict !== '1') throw HttpError.create('Неверный код');
          return this._requests.findClient(phone);
        }),
        this.loading.during(),
        takeUntilDestroyed(this._destroyed),
      )
      .subscribe({
        // An undefined answer becomes an empty object, which `_goOn` treats as a failed lookup.
        next: (found = {}) => this._goOn(found),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  protected submit(): void {
    if (!this.model().isStatementStepValid || this.loading()) return;
    // `defer` calls `_identify` on subscription and turns its promise into a stream. Leaving the
    // screen cannot stop the promise, but it does keep a late result from navigating.
    defer(() => this._identify())
      .pipe(this.loading.during(), takeUntilDestroyed(this._destroyed))
      .subscribe({
        next: (res_secret) => void this._router.navigate(['/ubs'], { queryParams: { res_secret } }),
        // It may hold what the system knows of the person, so nobody logs it.
        error: () => this._modals.showError(IDENTIFICATION_FAILED),
      });
  }

  protected learnMoreAgree2(): void {
    showNotice(this._modals, BrowserNotice, 'full');
  }

  protected cancel(): void {
    this.changeType.emit(RegisterViewType.Choice);
  }

  private _goOn({ Result, Code, Link = '' }: FoundClient): void {
    if (Result === 1 && (Code === 0 || Code === 400)) {
      this._link = Link;
      this.step.set(2);
    } else {
      // With `Result` 1 and `Code` 5 the text is `FOUND_NOTICES[5]`, or the general failure if
      // there is none. A missing code is looked up as 0, and any other `Result` gets the general
      // failure.
      const Text = (Result === 1 && FOUND_NOTICES[Code ?? 0]) || IDENTIFICATION_FAILED;
      showNotice(this._modals, { Text });
    }
  }

  private async _identify(): Promise<string> {
    const settings = SettingsLoader.Instance.biometricSystem;
    // Takes what stands between the first and the second `=`: `page?key=abc` gives `abc`. A link
    // without `=` gives undefined and one that ends at it gives an empty string; the check below
    // refuses both.
    const secret = this._link.split('=').at(1);
    if (!settings || !secret) throw new Error('There is nothing to identify with');
    this._identification.set(settings.bankId);
    const answer = await this._identification.requestVerification(secret, settings);
    // The shape of the answer is not taken on trust: `secret` stays unknown until the next line
    // has found it to be a non-empty string.
    const result = (parseJsonSafe(answer) as { secret?: unknown } | null)?.secret;
    if (typeof result !== 'string' || !result) throw new Error('There is no result');
    return result;
  }
}
