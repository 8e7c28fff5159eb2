import { FormControl, FormGroup, Validators } from '@angular/forms';
import { filter, Subject } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { FormValidators } from '@bank/forms/validation/form-validators';
import { PinCodeDigitsModel } from './pin-code-digits-model';

/** How long a repetition that differs stays in sight, in ms. */
const MISMATCH_TIME = 500;

/** The control behind a keypad. */
export function pinControl(length: number, isRequired = true): FormControl<string | null> {
  const exactLength = FormValidators.minMaxLength(length, length);
  return new FormControl('', isRequired ? [Validators.required, exactLength] : exactLength);
}

/** Setting a PIN: the current one if there is any, the new one, and the new one again. */
export class PinCodeEntryModel {
  readonly Length = 4;
  readonly CurrentPin?: PinCodeDigitsModel;
  readonly Pin = new PinCodeDigitsModel(this.Length);
  readonly RepeatPin = new PinCodeDigitsModel(this.Length);
  readonly Form = new FormGroup({
    CurrentPin: pinControl(this.Length, false),
    Pin: pinControl(this.Length),
    RepeatPin: pinControl(this.Length),
  });
  /** The entry completed last was wrong. */
  @tracked accessor IsError = false;
  /** The PIN is being saved. */
  @tracked accessor Loading = false;
  /** The current PIN has yet to be given. */
  @tracked accessor CurrentPinRequired = false;
  /** Every try at the current PIN; it waits for `answerCurrentPin`. */
  readonly OnCurrentPin = new Subject<string>();
  /** Once the repetition is complete: whether it equals the new PIN. */
  readonly OnComplete = new Subject<boolean>();

  private _mismatch?: ReturnType<typeof setTimeout>;

  constructor(readonly CurrentPinValue: string) {
    const { controls } = this.Form;
    this._follow(controls.Pin, this.Pin);
    this._follow(controls.RepeatPin, this.RepeatPin, () => this._compare());
    if (!CurrentPinValue) return;
    this.CurrentPinRequired = true;
    // A PIN of an earlier version may be longer than a new one.
    const current = (this.CurrentPin = new PinCodeDigitsModel(CurrentPinValue.length));
    this._follow(controls.CurrentPin, current, () => this.OnCurrentPin.next(current.getValue()));
  }

  /** To be called once the try is counted: nothing may tell before whether it was right. */
  answerCurrentPin(isRight: boolean): void {
    this.CurrentPinRequired = !isRight;
    if (isRight) return;
    this.Form.reset();
    this.IsError = true;
  }

  /** Back to the new PIN; the current one is not asked again. */
  reset(): void {
    clearTimeout(this._mismatch);
    this.Form.controls.Pin.reset();
    this.Form.controls.RepeatPin.reset();
  }

  private _follow(
    control: FormControl<string | null>,
    digits: PinCodeDigitsModel,
    onComplete?: () => void,
  ): void {
    control.valueChanges.subscribe((text) => {
      this.IsError = false;
      digits.update(text);
    });
    digits.updateEvent.pipe(filter(Boolean)).subscribe(onComplete);
  }

  private _compare(): void {
    const isSame = this.Pin.getValue() === this.RepeatPin.getValue();
    this.IsError = !isSame;
    this.OnComplete.next(isSame);
    if (isSame) return;
    clearTimeout(this._mismatch);
    this._mismatch = setTimeout(() => this.Form.controls.RepeatPin.reset(), MISMATCH_TIME);
  }
}
