import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { validatePhone } from '@bank/forms/validation/phone-validator';

/** A Russian phone number, which can be taken from the phone's contacts; its value is the ten digits after "+7". */
export function phoneField(
  name: string,
  value: string | null | undefined,
  label: string,
): PhoneControlModel {
  return new PhoneControlModel(name, value, {
    required: true,
    label,
    showContactsIcon: true,
    tvMask: { mask: '+7 (999) 999-99-99', printMask: '+7', unMask: true },
    customValidators: [validatePhone(true, 7, '+7')],
  });
}
