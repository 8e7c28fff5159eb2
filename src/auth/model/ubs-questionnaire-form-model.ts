/*
 * Shows what is known of a person in read-only fields and collects the rest: e-mail, code word,
 * answers and consents. The prepared `data` fills the controls in `getControls`, and `updateModel`
 * later takes the typed texts from the form and the id and addresses straight from `data`. Address
 * search has its own controls and group beside the main form, and picked addresses are kept in
 * `dadataValue`.
 */
import { FormGroup } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { ExtraControlType } from '@bank/forms/model/control-type';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';
import { TextControlModel, TextControlModelOptions } from '@bank/forms/model/text-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { phoneField } from './client-proof-controls';
import { statementBox } from './statement-box';
import {
  PickedAddresses,
  UbsAddressName,
  UbsQuestionnaireData,
  UbsQuestionnaireModel,
} from './ubs-questionnaire-model';

/** Eight letters or digits in a row, anywhere in the word. */
const CODE_WORD = /[A-Za-zА-яЁё\d]{8}/;

/** What the biometric system knows of a person, for checking, and what they add to it. */
export class UbsQuestionnaireFormModel extends FormModel<UbsQuestionnaireModel> {
  /** The addresses picked from suggestions, by the name of their field. */
  @tracked accessor dadataValue: PickedAddresses = {};
  /** The fields in which they are searched for. */
  readonly addressSearch: Readonly<Record<UbsAddressName, ControlModel>> = {
    TemporaryRegistrationAddress: search('TemporaryRegistrationAddress'),
    ResidenceAddress: search('ResidenceAddress'),
    PostalAddress: search('PostalAddress'),
  };
  /**
   * Wraps the very controls of `addressSearch`, under the same names, so a change in one is seen
   * in the other. It must stay below `addressSearch`, because fields are initialized in the order
   * written. These controls are not in `getControls`, where read-only fields bear the same names.
   */
  readonly dadataForm = new FormGroup(
    Object.fromEntries(
      Object.entries(this.addressSearch).map(([name, { Control }]) => [name, Control]),
    ),
  );

  /**
   * `data` is assigned only after `super()` returns, and `getControls` reads it, so `initialize`
   * cannot move into the base constructor.
   */
  constructor(readonly data: UbsQuestionnaireData) {
    super(() => new UbsQuestionnaireModel());
    this.initialize();
  }

  /** The answers come from the bank and go back to it. */
  override fromModel(): void {}

  /**
   * Copies the texts and what `data` has to hand back. The radio answers and ticks are not copied.
   * Picked addresses are not either: `toDto` of the model takes them as a separate argument and
   * prefers them to the addresses set here.
   */
  override updateModel(model: UbsQuestionnaireModel): void {
    // A field without a value gives an empty text, as the model's text fields must be strings.
    const text = (name: string): string => this.getFormValue<string>(name) ?? '';
    // The id has no control in the form, so `data` is its only source.
    model.Id = this.data.Id;
    model.Phone = text('Phone');
    model.Email = text('Email');
    // A recovery sends it without the blank that a phone puts behind a suggested word, too.
    model.Code = text('Code').trim();
    model.INN = text('INN');
    model.SNILS = text('SNILS');
    // The whole address goes into the model, not the single line shown in the field, so parts such
    // as `postalCode` and `regionCode` are kept.
    model.ResidenceAddress = this.data.ResidenceAddress;
    model.PostalAddress = this.data.PostalAddress;
  }

