/*
 * Builds the fields for changing a password and watches whether the two new entries agree. The
 * controls are created in `getControls` and looked up by name through the getters. `initialize`
 * connects the new password and its repetition to `checkRepeat`, which reports back through
 * `_isCompared`.
 */
import { Subscription } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { PASSWORD_RULE } from './password-rule';
import { checkRepeat } from './repeat-check';

/**
 * The repetition is not part of it: it serves only the comparison inside the form.
 */
export class PasswordChangeDto {
  OldPassword = '';
  NewPassword = '';
}

/** A new password, typed twice. Recovery and registration do without the old one. */
export class PasswordChangeFormModel extends FormModel<PasswordChangeDto> {
  @tracked private accessor _isCompared = false;
  private _check?: Subscription;

  constructor(private readonly _showOldPassword = true) {
    super(() => new PasswordChangeDto());
    // `_showOldPassword` is assigned only after `super` returns, and `getControls` reads it, so
    // the controls cannot be built sooner.
    this.initialize();
  }

  get OldPassword(): TextControlModel {
    return this._field('OldPassword');
  }

  get NewPassword(): TextControlModel {
    return this._field('NewPassword');
  }

  get RepeatNewPassword(): TextControlModel {
    return this._field('RepeatNewPassword');
  }

  /** False until the client has typed and paused once. */
  get EqualPasswords(): boolean {
    // Two empty fields are equal as well, which is why the result also depends on `_isCompared`.
    const isSame =
      (this.NewPassword.getValue() ?? '') === (this.RepeatNewPassword.getValue() ?? '');
    return this._isCompared && isSame;
  }

  override initialize(): void {
    super.initialize();
    // A second call would otherwise leave the earlier comparison running beside the new one.
    this._check?.unsubscribe();
    this._check = checkRepeat(this.NewPassword, this.RepeatNewPassword, {
      pause: 500,
      error: 'passwordFormat',
      message: 'Пароли не совпадают',
      onCompared: () => (this._isCompared = true),
    });
  }

  override updateModel(dto: PasswordChangeDto): void {
    dto.OldPassword = this.OldPassword.getValue() ?? '';
    dto.NewPassword = this.NewPassword.getValue() ?? '';
  }

  protected override getControls(): ControlModel[] {
    const autocomplete = 'new-password';
    // Every call makes new, empty controls, so use the getters to reach the present ones. The old
    // password is created even when it is not asked for, merely not required, and has no pattern
    // to meet.
    return [
      secret('OldPassword', { label: 'Старый пароль', required: this._showOldPassword }),
      secret('NewPassword', {
        label: 'Новый пароль',
        autocomplete,
        minLength: 8,
        regexp: PASSWORD_RULE,
      }),
      secret('RepeatNewPassword', { label: 'Повторите новый пароль', autocomplete }),
    ];
  }

  private _field(name: string): TextControlModel {
    // The cast hides a missing entry, so the name must match one given in `getControls` exactly.
    return this.ControlsMap.get(name) as TextControlModel;
  }
}

function secret(name: string, options: TextControlModelOptions): TextControlModel {
  // The options come last, so that the old password can switch `required` off.
  return new TextControlModel(name, '', {
    inputType: 'password',
    required: true,
    hideRequiredStar: true,
    autocapitalize: 'off',
    regexpReplaceMask: /\s/,
    ...options,
  });
}
