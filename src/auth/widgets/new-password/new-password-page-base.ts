import { DestroyRef, Directive, inject, viewChild } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, fromEvent, merge, Observable, Subject, take } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { NoAnswerText } from '@bank/core/requests/base-request.service';
import { HttpError } from '@bank/core/requests/http-error';
import { UnknownOutcomeLead } from '@bank/core/requests/lost-answer';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { orderGuard } from '@bank/operations/order-guard';
import { PasswordChangeFormModel } from '../../model/password-change-form-model';
import { tellSessionEnd } from '../../tell-session-end';
import { UserService } from '../../user.service';
import {
  AccountErrorModalComponent,
  AccountSuccessModalComponent,
  showAccountModal,
} from './account-modals';
import { AccountSetNewPasswordFormComponent } from './set-new-password-form';

/** The three pages on which a client without a password of their own chooses one, to sign in with it afterwards. */
@Directive()
export abstract class NewPasswordPageBase {
  private readonly _user = inject(UserService);
  private readonly _sessions = inject(SessionIdStoreService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _form = viewChild(AccountSetNewPasswordFormComponent);

  /** Of the page's dialogs. */
  protected abstract readonly title: string;
  protected readonly setPasswordModel = new PasswordChangeFormModel(false);
  protected readonly setting = orderGuard();
  /** The page is being left, and nothing else has opened yet. */
  protected readonly left$: Observable<unknown>;
  private _isLeft = false;

  constructor() {
    tellSessionEnd();
    const destroyed = new Subject<void>();
    this.left$ = merge(
      inject(Router).events.pipe(filter((event) => event instanceof NavigationStart)),
      fromEvent(window, 'pagehide'),
      destroyed,
    );
    const leaving = this.left$.subscribe(() => this._forgetSession());
    inject(DestroyRef).onDestroy(() => {
      this._isLeft = true;
      destroyed.next();
      leaving.unsubscribe();
    });
  }

  /** Whether the page has a session that may set a password. */
  protected abstract get hasSession(): boolean;

  protected get canSetPassword(): boolean {
    const { Valid, EqualPasswords } = this.setPasswordModel;
    return Valid && EqualPasswords && !!this._form()?.isValidByRegExp();
  }

  protected submit(): void {
    this.setNewPassword();
  }

  /** Enter in a field does what the button does. */
  protected enter({ target }: Event): void {
    if (target instanceof HTMLInputElement) this.submit();
  }

  protected setNewPassword(): void {
    if (!this.canSetPassword) return;
    const password = this.setPasswordModel.toModel().NewPassword;
    this.setting
      .send(() => this._user.setUserPassword('', password), {
        movesMoney: false,
        tellsUnknown: false,
      })
      .subscribe({
        next: () => this.showSuccessModal(),
        error: (error: unknown) =>
          this.showError(error, 'Пароль мог измениться: попробуйте войти с новым.'),
      });
  }

  protected toLogin(): Promise<boolean> {
    return this._navigation.navigateBack('/account/login');
  }

  /** `advice` follows the news that nobody knows whether an order has been carried out. */
  protected showError(failure: unknown, advice: string): void {
    const { OutcomeUnknown, ErrorText } = HttpError.safeCast(failure);
    const text = OutcomeUnknown ? `${UnknownOutcomeLead} ${advice}` : ErrorText;
    this.showErrorModal(text || NoAnswerText);
  }

  protected showErrorModal(text: string): void {
    showAccountModal(this._modals, AccountErrorModalComponent, this.title, text);
  }

  protected showSuccessModal(): void {
    showAccountModal(this._modals, AccountSuccessModalComponent, this.title)
      .pipe(take(1))
      .subscribe(() => this._isLeft || void this.toLogin());
  }

  /** A browser admits whoever holds such a session, and the client has not signed in. */
  private _forgetSession(): void {
    if (this.hasSession) this._sessions.clear();
  }
}
