import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { InputMaskOptions } from '@bank/forms/model/input-mask-options';
import { SelectControlModel } from '@bank/forms/model/select-control-model';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { StringAutocompleteInputControlModel } from '@bank/forms/model/string-autocomplete-input-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { CardRegistrationModel } from './access-models';
import { phoneField } from './client-proof-controls';
import { statementBox } from './statement-box';

/** The fields that the record takes as they stand. */
const FIELDS = [
  'CardPan',
  'CardPin',
  'NewPin',
  'NewPinConfirm',
  'CardExpMonth',
  'CardExpYear',
  'Birthday',
  'UserName',
] as const;

/** Registration by a card and its PIN, with a login and a password of one's own. */
export class CardRegistrationFormModel extends FormModel<CardRegistrationModel> {
  private readonly _months = items(Array.from({ length: 12 }, (_, month) => month + 1));
  private readonly _years = items(
    Array.from({ length: 12 }, (_, ahead) => new Date().getFullYear() + ahead),
  );

  /** On a phone, month and year are chosen; elsewhere they can be typed as well. */
  constructor(private readonly _isMobile = false) {
    super(() => new CardRegistrationModel());
    this.initialize();
  }

  getUserControls(): ControlModel[] {
    const documents = `${EndpointConfig.BasePathWithoutJson}resources/Documents/`;
    return [
      text('UserName', {
        label: 'Задайте логин',
        placeholder: 'Логин',
        hint: 'Придумайте логин для входа в интернет-банк',
        regexpReplaceMask: /\s/,
        autocapitalize: 'off',
      }),
      phoneField('Phone', {
        label: 'Номер телефона',
        hint: 'Введите номер телефона без пробелов и символов',
        hintPosition: 'top',
        showMessage: true,
      }),
      new DateControlModel('Birthday', null, {
        label: 'Дата рождения',
        placeholder: 'дд-мм-гггг',
        format: 'DD-MM-YYYY',
        tvMask: { mask: '99-99-9999', emitOnComplete: true },
        maxDate: new Date(),
        showMessage: true,
        required: true,
        hideRequiredStar: true,
      }),
      statementBox(
        'AgreeRules',
        'Продолжая использование электронного средства платежа Вы соглашаетесь с условиями ',
        {
          caption:
            'Договора о предоставлении физическим лицам дистанционного банковского обслуживания с использованием Системы «ЛЮВ-Direct»',
          isCaptionLink: true,
          captionLink: `${documents}oferta_LYV.pdf`,
          personalDataLink: `${documents}personal_data.pdf`,
          notChangeCheckedAfterClick: true,
          showMessage: true,
        },
        false,
      ),
    ];
  }

  getCardControls(): ControlModel[] {
    const newPin = pin('NewPin', 'Задайте пароль', {
      hint: 'Пароль должен состоять из четырех цифр',
      customValidators: [FormValidators.passwordCodeValidator],
    });
    return [
      text('CardPan', {
        label: 'Номер карты Банка "ЛЮВ" (АО)',
        placeholder: '0000 0000 0000 0000',
        tvMask: InputMaskOptions.CardMaskOptions,
        inputMode: 'numeric',
        customValidators: [FormValidators.creditCardLuhnAlgorithmValidator],
      }),
      pin('CardPin', 'PIN-код карты', { customValidators: [FormValidators.pinCodeValidator] }),
      newPin,
      pin('NewPinConfirm', 'Повторите пароль', {
        customValidators: [
          FormValidators.passwordCodeValidator,
          FormValidators.getControlCompareValidator(newPin.Control),
        ],
      }),
      this._expiry('CardExpMonth', 'мм', this._months, 2),
      this._expiry('CardExpYear', this._isMobile ? 'гг' : 'гггг', this._years, 4),
    ];
  }

  override fromModel(model?: CardRegistrationModel | null): void {
    if (!model) return;
    for (const name of [...FIELDS, 'Phone'] as const) this.setFormValue(name, model[name]);
  }

  override updateModel(model: CardRegistrationModel): void {
    const values = FIELDS.map((name) => [name, this.getFormValue(name) ?? model[name]]);
    Object.assign(model, Object.fromEntries(values));
    model.Phone = `7${this.getFormValue<string>('Phone') ?? ''}`;
  }

  protected override getControls(): ControlModel[] {
    return [...this.getUserControls(), ...this.getCardControls()];
  }

  private _expiry(
    name: string,
    placeholder: string,
    list: SelectItemModel[],
    maxLength: number,
  ): ControlModel {
    const options = { placeholder, showLabel: false, required: true, hideRequiredStar: true };
    return this._isMobile
      ? new SelectControlModel(name, null, list, options)
      : new StringAutocompleteInputControlModel(name, '', list, {
          ...options,
          maxLength,
          regexpReplaceMask: /\D/,
        });
  }
}

function items(numbers: readonly number[]): SelectItemModel[] {
  return numbers.map((number) => {
    const name = String(number).padStart(2, '0');
    return new SelectItemModel(name, name);
  });
}

function text(name: string, options: TextControlModelOptions): TextControlModel {
  return new TextControlModel(name, '', {
    showMessage: true,
    required: true,
    hideRequiredStar: true,
    ...options,
  });
}

function pin(name: string, label: string, options: TextControlModelOptions): TextControlModel {
  return text(name, {
    label,
    placeholder: '****',
    inputType: 'password',
    inputMode: 'numeric',
    ...options,
  });
}
