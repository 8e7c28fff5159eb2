/*
 * Splits a group of described fields by their order: the lower ones go to the base step as
 * ordinary controls, and the checkboxes among the rest become consents in lists of their own. The
 * two halves meet again in getControls(), which puts the consents last, and in toDto(), which adds
 * their codes to the data of the base step.
 */
import { Validators } from '@angular/forms';
import { Fields } from '@bank/core/requests/bank-calls';
import { ControlModel } from '@bank/forms/model/control-model';
import { CreditCreateOptionCheckboxModel } from '@bank/forms/model/credit-create-option-checkbox-model';
import { CreditAnketaField } from '@bank/loans/model/credit-anketa';
import { CreditAnketaFieldType } from '@bank/loans/model/credit-anketa-field-type';
import { CreditAnketaBlock, CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';
import { byOrder, CreditCreateStepModel } from './credit-create-step-model';

/** From this place on, a group lists consents. */
const CONSENTS = 150;

/** What a step with consents needs to know of the client. */
export interface ConsentingClient {
  /** Agrees to advertising when it is a number other than 0. */
  advertAgree?: number;
}

/** A step that ends with consents. */
export abstract class CreditCreateAgreementStepModel extends CreditCreateStepModel {
  readonly agreementFieldGroup: readonly CreditAnketaField[];
  readonly agreementControls: readonly CreditCreateOptionCheckboxModel[];

  constructor(fields: readonly CreditAnketaField[], groupId: number, stepName: CreditAnketaBlock) {
    // A field without an order counts as 0 and stays with the ordinary ones; so does 149, while
    // 150 is already a consent.
    const isConsent = ({ order = 0 }: CreditAnketaField): boolean => order >= CONSENTS;
    super(
      fields.filter((field) => !isConsent(field)),
      groupId,
      stepName,
    );
    // What lies from 150 on and is no checkbox lands in neither half: a Select with order 170 gets
    // no control and is not sent.
    this.agreementFieldGroup = byOrder(
      fields.filter((field) => isConsent(field) && field.type === CreditAnketaFieldType.Checkbox),
    );
    this.agreementControls = this.agreementFieldGroup.map(consentOf);
    // getControls() spreads agreementControls, so that list has to be set before the controls are
    // gathered.
    this.initialize();
  }

  override toDto(): Fields {
    const data = super.toDto();
    const income = this.getControl(Name.AVERAGEINCOME);
    if (income && !income.Visible) data[Name.AVERAGEINCOME] = income.CurrentValue as unknown;
    for (const { Name: name, CurrentValue } of this.agreementControls) {
      const code = this.codeOf(name, CurrentValue, this.agreementFieldGroup);
      if (code !== undefined) data[name] = code;
    }
    return data;
  }

  protected override getControls(): ControlModel[] {
    return [...this.genericControls, ...this.agreementControls];
  }

  /** Who agrees to advertising already is not asked again. */
  protected takeAdvertising({ advertAgree }: ConsentingClient): void {
    const consent = this.getControl(Name.AGREE4CHECKBOX);
    if (!consent || typeof advertAgree !== 'number' || advertAgree === 0) return;
    consent.setValue(true);
    // Hidden, but still sent: toDto() goes through agreementControls without asking whether they
    // are visible.
    consent.Visible = false;
  }
}

function consentOf(field: CreditAnketaField): CreditCreateOptionCheckboxModel {
  const { name: NAME, hint: HINT, title: TITLE, mandatory } = field;
  const consent = new CreditCreateOptionCheckboxModel({ NAME, HINT, TITLE });
  // Validators.required would accept an unticked box, since false counts as a value there.
  if (mandatory) consent.replaceOptions({ customValidators: [Validators.requiredTrue] });
  return consent;
}
