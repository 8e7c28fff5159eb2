/*
 * Asks a new client for a phone, the number of an account or of a card, and the `KeyWord`. The
 * constructor fixes the login type to the phone, then initializes the form with the five controls
 * that `getControls` lists.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { IdentifierType } from './access-models';
import { accountField, cardField, phoneField, tokenTypeField } from './client-proof-controls';
import { ClientProofFormModel } from './client-proof-form-model';
import { LoginType } from './login-model';

/** For a client of the bank who has never had a login. */
export class RegistrationFormModel extends ClientProofFormModel {
  readonly Phone = phoneField('Phone', {
    label: 'Телефон',
    placeholder: '+7',
    hintPosition: 'top',
    showMessage: true,
  });
  /**
   * The form starts with the account, so `CardNumber` may stay empty until the client switches to
   * the card.
   */
  readonly TokenType = tokenTypeField(IdentifierType.account, IdentifierType.card);
  readonly AccNumber = accountField('Укажите номер счета, открытого в Банке "ЛЮВ" (АО)');
  readonly CardNumber = cardField('Укажите номер карты, выданной Банком "ЛЮВ" (АО)');

  constructor() {
    super();
    this.loginType = LoginType.phone;
    // Waits until `super()` has returned, since `getControls` would find the fields undefined
    // before that.
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this.Phone, this.TokenType, this.AccNumber, this.CardNumber, this.KeyWord];
  }
}
