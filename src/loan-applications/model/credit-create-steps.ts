import { Fields } from '@bank/core/requests/bank-calls';
import { AmountControlModel } from '@bank/forms/model/amount-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { CreditAnketaField, CreditPrefill } from '@bank/loans/model/credit-anketa';
import { CreditAnketaFieldType as Kind } from '@bank/loans/model/credit-anketa-field-type';
import { CreditAnketaBlock, CreditAnketaFieldName as Name } from './credit-anketa-vocabulary';
import {
  ConsentingClient,
  CreditCreateAgreementStepModel,
} from './credit-create-agreement-step-model';
import { byOrder, CreditCreateStepModel } from './credit-create-step-model';
import { isNumberValidatorCustom, numberFact } from './step-numbers';

/** Only there while the passport has expired. */
export class CreditCreatePersonalDataStepModel extends CreditCreateStepModel {
  constructor(fields: readonly CreditAnketaField[], groupId: number) {
    super(fields, groupId, CreditAnketaBlock.personalData);
    this.initialize();
  }

  setDefaultParams(userName: string): void {
    this.getControl(Name.FIO)?.setValue(userName, true, false);
    this.getControl(Name.PASSPORT_UUID)?.replaceOptions({ required: true });
  }
}

export class CreditCreateAddInfoStepModel extends CreditCreateAgreementStepModel {
  constructor(fields: readonly CreditAnketaField[], groupId: number) {
    super(fields, groupId, CreditAnketaBlock.addinfo);
  }

  /** Asks only for what the bank doesn't know. */
  setDefaultParams(client: ConsentingClient, known: CreditPrefill, currency?: string): void {
    this.takeAdvertising(client);
    const isSalaried = numberFact(known, 'SALARYBANK') > 0;
    const income = this.getControl<AmountControlModel>(Name.AVERAGEINCOME);
    income?.replaceOptions({
      currency,
      hintPosition: 'bottom',
      ...(isSalaried
        ? { required: false }
        : { customValidators: [isNumberValidatorCustom(1, 'required')] }),
    });
    if (income) income.Visible = !isSalaried;

    const snils = this.getControl(Name.SNILS_UUID);
    const isSnilsKnown = !!known.get('SNILS') && known.get('SNILS') !== '0';
    snils?.replaceOptions({ required: !isSnilsKnown });
    if (snils) snils.Visible = !isSnilsKnown;

    const status = this.getControl<ControlModel<boolean | null>>(Name.FAMILYSTATUS);
    if (status?.CurrentValue === false) this._askForSpouse(false);
    status?.ValueChanges.subscribe((isMarried) => this._askForSpouse(!!isMarried));
  }

  private _askForSpouse(isMarried: boolean): void {
    const job = this.getControl(Name.SPOUSEJOB);
    job?.setEnableState(isMarried);
    if (job) job.Visible = isMarried;
  }
}

/** The conditions that the client has come to, to look at, and the last consents. */
export class CreditCreateOverallStepModel extends CreditCreateAgreementStepModel {
  /** What the screen shows as a link or a list. */
  readonly additionalFieldGroup: readonly CreditAnketaField[];

  constructor(fields: readonly CreditAnketaField[], groupId: number) {
    super(fields, groupId, CreditAnketaBlock.overall);
    this.additionalFieldGroup = byOrder(
      fields.filter(({ type }) => type === Kind.Schedule || type === Kind.Commission),
    );
  }

  /** Its figures are only shown: the client can put none of them right. */
  override get Valid(): boolean {
    return this.Initialized && this.agreementControls.every(({ errors }) => !errors);
  }

  setDefaultParams(client: ConsentingClient): void {
    this.takeAdvertising(client);
  }

  /** Fills the step anew. Whoever had agreed has agreed to other conditions, but a hidden consent stays. */
  showSummary(summary: Fields): void {
    for (const control of this.Controls) {
      if (!control.Visible) continue;
      control.resetValue();
      control.setValue(summary[control.Name], true, false);
    }
  }
}
