/*
 * Keeps the fields of two steps in one form: first the phone with the consent to data processing,
 * then two statements about identification and browsers. Each step has its own validity check,
 * because the validity of the whole form would also depend on fields of the other step. The model
 * it makes is empty, so the values are read from the fields.
 */
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { phoneField } from './client-proof-controls';
import { statementBox } from './statement-box';
import { UbsAgreementModel } from './ubs-questionnaire-model';

/** The phone number of a new client, and what they have to know before the identification. */
export class UbsPhoneFormModel extends FormModel<UbsAgreementModel> {
  readonly Phone = phoneField('Phone', { label: 'Номер телефона' });
  /**
   * The link is joined as it stands, so a slash before `resources` has to come from the base path.
   */
  readonly Agree0 = statementBox(
    'Agree0',
    'Я ознакомлен с условиями обработки и передачи информации',
    { captionLink: `${EndpointConfig.BasePathWithoutJson}resources/Documents/personal_data.pdf` },
  );
  /**
   * The link is read once, when the form is made; without `biometricSystem` in the settings it is
   * undefined.
   */
  readonly Agree1 = statementBox('Agree1', 'Я ознакомлен с ', {
    caption: 'условиями предоставления услуги биометрической идентификации',
    isCaptionLink: true,
    captionLink: SettingsLoader.Instance.biometricSystem?.infoPage,
    notChangeCheckedAfterClick: true,
    showMessage: true,
  });
  readonly Agree2 = statementBox(
    'Agree2',
    'Я ознакомлен с информацией об использовании браузеров, с поддержкой российских криптографических алгоритмов ГОСТ',
  );

  constructor() {
    super(() => new UbsAgreementModel());
    this.initialize();
  }

  /** Each step asks for what it shows. */
  get isPhoneStepValid(): boolean {
    // Unticking `Agree1` or `Agree2` does not hold back this step.
    return areValid(this.Phone, this.Agree0);
  }

  get isStatementStepValid(): boolean {
    return areValid(this.Agree1, this.Agree2);
  }

  protected override getControls(): ControlModel[] {
    return [this.Phone, this.Agree0, this.Agree1, this.Agree2];
  }
}

/**
 * Looks at errors alone, whether or not the client has touched the field.
 */
function areValid(...controls: (ControlModel | CheckboxControlModel)[]): boolean {
  return controls.every(({ errors }) => !errors);
}
