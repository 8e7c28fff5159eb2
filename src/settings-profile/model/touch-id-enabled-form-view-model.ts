/*
 * Wraps one toggle in a form and passes on its stream of changes, so that a screen can react to
 * the switch.
 */
import { Observable } from 'rxjs';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';

/** The switch of the sign-in by finger or face. */
export class TouchIdEnabledFormViewModel extends FormModel {
  readonly TouchIdEnabled: ToggleControlModel;
  readonly OnChangeTouchIdEnabled: Observable<boolean | null>;

  constructor(isEnabled: boolean) {
    super();
    this.TouchIdEnabled = new ToggleControlModel('TouchIdEnabled', isEnabled, {
      type: ToggleType.Double,
      label: 'Вход по биометрии',
      additionalLabel: 'Подтверждение будет запрошено при следующем входе',
    });
    this.OnChangeTouchIdEnabled = this.TouchIdEnabled.ValueChanges;
    // Comes last because `getControls` hands out the toggle, which is undefined until the
    // constructor has created it.
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [this.TouchIdEnabled];
  }
}
