/*
 * Shows the frame with the new password form and nothing before it, since this client has no
 * identity left to prove. The form model, the saving and the way out are inherited; the page adds
 * only its title and the kind of session.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { NewPasswordFrameComponent } from '../../widgets/new-password/new-password-frame';
import { NewPasswordPageBase } from '../../widgets/new-password/new-password-page-base';
import { AccountSetNewPasswordFormComponent } from '../../widgets/new-password/set-new-password-form';

/** For a client who has signed in with a temporary password, in the session of that sign-in. */
@Component({
  imports: [AccountSetNewPasswordFormComponent, NewPasswordFrameComponent],
  template: `
    <new-password-frame
      [label]="title"
      [enabled]="canSetPassword"
      [busy]="setting.isBusy()"
      (goOn)="setNewPassword()"
      (leave)="toLogin()"
    >
      <account-set-new-password-form [model]="setPasswordModel" (keydown.enter)="enter($event)" />
    </new-password-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SetNewPasswordPageComponent extends NewPasswordPageBase {
  protected readonly title = 'Восстановление пароля';
  /**
   * Fixed, because the route admits nobody without a `SessionId`.
   */
  protected readonly hasSession = true;
}
