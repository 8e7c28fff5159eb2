/*
 * Changes the password through a guarded order and then has the client's security keys deleted.
 * The text of the new password is passed on to the checklist, whose verdict comes back in
 * isValidByRegExp, unlocks the repeat field and counts in canSave. After a success the form is
 * emptied and the success dialog opens; trouble with the keys is told only once that dialog has
 * closed. A failed order leaves the form and the keys as they are.
 */
import { Component, inject, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, forkJoin, Observable, of, take } from 'rxjs';
import { PasswordChangeFormModel } from '@bank/auth/model/password-change-form-model';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { WebAuthnService } from '../../web-authn.service';
import { RegValidatorComponent } from '../../widgets/reg-validator/reg-validator';

/** Nothing tells which password holds, so the sign-in stored on a phone keeps the old one. */
const UNKNOWN_ADVICE =
  'Пароль мог измениться. Если при следующем входе прежний пароль или код доступа не подойдет, войдите по логину и новому паролю.';

/** Changes the password and takes the client's security keys away. The sign-in stored on a phone follows by itself. */
@Component({
  selector: 'change-password',
  imports: [AlertComponent, LoaderComponent, RegValidatorComponent, TextControl, UiButtonComponent],
  template: `
    <tv-alert withIcon [disabledParts]="['Header', 'Aside']">
      Рекомендуем не использовать числа, имеющие отношение к личным данным (PIN-код, дату рождения,
      номер машины и т.д.), периодически обновлять пароль
    </tv-alert>
    <div>
      <text-control size="l" hideKeyBoardOnEnter [model]="model.OldPassword" [form]="model.Form" />
      <text-control size="l" hideKeyBoardOnEnter [model]="model.NewPassword" [form]="model.Form" />
      <reg-validator
        class="change-password__rules"
        (isValidByRegExp)="isValidByRegExp.set($event)"
      />
      <text-control
        size="l"
        hideKeyBoardOnEnter
        [model]="model.RepeatNewPassword"
        [form]="model.Form"
        [readonly]="!isValidByRegExp()"
        (keydown.enter)="submit()"
      />
      <loader [loading]="guard.isBusy()" />
    </div>
    <div class="settings-page__footer">
      <tv-ui-button [enabled]="canSave" (onClick)="submit()">Сохранить</tv-ui-button>
    </div>
  `,
  styles: '.change-password__rules { margin-bottom: var(--gap-4); }',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'settings-page__body' },
})
export class ChangePasswordComponent {
  private readonly _user = inject(UserService);
  private readonly _keys = inject(WebAuthnService);
  private readonly _modals = inject(ModalService);
  /**
   * Undefined until the view has been built, hence the optional call in the constructor's
   * subscription.
   */
  private readonly _regValidator = viewChild(RegValidatorComponent);
  protected readonly guard = inject(OrderGuards).of('password');
  protected readonly model = new PasswordChangeFormModel();
  /** The checklist forbids a few signs that the form's own rule lets pass. */
  protected readonly isValidByRegExp = signal(false);

  /**
   * takeUntilDestroyed() without an argument needs an injection context, which the constructor
   * provides; moved to a later method it would throw. It ends the subscription together with the
   * component.
   */
  constructor() {
    this.model.NewPassword.ValueChanges.pipe(takeUntilDestroyed()).subscribe((text) =>
      this._regValidator()?.setValue(text),
    );
  }

  /**
   * EqualPasswords compares only the two entries with each other, so the checklist's verdict must
   * be asked for as well: a password repeated correctly still cannot be saved while
   * isValidByRegExp is false.
   */
  protected get canSave(): boolean {
    return this.model.Valid && this.model.EqualPasswords && this.isValidByRegExp();
  }

  /**
   * Enter in the repeat field calls this without the button, so canSave is asked again.
   */
  protected submit(): void {
    if (!this.canSave) return;
    // Both passwords are copied out before the order starts, so neither later typing nor the reset
    // after a success changes what is sent.
    const { OldPassword, NewPassword } = this.model.toModel();
    this.guard
      .send(() => this._user.setUserPassword(OldPassword, NewPassword), {
        movesMoney: false,
        unknownAdvice: UNKNOWN_ADVICE,
      })
      .subscribe({
        // The deletion of the keys is asked for only here, after the bank has accepted the new
        // password; a refused change does not cost the client the keys.
        next: () => {
          this.model.reset();
          this._tellSaved(this._keys.deleteAllKeys());
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** A failure with the keys waits its turn: in the success's place it would say that the old password holds. */
  private _tellSaved(areKeysGone$: Observable<boolean>): void {
    const dialog = this._modals.showSuccess('Новый пароль успешно сохранен');
    // take(1) makes the stream complete at the first closing, and forkJoin delivers nothing before
    // each of its sources has completed. If no dialog was opened, of(true) stands in, so that the
    // wait for a closing cannot last forever.
    const left$ = dialog?.instance.close.pipe(take(1)) ?? of(true);
    // The later of the two events decides: if the keys fail after 1 second and the dialog is
    // closed after 5, the notice comes after 5; in the reverse case too. delay(0) moves the notice
    // to a later task, so the handlers of the closing dialog finish before another one opens.
    forkJoin([areKeysGone$, left$])
      .pipe(delay(0))
      .subscribe(([areGone]) => {
        if (areGone) return;
        this._modals.showInfo(
          'Пароль изменен, но удалить ключи безопасности не удалось: с ними по-прежнему можно войти. Позвоните в банк',
          'Внимание',
        );
      });
  }
}
