/*
 * Runs two steps on one page: prove() first and, once it delivers, the password form whose sending
 * is inherited. One signal picks the step, and submit and the button's state both follow it.
 */
import { Directive, signal } from '@angular/core';
import { Observable, takeUntil } from 'rxjs';
import { busy } from '@bank/core/reactive/busy';
import { NewPasswordPageBase } from './new-password-page-base';

/** Recovery and registration: the client proves who they are, and then chooses a password. */
@Directive()
export abstract class ProofPageBase extends NewPasswordPageBase {
  protected readonly showSetPasswordForm = signal(false);
  protected readonly isProving = busy();
  private _hasBegun = false;

  protected override get hasSession(): boolean {
    return this._hasBegun;
  }

  protected get submitButtonEnabled(): boolean {
    return this.showSetPasswordForm() ? this.canSetPassword : this.canProve;
  }

  protected get loading(): boolean {
    return this.isProving() || this.setting.isBusy();
  }

  protected override submit(): void {
    if (this.showSetPasswordForm()) this.setNewPassword();
    else this.resetPassword();
  }

  protected resetPassword(): void {
    // Enter in a field reaches this without the button, so its conditions are checked again here.
    if (!this.canProve || this.isProving()) return;
    // Set before the request and never taken back, so leaving during or after a failed proof also
    // clears the session store.
    this._hasBegun = true;
    this.prove()
      .pipe(this.isProving.during(), takeUntil(this.left$))
      .subscribe({
        next: () => this.showSetPasswordForm.set(true),
        error: (error: unknown) => this.showError(error, 'Повторите попытку.'),
      });
  }

  protected abstract get canProve(): boolean;

  /** Delivers once the bank has let the client in. */
  protected abstract prove(): Observable<true>;
}
