/*
 * Asks for the recipient of a receipt in a single phone field, built by `phoneField`; the form's
 * model is a plain string.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { phoneField } from './phone-field';

/** To whom a receipt is sent. */
export class SelfEmployedCheckSendSmsFormModel extends FormModel<string> {
  constructor() {
    super(() => '');
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [phoneField('PhoneNumber', '', 'Номер или имя получателя')];
  }
}
