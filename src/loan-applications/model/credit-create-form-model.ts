import { parseDate } from '@bank/core/dates/read-date';
import { tracked } from '@bank/core/reactive/tracked';
import { Fields } from '@bank/core/requests/bank-calls';
import { isNil } from '@bank/core/utils/values';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { DateControlModel } from '@bank/forms/pickers/date/date-control-model';
import {
  CreditAnketa,
  CreditAnketaCondition,
  CreditAnketaField,
  CreditPrefill,
} from '@bank/loans/model/credit-anketa';
import { CreditAnketaFieldName } from './credit-anketa-vocabulary';
import { CreditCreateAddressesStepModel } from './credit-create-addresses-step-model';
import { ConsentingClient } from './credit-create-agreement-step-model';
import { CreditCreateProgramStepModel } from './credit-create-program-step-model';
import { CreditCreateStepModel } from './credit-create-step-model';
import {
  CreditCreateAddInfoStepModel,
  CreditCreateOverallStepModel,
  CreditCreatePersonalDataStepModel,
} from './credit-create-steps';
import { CreditProgramViewModel } from './credit-program-view-model';
import { ProgramStepBounds } from './program-step-bounds';

/** Who applies, and for what. */
export interface Applicant extends ConsentingClient {
  /** What the bank knows already; missing where it could not say. */
  prefillList?: CreditPrefill;
  isPasportExpired: boolean;
  userName: string;
  /** The offer that the application answers, as the address has it. */
  personalOfferId?: string | null;
}

/** The scan of a control under the name that the bank has for it. */
export interface AttachedFileId {
  controlName: string;
  uuid: string;
}

/** A whole application: the bank describes its fields, and each group of them is a step. */
export class CreditCreateFormModel extends FormModel {
  readonly steps: readonly CreditCreateStepModel[];
  readonly prefillList: CreditPrefill;
  readonly isPasportExpired: boolean;
  readonly userName: string;
  readonly personalOfferId?: string;
  @tracked accessor serialNumberOfActiveStep = 1;
  /** What the client has settled on in the first step; the last one shows it. */
  @tracked accessor creditProgramDto: Fields | null = null;
  /** The scans, once the bank has them. */
  attachedFileGroup: readonly AttachedFileId[] = [];
  /** The bank has the application: it must not be sent again. */
  isSent = false;

  constructor(
    description: CreditAnketa | null | undefined,
    readonly creditProgram: CreditProgramViewModel,
    client: Applicant,
  ) {
    super();
    this.prefillList = withoutEnvelope(client.prefillList);
    this.isPasportExpired = client.isPasportExpired;
    this.userName = client.userName;
    this.personalOfferId = client.personalOfferId ?? undefined;
    this.steps = this._stepsOf(description).sort((one, other) => one.groupId - other.groupId);
    for (const [index, step] of this.steps.entries()) step.setSerialNumber(index + 1);
    this.initialize();
    this.formValueChanges().subscribe((names) =>
      names.forEach((name) => this._applyConditions(name)),
    );
    const first = this.steps.at(0);
    if (first) first.isActive = true;
    if (!this.prefillList.size) this._unlockFields();
    this._prefill();
    for (const step of this.steps) this._startStep(step, client);
  }

  /** The client has written in it or ticked something, and the bank doesn't have it yet. */
  get isBegun(): boolean {
    // Without the client's data the terms alone are not worth keeping: a return asks for the data again.
    const steps = this.prefillList.size
      ? this.steps
      : this.steps.filter((step) => !(step instanceof CreditCreateProgramStepModel));
    // The whole group knows neither the boxes nor a field whose name the last step repeats.
    const controls = steps.flatMap(({ Controls }) => Controls);
    return !this.isSent && controls.some(({ Control }) => Control.dirty);
  }

  getActiveStep(): CreditCreateStepModel | undefined {
    return this.steps.find(({ isActive }) => isActive);
  }

  step<Step extends CreditCreateStepModel>(
    // Each kind of step is built from arguments of its own.
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    kind: new (...parts: any[]) => Step,
  ): Step | undefined {
    return this.steps.find((step) => step instanceof kind) as Step | undefined;
  }

