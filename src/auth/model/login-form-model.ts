/*
 * Collects a phone number or a login name with a password and turns them into a `LoginModel`.
 * `loginType` decides which of the two fields is required, which one `identity` returns and which
 * one is sent. It starts undefined with both fields required, so `changeLoginType` has to be
 * called before the form is used.
 */
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { validatePhone } from '@bank/forms/validation/phone-validator';
import { LoginModel, LoginType } from './login-model';

/** The form of the password sign-in: a phone number or a login name, and the password. */
export class LoginFormModel extends FormModel<LoginModel> {
  @tracked accessor loginType: LoginType | undefined;

  /** Its value is the ten digits after "+7". */
  readonly PhoneNumber = new PhoneControlModel('PhoneNumber', '', {
    label: 'Телефон',
    placeholder: '+7',
    tvMask: { mask: '+7 (999) 999-99-99', printMask: '+7', unMask: true },
    hintPosition: 'top',
    showMessage: true,
    showContactsIcon: false,
    autocomplete: 'username',
    required: true,
    hideRequiredStar: true,
    customValidators: [validatePhone(true, 7, '+7')],
  });
  readonly Login = new TextControlModel('Login', '', {
    label: 'Логин',
    placeholder: 'Логин',
    hintPosition: 'inner',
    autocapitalize: 'off',
    autocomplete: 'username',
    required: true,
    hideRequiredStar: true,
  });
  readonly Password = new TextControlModel('Password', '', {
    label: 'Пароль',
    placeholder: 'Пароль',
    hintPosition: 'inner',
    inputType: 'password',
    autocapitalize: 'off',
    required: true,
    hideRequiredStar: true,
  });
  readonly RememberMe = new CheckboxControlModel('RememberMe', false);

  constructor() {
    super(() => new LoginModel());
    // The controls are class fields and exist only after `super` has returned, so this cannot move
    // into the base constructor.
    this.initialize();
    // Shows the client the trimmed name on leaving the field. `updateModel` trims again, because a
    // form can be submitted before the field loses focus.
    this.Login.OnBlur.subscribe(() => this.Login.setValue(this._trimmedLogin()));
  }

  /** The field that names the client under the present type. */
  get identity(): TextControlModel {
    return this.loginType === LoginType.phone ? this.PhoneNumber : this.Login;
  }

  get submitEnabled(): boolean {
    // The trim is needed besides the validators: a login of three spaces becomes an empty string
    // here and names nobody.
    const isNamed = !this.identity.errors && !!this.identity.getValue()?.trim();
    return isNamed && !this.Password.errors;
  }

  /** What was typed into the other field stays, and no longer counts. */
  changeLoginType(type: LoginType): void {
    this.loginType = type;
    // Both flags change together. If the field that is not chosen stayed required, its emptiness
    // would remain an error of the form although nobody has to fill it in.
    this.PhoneNumber.replaceOptions({ required: type === LoginType.phone });
    this.Login.replaceOptions({ required: type === LoginType.login });
  }

  /**
   * Fills in the login and password from the application's options; without a default login the
   * form stays as it is.
   */
  createDefault(): void {
    const model = new LoginModel();
    model.createDefault();
    this.fromModel(model);
  }

  override fromModel(model?: LoginModel | null): void {
    // An empty login leaves the whole form untouched, even when the model has a password. The
    // phone number and the checkbox are not filled from the model in any case.
    if (!model?.Login) return;
    this.Login.setValue(model.Login, true, false);
    this.Password.setValue(model.Password, true, false);
  }

  override updateModel(model: LoginModel): void {
    model.Login =
      this.loginType === LoginType.login
        ? this._trimmedLogin()
        : (this.PhoneNumber.getValue() ?? '');
    // Unlike the login, the password is not trimmed, since blanks may belong to it.
    model.Password = this.Password.getValue() ?? '';
    model.RememberMe = this.RememberMe.getValue();
  }

  protected override getControls(): ControlModel[] {
    return [this.PhoneNumber, this.Login, this.Password, this.RememberMe];
  }

  private _trimmedLogin(): string {
    return this.Login.getValue()?.trim() ?? '';
  }
}
