import { ValidationErrors, ValidatorFn } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from './control-model';
import { ChangeOptions } from './control-model-options';

/** A control whose errors can count even while it is disabled. */
export class ValidatedControlModel<Value> extends ControlModel<Value> {
  /** Set by the form that holds the control disabled but wants its value checked. */
  ignoreEnableValidation = false;
  /** What the validators say of the disabled control: a reactive control is not checked then. */
  @tracked accessor ignoredEnableErrors: ValidationErrors | null = null;

  override setValue(value: Value | null | undefined, emit = true, touch = true): void {
    super.setValue(value, emit, touch);
    if (!emit) this._checkByHand();
  }

  override setValidators(
    validators: ValidatorFn | readonly ValidatorFn[],
    change?: ChangeOptions,
  ): void {
    super.setValidators(validators, change);
    this._checkByHand();
  }

  protected override onChangeValue(value: Value): void {
    super.onChangeValue(value);
    this._checkByHand();
  }

  private _checkByHand(): void {
    if (this.ignoreEnableValidation) {
      this.ignoredEnableErrors = this.Control.validator?.(this.Control) ?? null;
    }
  }
}
