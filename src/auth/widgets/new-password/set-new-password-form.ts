/*
 * Shows the new password field with its checklist, and a second field for repeating it. Typed text
 * goes from the model to the checklist, whose verdict comes back into a signal. That signal
 * unlocks the second field, and the surrounding page reads it before sending.
 */
import { Component, effect, input, signal, viewChild, ViewEncapsulation } from '@angular/core';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { RegValidatorComponent } from '@bank/settings-profile/widgets/reg-validator/reg-validator';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { PasswordChangeFormModel } from '../../model/password-change-form-model';

/** A new password, its rules, and the password once more. The page around it sends. */
@Component({
  selector: 'account-set-new-password-form',
  imports: [AlertComponent, RegValidatorComponent, TextControl],
  template: `
    @if (model(); as model) {
      <tv-alert withIcon [disabledParts]="['Header', 'Aside']">{{ textAlert }}</tv-alert>
      <div>
        <text-control
          size="l"
          hideKeyBoardOnEnter
          [model]="model.NewPassword"
          [form]="model.Form"
        />
        <reg-validator (isValidByRegExp)="setStateValid($event)" />
      </div>
      <text-control
        size="l"
        hideKeyBoardOnEnter
        [model]="model.RepeatNewPassword"
        [form]="model.Form"
        [readonly]="!isValidByRegExp()"
      />
    }
  `,
  styles: `
    account-set-new-password-form {
      display: grid;
      gap: var(--gap-4);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountSetNewPasswordFormComponent {
  /**
   * Without a model the template renders nothing.
   */
  readonly model = input<PasswordChangeFormModel>();
  /** The checklist forbids a few signs that the form's own rule lets pass. */
  readonly isValidByRegExp = signal(false);
  protected readonly textAlert =
    'Рекомендуем не использовать числа, имеющие отношение к личным данным (PIN-код, дату рождения, номер машины и т.д.), периодически обновлять пароль';
  /**
   * The checklist sits inside the template's model condition, so this is undefined until a model
   * has been rendered.
   */
  private readonly _rules = viewChild(RegValidatorComponent);

  constructor() {
    // Runs again when the page passes another model. The cleanup drops the subscription to the
    // earlier one, so only the current model feeds the checklist, and it also runs when the
    // component is destroyed.
    effect((onCleanup) => {
      const typing = this.model()?.NewPassword.ValueChanges.subscribe((text) =>
        this._rules()?.setValue(text),
      );
      onCleanup(() => typing?.unsubscribe());
    });
  }

  /**
   * A password that stops meeting the rules makes the repeat field read-only again.
   */
  protected setStateValid(isValid: boolean): void {
    this.isValidByRegExp.set(isValid);
  }
}
