import { tracked } from '@bank/core/reactive/tracked';
import { Fields } from '@bank/core/requests/bank-calls';
import { CheckboxControlModel } from '@bank/forms/model/checkbox-control-model';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { ToggleControlModel } from '@bank/forms/model/toggle-control-model';
import { UploadFilesControlModel } from '@bank/forms/model/upload-files-control-model';
import { CreditAnketaField } from '@bank/loans/model/credit-anketa';
import { CreditAnketaBlock } from './credit-anketa-vocabulary';
import { ScanControlModel } from './scan-control-model';
import { stepControl } from './step-controls';

/** One step of an application: the controls of one group of the bank's description. */
export class CreditCreateStepModel extends FormModel {
  readonly fieldGroup: readonly CreditAnketaField[];
  readonly genericControls: ControlModel[];
  @tracked accessor isActive = false;
  /** Its place in the application, from 1. */
  serialNumber = 0;
  /** The step waits for the bank. */
  @tracked accessor loading = false;

  /** A concrete step calls `initialize` once it has all of its controls. */
  constructor(
    fields: readonly CreditAnketaField[],
    readonly groupId: number,
    readonly stepName: CreditAnketaBlock,
  ) {
    super();
    this.fieldGroup = byOrder(fields);
    this.genericControls = this.mapFormControls(this.fieldGroup);
  }

  /** Photos that are still being made smaller have to be waited for. */
  override get Valid(): boolean {
    return this.Initialized && !this.Controls.some((one) => hasFault(one) || one.Control.pending);
  }

  /** Whether the client may go on to the next step. */
  get isValid(): boolean {
    return this.Valid;
  }

  /** What the client has yet to fill in, before the step is valid. */
  get advice(): string {
    const empty = this.Controls.filter((one) => hasFault(one) && one.errors?.['required']);
    const names = empty.flatMap((one) =>
      one instanceof CheckboxControlModel ? [] : one.Label || [],
    );
    if (names.length) return `Осталось заполнить: ${names.join(', ')}`;
    return empty.length ? 'Отметьте обязательные согласия' : '';
  }

  toDto(): Fields {
    const data: Fields = {};
    for (const control of this.genericControls) {
      if (control instanceof UploadFilesControlModel || !control.Visible) continue;
      const value: unknown = control.CurrentValue;
      if (control instanceof ToggleControlModel) data[control.Name] = !!value;
      else if (!value) continue;
      else
        data[control.Name] =
          control instanceof CheckboxControlModel ? this.codeOf(control.Name, true) : value;
    }
    return data;
  }

  setSerialNumber(number: number): void {
    if (number > 0) this.serialNumber = number;
  }

  /** The controls of the fields, each with the scan that follows it. */
  protected mapFormControls(fields: readonly CreditAnketaField[]): ControlModel[] {
    return fields.flatMap((field) => [
      ...[stepControl(field) ?? []].flat(),
      ...ScanControlModel.after(field.name),
    ]);
  }

  protected override getControls(): ControlModel[] {
    return this.genericControls;
  }

  /** Of a box the bank gives the code for "ticked" first. */
  protected codeOf(name: string, isTicked: boolean, fields = this.fieldGroup): unknown {
    const codes = Object.values(fields.find((field) => field.name === name)?.valueList ?? {});
    return codes.at(isTicked ? 0 : 1);
  }
}

export function byOrder(fields: readonly CreditAnketaField[]): CreditAnketaField[] {
  return [...fields].sort((one, other) => (one.order ?? 0) - (other.order ?? 0));
}

/** Only what the client can put right counts: neither a hidden field nor an empty one that is locked. */
function hasFault({ errors, Visible, Readonly }: ControlModel): boolean {
  return !!errors && Visible && !(Readonly && errors['required']);
}
