import {
  CheckboxControlModel,
  CheckboxControlModelOptions,
} from '@bank/forms/model/checkbox-control-model';
import { FormValidators } from '@bank/forms/validation/form-validators';

/** A statement that starts ticked, and without which the form is not sent. */
export function statementBox(
  name: string,
  label: string,
  options: CheckboxControlModelOptions = {},
  value = true,
): CheckboxControlModel {
  return new CheckboxControlModel(name, value, {
    label,
    required: true,
    customValidators: [FormValidators.boolValidator(true)],
    ...options,
  });
}
