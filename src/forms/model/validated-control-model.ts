import { ValidationErrors } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from './control-model';

/** A control whose errors can count even while it is disabled. */
export class ValidatedControlModel<Value> extends ControlModel<Value> {
  /** Set by the form that holds the control disabled but wants its value checked. */
  ignoreEnableValidation = false;
  /** What the validators say of the disabled control: a reactive control is not checked then. */
  @tracked accessor ignoredEnableErrors: ValidationErrors | null = null;

  protected override onChangeValue(value: Value): void {
    super.onChangeValue(value);
    if (this.ignoreEnableValidation) {
      this.ignoredEnableErrors = this.Control.validator?.(this.Control) ?? null;
    }
  }
}
