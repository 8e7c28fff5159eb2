/*
 * Lets a client say who they are by phone or by login, and prove it with a card number and the
 * `KeyWord`. `changeLoginType` stores the choice and moves the required mark to the chosen field.
 * `identity` follows the stored choice, and `submitEnabled` looks at that field together with the
 * token and the `KeyWord`.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { IdentifierType } from './access-models';
import { accountField, cardField, phoneField, tokenTypeField } from './client-proof-controls';
import { ClientProofFormModel } from './client-proof-form-model';
import { LoginType } from './login-model';

/** For a client who has forgotten the password. The product is always a card. */
export class RecoveryFormModel extends ClientProofFormModel {
  readonly Phone = phoneField('Phone', {
    label: 'Номер телефона',
    placeholder: '+7',
    hintPosition: 'top',
    showMessage: true,
  });
  /**
   * The mask takes a blank out of what is typed, so "de mo" is kept as "demo".
   */
  readonly Login = new TextControlModel('Login', '', {
    label: 'Логин',
    placeholder: 'Логин',
    regexpReplaceMask: /\s/,
    autocapitalize: 'off',
    required: true,
    hideRequiredStar: true,
  });
  readonly TokenType = tokenTypeField(IdentifierType.card);
  readonly AccNumber = accountField('Номер любого Вашего счета в Банке “ЛЮВ” (АО)');
  readonly CardNumber = cardField('Номер любой карты, выданной Банком “ЛЮВ” (АО)');

  constructor() {
    super();
    // Has to come after `super()`: the fields are assigned only once it has returned, and
    // `getControls` reads them.
    this.initialize();
  }

  override get identity(): TextControlModel {
    return this.loginType === LoginType.phone ? this.Phone : this.Login;
  }

  get submitEnabled(): boolean {
    // Errors of the name field that is not chosen do not count, so an empty `Login` does not hold
    // back a client who gives a phone.
    return [this.identity, this.token, this.KeyWord].every(({ errors }) => !errors);
  }

  changeLoginType(type: LoginType): void {
    this.loginType = type;
    this.Phone.replaceOptions({ required: type === LoginType.phone });
    this.Login.replaceOptions({ required: type === LoginType.login });
  }

  protected override getControls(): ControlModel[] {
    const { Phone, Login, TokenType, AccNumber, CardNumber, KeyWord } = this;
    return [Phone, Login, TokenType, AccNumber, CardNumber, KeyWord];
  }
}
