/*
 * Builds the controls from which a form for proving one's identity is put together: a phone, a
 * choice between account and card, the two numbers and the code word. The text fields pass through
 * `proof`, which supplies their common options. Each call makes a new control, so no state is
 * shared between forms.
 */
import { PhoneControlModel, PhoneControlModelOptions } from '@bank/forms/model/phone-control-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { validatePhone } from '@bank/forms/validation/phone-validator';
import { IdentifierType } from './access-models';

/** A Russian number; its value is the ten digits after "+7". */
export function phoneField(
  name: string,
  options: PhoneControlModelOptions,
  value = '',
): PhoneControlModel {
  // The caller's options come last and replace whole entries: a `customValidators` list passed in
  // drops the phone check unless it contains that check as well.
  return new PhoneControlModel(name, value, {
    tvMask: { mask: '+7 (999) 999-99-99', printMask: '+7', unMask: true },
    showContactsIcon: false,
    required: true,
    hideRequiredStar: true,
    customValidators: [validatePhone(true, 7, '+7')],
    ...options,
  });
}

/**
 * The order of `types` is the order of the buttons, and the first is handed over as the initial
 * value: with card before account, the form starts on the card.
 */
export function tokenTypeField(
  ...types: IdentifierType[]
): RadioButtonControlModel<IdentifierType> {
  const names = {
    [IdentifierType.account]: 'Номер счёта',
    [IdentifierType.card]: 'Номер карты',
  };
  const items = types.map((type) => new RadioButtonItemModel(names[type], type));
  return new RadioButtonControlModel('TokenType', types[0], items, { type: RadioButtonType.Row });
}

export function accountField(hint: string): TextControlModel {
  // Russian account numbers have twenty digits, hence the limit.
  return proof('AccNumber', {
    label: 'Номер счета:',
    hint,
    inputType: 'number',
    inputMode: 'numeric',
    regexpReplaceMask: /\D/,
    maxLength: 20,
  });
}

export function cardField(hint: string): TextControlModel {
  // The mask has five groups of four, so card numbers longer than the sixteen digits of the
  // placeholder fit too.
  return proof('CardNumber', {
    label: 'Номер карты:',
    hint,
    placeholder: '0000 0000 0000 0000',
    inputMode: 'numeric',
    tvMask: { mask: '9999 9999 9999 9999 9999', unMask: true },
  });
}

export function codeWordField(): TextControlModel {
  // Blanks around the word are not removed here; `ClientProofFormModel` trims them when it fills
  // its model.
  return proof('KeyWord', {
    label: 'Кодовое слово ДКБО:',
    hint: 'Кодовое слово - слово, сообщенное банку в Заявлении о присоединении к Договору комплексного банковского обслуживания физических лиц (содержит не менее 8 буквенных и цифровых символов)',
    inputMode: 'text',
  });
}

function proof(name: string, options: TextControlModelOptions): TextControlModel {
  // `required` is only the starting state for the account and the card: `ClientProofFormModel`
  // switches it when the kind of number changes.
  return new TextControlModel(name, '', {
    required: true,
    hideRequiredStar: true,
    autocapitalize: 'off',
    ...options,
  });
}
