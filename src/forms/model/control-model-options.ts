import { ValidatorFn } from '@angular/forms';

/** How a change of a model is told to the form: with `emitEvent: false` nobody hears of it. */
export interface ChangeOptions {
  emitEvent?: boolean;
  onlySelf?: boolean;
}

/** Where a field's hint stands. */
export type HintPosition = 'top' | 'after-label' | 'inner' | 'right' | 'bottom';

/** What every control understands; models extend it with keys of their own. */
export interface ControlModelOptions {
  placeholder?: string;
  label?: string;
  showLabel?: boolean;
  showMessage?: boolean;
  hint?: string;
  /** A longer text behind the link "Подробнее". */
  detail?: string;
  hintPosition?: HintPosition;
  hintContentPosition?: string;
  visible?: boolean;
  readonly?: boolean;
  disabled?: boolean;
  autofocus?: boolean;
  showValidationIcon?: boolean;
  /** Shows errors of a read-only field, too. */
  validationReadonly?: boolean;
  /** Characters that the field doesn't take. */
  regexpReplaceMask?: RegExp;
  bemModifier?: string;
  required?: boolean;
  hideRequiredStar?: boolean;
  caption?: string;
  autoSetMinMax?: boolean;
  currency?: string;
  cssClass?: string;
  inputType?: string;
  customValidators?: ValidatorFn[];
}
