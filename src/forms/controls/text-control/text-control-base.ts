import { computed, Directive, signal } from '@angular/core';
import { ControlModel } from '../../model/control-model';
import { PasswordShowMode } from '../../model/control-type';
import { TextControlModel, TextControlModelOptions } from '../../model/text-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';

/** A text's model, or a number's, which has only some of a text's fields. */
export type OneLineModel = ControlModel & {
  ControlOptions: TextControlModelOptions;
} & Partial<Omit<TextControlModel, keyof ControlModel>>;

/** The secret side of a one-line field: hidden until the client asks to see it. */
@Directive()
export abstract class TextControlBase extends FormControlComponentBase<OneLineModel> {
  /** Belongs to the control, so that a secret drawn anew is hidden again. */
  protected readonly showAsPass = signal(true);
  protected readonly isSecret = computed(() =>
    ['password', 'text-password'].includes(this.model()?.InputType ?? ''),
  );
  /** The type of the input element. */
  protected readonly InputType = computed(() => {
    const type = this.model()?.InputType ?? 'text';
    if (this.isSecret()) return this.showAsPass() ? 'password' : 'text';
    const isTenDigits = this.model()?.Regexp?.source === '[0-9]{10}';
    // The browser's number field shows "+996" or "40817.810", and tells nobody what stands in it.
    const isCleaned = type === 'number' && !!this.model()?.RegexpReplaceMask;
    return type === 'card' || type === 'cvc' || isTenDigits || isCleaned ? 'tel' : type;
  });

  protected onClick(): void {
    if (!this._isHeld()) this.showAsPass.update((hidden) => !hidden);
  }

  protected onMouseDown(): void {
    if (this._isHeld()) this.showAsPass.set(false);
  }

  protected onMouseUp(): void {
    if (this._isHeld()) this.showAsPass.set(true);
  }

  private _isHeld(): boolean {
    return this.model()?.ViewPasswordType === PasswordShowMode.OnMouseDown;
  }
}
