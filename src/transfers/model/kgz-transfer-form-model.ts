import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { OperationControlName as Name } from '@bank/operations/operation-control-name';
import { RecipientControls } from './recipient-controls';
import { SbpTransferFormModel } from './sbp-transfer-form-model';
import { TransferRequestModel } from './transfer-request-model';

/** A transfer to a phone in Kyrgyzstan. */
export class KgzTransferFormModel extends SbpTransferFormModel {
  /** What the bank's check has said. */
  BenefName?: string;
  CurrRate?: string | number;

  override updateModel(request: TransferRequestModel): void {
    super.updateModel(request);
    request.BenefAccount = this.getFormValue(Name.TgtProduct);
    request.Recipient = this.BenefName;
    request.CurrRate = this.CurrRate;
  }

  protected override createRecipientControls(): RecipientControls {
    return {
      TgtControl: new TextControlModel(Name.TgtProduct, '', {
        required: true,
        label: 'Номер телефона получателя:',
        inputType: 'number',
        inputMode: 'decimal',
        regexpReplaceMask: /\D/,
        showContactsIcon: true,
        foreignContacts: true,
      }),
    };
  }
}

export class KgzSmsCodeFormModel extends FormModel {
  readonly SmsCode = new TextControlModel('SmsCode', '', {
    label: 'Sms-код',
    placeholder: 'Введите код',
    autofocus: true,
    inputMode: 'numeric',
    autocomplete: 'one-time-code',
    maxLength: 4,
  });

  constructor() {
    super();
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this.SmsCode];
  }
}
