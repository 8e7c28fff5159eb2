import { ControlModel } from '@bank/forms/model/control-model';
import { PhoneControlModel } from '@bank/forms/model/phone-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { trimWhenLeft } from '@bank/forms/model/trim-when-left';
import { validatePhone } from '@bank/forms/validation/phone-validator';
import { CreditAnketaField } from './credit-anketa';
import { CreditAnketaFieldType as Kind } from './credit-anketa-field-type';
import { commonOptions, describedControl } from './described-controls';

const addressFields = [
  'LIVEREGION',
  'LIVEDISTRICT',
  'LIVECITY',
  'LIVECOUNTRY',
  'LIVESTREET',
  'LIVEHOUSE',
  'LIVEBODY',
  'LIVEFLAT',
  'LIVEROOM',
];
const nameFields = ['NAME', 'SURNAME', 'MIDDLENAME'];

export function restructuringControl(field: CreditAnketaField): ControlModel | undefined {
  if (field.type !== Kind.Phone) {
    const control = describedControl(field, optionsByName(field));
    if (field.edit && control instanceof TextControlModel) trimWhenLeft(control);
    return control;
  }
  return new PhoneControlModel(field.name, null, {
    ...commonOptions(field),
    readonly: false,
    showContactsIcon: true,
    tvMask: { mask: '+7 (999) 999-99-99', unMask: true },
    customValidators: [validatePhone(true, undefined, '+7')],
  });
}

function optionsByName({ name, type, edit }: CreditAnketaField): TextControlModelOptions {
  const letters = (C: RegExp): TextControlModelOptions => {
    // What only the bank can write goes back as it came, in whatever letters.
    if (!edit) return {};
    const mask = 'C'.repeat(type === Kind.String200 ? 200 : 50);
    return { tvMask: { mask, rules: { C }, unMask: true } };
  };
  const digits = (mask: string, count: number): TextControlModelOptions => ({
    tvMask: { mask, unMask: true },
    minLength: count,
    maxLength: count,
  });
  if (addressFields.includes(name)) return letters(/[А-яЁё\s\d./\\-]/);
  if (nameFields.includes(name)) return letters(/[А-яЁё'’ -]/);
  if (name === 'PASSPORTDEPARTMENT') return digits('999-999', 6);
  if (name === 'PASSPORTNO') return digits('9999999999', 10);
  return name === 'PROGRAMTYPE' && type === Kind.Select ? { placeholder: '' } : {};
}