  /**
   * Fields the client cannot edit go through `fixed`, and the two addresses that are needed for
   * sending are marked required on top. The checkboxes, radio buttons and consents start with the
   * values from `prepareData`: no temporary registration, matching addresses, "no" to both
   * questions, both consents ticked.
   */
  protected override getControls(): ControlModel[] {
    const { data } = this;
    // The cast turns off the type check: `data` also holds booleans and whole addresses, so pass
    // only names whose value is a text.
    const known = (name: keyof UbsQuestionnaireData, label: string) =>
      fixed(name, label, data[name] as string | undefined);
    return [
      known('Surname', 'Фамилия'),
      known('Name', 'Имя'),
      known('MiddleName', 'Отчество'),
      known('Birthday', 'Дата рождения'),
      known('PlaceBirth', 'Место рождения'),
      known('Passport', 'Паспорт РФ'),
      known('DateIssue', 'Дата выдачи'),
      known('PlaceIssue', 'Место выдачи'),
      known('DepartmentCode', 'Код подразделения'),
      fixed('RegistrationAddress', 'Адрес регистрации', data.RegistrationAddress?.address),
      fixed('TemporaryRegistrationAddress', 'Адрес временной регистрации', ''),
      new CheckboxControlModel(
        'CheckboxTemporaryRegistrationAddress',
        data.CheckboxTemporaryRegistrationAddress,
        { label: 'У меня временная регистрация' },
      ),
      new CheckboxControlModel('CheckboxResidenceAddress', data.CheckboxResidenceAddress, {
        label: 'Адрес регистрации совпадает с адресом места жительства',
      }),
      new CheckboxControlModel('CheckboxPostalAddress', data.CheckboxPostalAddress, {
        label: 'Адрес места жительства совпадает с адресом для почтовых отправлений',
      }),
      fixed('ResidenceAddress', 'Адрес места жительства', data.ResidenceAddress?.address, {
        required: true,
      }),
      fixed('PostalAddress', 'Адрес для почтовых отправлений', data.PostalAddress?.address, {
        required: true,
      }),
      known('INN', 'ИНН'),
      known('SNILS', 'СНИЛС'),
      phoneField(
        'Phone',
        {
          label: 'Номер телефона',
          placeholder: '+7 (XXX) XXX-XX-XX',
          tvMask: { mask: '+7 (999) 999-99-99', unMask: true },
        },
        data.Phone,
      ),
      new TextControlModel('Email', data.Email, {
        label: 'Адрес электронной почты',
        inputMode: 'email',
        autocapitalize: 'off',
        regexpReplaceMask: /^\s+|\s+$/,
        required: true,
        customValidators: [FormValidators.emailValidator],
      }),
      new TextControlModel('Code', data.Code, {
        label: 'Кодовое слово для контакт-центра',
        hint: 'Кодовое слово должно состоять из букв (латиница/кириллица) и цифр и быть длиной не менее 8 символов.',
        autocapitalize: 'off',
        required: true,
        regexp: CODE_WORD,
      }),
      yesOrNo('Radio0', 'Являетесь ли Вы публичным должностным лицом?', data.Radio0),
      yesOrNo(
        'Radio1',
        'Являетесь ли Вы лицом, связанным с публичными должностными лицом?',
        data.Radio1,
      ),
      statementBox(
        'Agree0',
        'Подтверждаю, что являюсь налоговым резидентом только Российской Федерации и не обладаю ни одним из признаков налогового резидента США',
        {},
        data.Agree0,
      ),
      statementBox(
        'Agree1',
        'Я понимаю, что несу ответственность за предоставление недостоверных и неполных сведений о себе в соответствии с применимым законодательством',
        {},
        data.Agree1,
      ),
    ];
  }
}

/**
 * An undefined value becomes an empty text. `options` is spread last, so a caller can add
 * `required` or even override `readonly`.
 */
function fixed(
  name: string,
  label: string,
  value = '',
  options: TextControlModelOptions = {},
): TextControlModel {
  return new TextControlModel(name, value, { label, readonly: true, ...options });
}

/**
 * The items carry booleans, not texts, so a starting value of `false` selects "Нет".
 */
function yesOrNo(name: string, label: string, value: boolean): RadioButtonControlModel<boolean> {
  const items = [new RadioButtonItemModel('Да', true), new RadioButtonItemModel('Нет', false)];
  return new RadioButtonControlModel(name, value, items, { label, type: RadioButtonType.Row });
}

/**
 * Starts empty even when the bank knows an address; the known one is shown by the read-only field
 * of the same name.
 */
function search(name: UbsAddressName): ControlModel {
  return new ControlModel(name, ExtraControlType.DadataAddress, '', {
    placeholder: 'Город, улица, дом, квартира',
  });
}
