/*
 * Registers a client in two stages inside one frame: first the form with the phone, token and key
 * word, then the form for a new password. The base class drives the stages, and this page supplies
 * the proof of who the client is through `canProve` and `prove`. The proof looks the client up,
 * then either enters with the identifier found or, when there is none, sends them to the sign-in
 * page with an explanation.
 */
import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { EMPTY, Observable, switchMap } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { RegistrationFormModel } from '../../model/registration-form-model';
import { RecoverySignIn } from '../../recovery-sign-in.service';
import { NewPasswordFrameComponent } from '../../widgets/new-password/new-password-frame';
import { ProofPageBase } from '../../widgets/new-password/proof-page-base';
import { AccountSetNewPasswordFormComponent } from '../../widgets/new-password/set-new-password-form';

const HAS_ACCESS =
  'Регистрация не требуется. Ранее Вы были подключены к системе. Для восстановления доступа в систему воспользуйтесь разделом "Забыли пароль" на странице входа.';

@Component({
  selector: 'account-registration-form',
  imports: [RadioButtonControl, TextControl],
  template: `
    @if (model(); as model) {
      <text-control size="l" [model]="model.Phone" [form]="model.Form" />
      <radio-button-control [model]="model.TokenType" [form]="model.Form" />
      @for (field of [model.token, model.KeyWord]; track field) {
        <text-control size="l" [model]="field" [form]="model.Form" />
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRegistrationFormComponent {
  /**
   * May be left out: the template draws no fields until there is a model.
   */
  readonly model = input<RegistrationFormModel>();
}

/** Gives a client of the bank their first access. */
@Component({
  selector: 'account-registration',
  imports: [
    AccountRegistrationFormComponent,
    AccountSetNewPasswordFormComponent,
    NewPasswordFrameComponent,
  ],
  template: `
    <new-password-frame
      [label]="title"
      [enabled]="submitButtonEnabled"
      [busy]="loading"
      [cancelType]="showSetPasswordForm() ? 'secondary' : null"
      (goOn)="submit()"
      (leave)="toLogin()"
    >
      @if (showSetPasswordForm()) {
        <account-set-new-password-form [model]="setPasswordModel" (keydown.enter)="enter($event)" />
      } @else {
        <account-registration-form [model]="model" (keydown.enter)="enter($event)" />
      }
    </new-password-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRegistrationComponent extends ProofPageBase {
  private readonly _signIn = inject(RecoverySignIn);
  private readonly _dialogs = inject(ModalService);

  protected readonly title = 'Регистрация';
  /**
   * Held by the page and not by the form, so the typed values outlast the form when the password
   * form takes its place.
   */
  protected readonly model = new RegistrationFormModel();

  protected override get canProve(): boolean {
    return this.model.Valid;
  }

  /**
   * Emits only by way of `enter`. A client who is sent to the sign-in page gets a stream that
   * completes without a value.
   */
  protected override prove(): Observable<true> {
    // One snapshot of the form serves both calls, so `enter` gets exactly the data that was
    // identified.
    const client = this.model.toModel();
    return this._signIn.identify(client).pipe(
      switchMap(({ telebankId }) => {
        if (telebankId) return this._signIn.enter(telebankId, client, 'Регистрация');
        // The dialog waits for the promise of the navigation, since one opened earlier would
        // appear over the page being left. `EMPTY` then ends the proof with neither a value nor an
        // error, because the client has already been told what to do.
        void this.toLogin().then(() => this._tellAccess());
        return EMPTY;
      }),
    );
  }

  /** Over the sign-in page, which has the way to a forgotten password. */
  private _tellAccess(): void {
    const button = new ButtonModel('Продолжить');
    // Closes every open dialog, this one included, and leaves the client on the sign-in page.
    button.onClick = () => void this._dialogs.closeAll();
    this._dialogs.showConfirm(this.title, button, null, HAS_ACCESS);
  }
}