  changeStep(serialNumber: number): void {
    if (!this.steps.some((step) => step.serialNumber === serialNumber)) return;
    for (const step of this.steps) step.isActive = step.serialNumber === serialNumber;
    this.serialNumberOfActiveStep = serialNumber;
  }

  toDto(): Fields {
    return Object.assign(
      { CREDITPROGRAM: this.creditProgram.programId },
      this.isPasportExpired ? {} : { [CreditAnketaFieldName.FIO]: this.userName },
      ...this.steps.map((step) => step.toDto()),
      Object.fromEntries(
        this.attachedFileGroup.map(({ controlName, uuid }) => [controlName, uuid]),
      ),
    ) as Fields;
  }

  protected override getControls(): ControlModel[] {
    return this.steps.flatMap((step) => step.genericControls);
  }

  private _stepsOf(description: CreditAnketa | null | undefined): CreditCreateStepModel[] {
    if (!description) return [];
    const { creditProgram, personalData, addresses, addinfo, overall, adjustableRate } =
      description;
    const make = (
      fields: readonly CreditAnketaField[],
      build: (groupId: number) => CreditCreateStepModel,
    ) => (fields.length ? [build(Number(fields[0].groupId))] : []);
    return [
      ...make(
        creditProgram,
        (id) =>
          new CreditCreateProgramStepModel(creditProgram, id, this.creditProgram, adjustableRate),
      ),
      ...(this.isPasportExpired
        ? make(personalData, (id) => new CreditCreatePersonalDataStepModel(personalData, id))
        : []),
      ...make(addresses, (id) => new CreditCreateAddressesStepModel(addresses, id)),
      ...make(addinfo, (id) => new CreditCreateAddInfoStepModel(addinfo, id)),
      ...make(overall, (id) => new CreditCreateOverallStepModel(overall, id)),
    ];
  }

  private _startStep(step: CreditCreateStepModel, client: ConsentingClient): void {
    if (step instanceof CreditCreateProgramStepModel) new ProgramStepBounds(step, this.prefillList);
    if (step instanceof CreditCreatePersonalDataStepModel) step.setDefaultParams(this.userName);
    if (step instanceof CreditCreateAddInfoStepModel) {
      step.setDefaultParams(client, this.prefillList, this.creditProgram.currCode);
    }
    if (step instanceof CreditCreateOverallStepModel) step.setDefaultParams(client);
  }

  /** Without client data the client has to fill in what the bank usually does. */
  private _unlockFields(): void {
    for (const control of this.Controls) {
      if (!(control instanceof CheckboxControlModel)) control.setReadonly(false);
    }
  }

  private _prefill(): void {
    for (const [name, value] of this.prefillList) {
      const control = this.getControl(name);
      if (!control || (value ?? '') === '') continue;
      control.setValue(prefilled(control, value), true, false);
    }
  }

  /** A field that follows the changed one is open, or must be filled, at certain values of it. */
  private _applyConditions(changed: string): void {
    const value: unknown = this.getFormValue(changed);
    if (value === undefined) return;
    for (const { name, conditions } of this.steps.flatMap((step) => step.fieldGroup)) {
      const control = this.getControl(name);
      if (!control || !conditions) continue;
      const isMet = (target: string): boolean | undefined => {
        const own = conditions.filter(
          (one: CreditAnketaCondition) => one.field === changed && one.target === target,
        );
        return own.length ? own.some(({ compare }) => compare === value) : undefined;
      };
      const isEditable = isMet('EDIT');
      const isMandatory = isMet('MANDATORY');
      if (isEditable === false && !isNil(control.Control.value)) control.resetValue();
      if (isEditable !== undefined) control.setReadonly(!isEditable);
      if (isMandatory !== undefined) control.replaceOptions({ required: isMandatory });
    }
  }
}

function prefilled(control: ControlModel, value: unknown): unknown {
  if (control instanceof DateControlModel) return parseDate(value);
  if (control instanceof TextControlModel) return String(value);
  return control.Name === (CreditAnketaFieldName.FAMILYSTATUS as string) ? value === '1' : value;
}

/** The reply's own fields tell nothing of the client. */
function withoutEnvelope(known: CreditPrefill | undefined): CreditPrefill {
  const envelope = ['ERRORCODE', 'ERRORMESSAGE'];
  return new Map([...(known ?? [])].filter(([name]) => !envelope.includes(name)));
}
