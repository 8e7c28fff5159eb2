/*
 * Holds a form with a single two-way switch, off at first.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';

export class PushSwitchFormModel extends FormModel {
  readonly Status = new ToggleControlModel('Status', false, {
    type: ToggleType.Double,
    label: 'Push-уведомления',
  });

  constructor() {
    super();
    // Stands after `super()` because `Status` is assigned only then; earlier, `getControls` would
    // list an undefined control.
    this.initialize();
  }

  /** Puts the switch where push stands, which is no change by the client. */
  override fromModel(isOn: boolean): void {
    this.Status.setValue(isOn, false, false);
  }

  protected override getControls(): ControlModel[] {
    return [this.Status as ControlModel];
  }
}
