import { FormControl, FormGroup, Validators } from '@angular/forms';
import { tracked } from '@bank/core/reactive/tracked';
import { FormValidators } from '@bank/forms/validation/form-validators';

export interface PinDigitItem {
  Value?: string;
  Filled: boolean;
}

/** The cells of one entry. */
export class PinDigitsModel {
  /** The entry is accepted. */
  @tracked accessor Complete = false;
  @tracked private accessor _text = '';

  constructor(readonly Length: number) {}

  get Items(): PinDigitItem[] {
    return Array.from({ length: this.Length }, (_, index) => ({
      Value: this._text.at(index),
      Filled: index < this._text.length,
    }));
  }

  update(text: string): void {
    this._text = text.slice(0, this.Length);
  }

  getValue(): string {
    return this._text;
  }

  reset(): void {
    this.Complete = false;
    this.update('');
  }
}

const LENGTH = 4;

const pinControl = () =>
  new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, FormValidators.minMaxLength(LENGTH, LENGTH)],
  });

/** A card's new PIN and its repetition. A PIN that passes the rules is final: there is no way back to it. */
export class CardPinRulesModel {
  readonly Length = LENGTH;
  readonly Pin = new PinDigitsModel(LENGTH);
  readonly RepeatPin = new PinDigitsModel(LENGTH);
  readonly Form = new FormGroup({ Pin: pinControl(), RepeatPin: pinControl() });

  constructor() {
    this._follow(this.Form.controls.Pin, (text) => {
      // The keyboard of the first entry may get one more key before it is drawn away.
      if (this.Pin.Complete) return;
      this.Pin.update(text);
      this.Pin.Complete = text.length === LENGTH && !this.IsError;
    });
    this._follow(this.Form.controls.RepeatPin, (text) => this.RepeatPin.update(text));
  }

  get IsConsecutiveNumbersError(): boolean {
    return (
      this._breaks(this.checkConsecutiveNumbers) ||
      this._breaks(this.checkReversedConsecutiveNumbers)
    );
  }

  get IsEqualsNumbersError(): boolean {
    return this._breaks(this.checkEqualsNumbers);
  }

  /** The PIN breaks a rule, or its whole repetition differs. */
  get IsError(): boolean {
    if (!this.Pin.Complete) return this.IsConsecutiveNumbersError || this.IsEqualsNumbersError;
    return this.RepeatPin.getValue().length === LENGTH && !this.submitReady;
  }

  get submitReady(): boolean {
    return this.Pin.Complete && this.RepeatPin.getValue() === this.Pin.getValue();
  }

  readonly checkConsecutiveNumbers = goesBy(1);
  readonly checkReversedConsecutiveNumbers = goesBy(-1);
  readonly checkEqualsNumbers = goesBy(0);

  private _breaks(rule: (digits: readonly string[]) => boolean): boolean {
    const digits = [...this.Pin.getValue()];
    return digits.length === LENGTH && rule(digits);
  }

  /** The keyboard sets no limit of its own: a fifth digit is taken back. */
  private _follow(control: FormControl<string>, show: (text: string) => void): void {
    control.valueChanges.subscribe((text) =>
      text.length > LENGTH ? control.setValue(text.slice(0, LENGTH)) : show(text),
    );
  }
}

/** Whether each digit is so much more than the one before it; 9 and 0 are no neighbours. */
function goesBy(step: number): (digits: readonly string[]) => boolean {
  return (digits) =>
    digits.every((digit, index) => Number(digit) === Number(digits[0]) + step * index);
}
