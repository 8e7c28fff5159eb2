import { tracked } from '@bank/core/reactive/tracked';
import { FormModel } from '@bank/forms/model/form-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { RadioButtonControlModel } from '@bank/forms/model/radio-button-control-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { AccessRecoveryModel, IdentifierType } from './access-models';
import { codeWordField } from './client-proof-controls';
import { LoginType } from './login-model';

/** How a client proves who they are without a password: a name, a product's number and the code word. */
export abstract class ClientProofFormModel extends FormModel<AccessRecoveryModel> {
  @tracked accessor loginType: LoginType | undefined;
  @tracked accessor tokenType = IdentifierType.account;

  abstract readonly Phone: PhoneControlModel;
  abstract readonly TokenType: RadioButtonControlModel<IdentifierType>;
  abstract readonly AccNumber: TextControlModel;
  abstract readonly CardNumber: TextControlModel;
  readonly KeyWord = codeWordField();

  constructor() {
    super(() => new AccessRecoveryModel());
  }

  /** The field that names the client. */
  get identity(): TextControlModel {
    return this.Phone;
  }

  /** The field with the number of the chosen kind. */
  get token(): TextControlModel {
    return this.tokenType === IdentifierType.account ? this.AccNumber : this.CardNumber;
  }

  override initialize(): void {
    super.initialize();
    this.changeTokenType(this.TokenType.getValue());
    this.TokenType.ValueChanges.subscribe((type) => this.changeTokenType(type));
  }

  /** The number of the other kind stays as typed, and no longer counts. */
  changeTokenType(type: IdentifierType | null): void {
    this.tokenType = type ?? this.tokenType;
    this.AccNumber.replaceOptions({ required: this.tokenType === IdentifierType.account });
    this.CardNumber.replaceOptions({ required: this.tokenType === IdentifierType.card });
  }

  override updateModel(model: AccessRecoveryModel): void {
    model.loginType = this.loginType ?? LoginType.phone;
    model.loginId = this.identity.getValue() ?? '';
    model.tokenType = this.tokenType;
    model.tokenId = this.token.getValue() ?? '';
    // A phone puts a blank behind a suggested word, and nobody sees it.
    model.keyWord = this.KeyWord.getValue()?.trim() ?? '';
  }
}
