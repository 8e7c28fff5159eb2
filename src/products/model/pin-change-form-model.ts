/*
 * Builds the form for a new PIN from two alike controls and checks that they match. Only the first
 * one's value goes into the request; the second serves the comparison.
 */
import { ValidatorFn } from '@angular/forms';
import { PinChangeDto } from '@bank/auth/model/access-models';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';

/** A card's new PIN, typed twice. */
export class PinChangeFormModel extends FormModel<PinChangeDto> {
  constructor() {
    super(() => ({ NewPin: '' }));
    this.initialize();
  }

  override updateModel(dto: PinChangeDto): void {
    dto.NewPin = this.getFormValue<string>('NewPin') ?? '';
  }

  protected override getControls(): ControlModel[] {
    const pin = pinControl('NewPin', 'Введите новый PIN-код');
    // While either field is empty there is no mismatch to report; the required rule covers that
    // case.
    const matches: ValidatorFn = ({ value }) =>
      value && pin.Control.value && value !== pin.Control.value
        ? { passwordFormat: { message: 'PIN-коды не совпадают' } }
        : null;
    const repeated = pinControl('RepeatNewPin', 'Повторите новый PIN-код', [matches]);
    // The comparison belongs to the second field alone, so a change to the first must trigger it
    // again. Otherwise a corrected first field would leave an outdated verdict.
    pin.Control.valueChanges.subscribe(() => repeated.Control.updateValueAndValidity());
    // The last field is never left: why the button is off must show once it is full.
    repeated.ValueChanges.subscribe((text) => {
      if (text?.length === 4) repeated.Control.markAsTouched();
    });
    return [pin, repeated];
  }
}

function pinControl(
  name: string,
  label: string,
  customValidators: ValidatorFn[] = [],
): TextControlModel {
  // The length of 4 is also used above to decide when the second field is full; change them
  // together.
  return new TextControlModel(name, '', {
    label,
    placeholder: '_ _ _ _',
    required: true,
    hideRequiredStar: true,
    minLength: 4,
    maxLength: 4,
    regexpReplaceMask: /\D/g,
    inputMode: 'numeric',
    inputType: 'pin',
    autocomplete: 'off',
    customValidators,
  });
}
