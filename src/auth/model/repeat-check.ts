import { debounceTime, merge, Subscription } from 'rxjs';
import { TextControlModel } from '@bank/forms/model/text-control-model';

export interface RepeatCheck {
  /** Milliseconds after the last change of either field. */
  pause: number;
  /** The key and text of the repeating field's error. */
  error: string;
  message: string;
  /** Shorter texts are not compared. */
  minLength?: number;
  /** What counts of a field's text; all of it unless named. */
  textOf?(field: TextControlModel): string | null | undefined;
  onCompared(): void;
}

const textIn = (field: TextControlModel) => field.getValue();

/** Says under a field that it does not repeat another one, once the client has paused. */
export function checkRepeat(
  first: TextControlModel,
  repeat: TextControlModel,
  { pause, error, message, minLength = 1, textOf = textIn, onCompared }: RepeatCheck,
): Subscription {
  return merge(first.ValueChanges, repeat.ValueChanges)
    .pipe(debounceTime(pause))
    .subscribe(() => {
      onCompared();
      const [one, other] = [textOf(first), textOf(repeat)];
      if (!one || !other) return;
      if (one !== other && Math.min(one.length, other.length) >= minLength) {
        repeat.Control.setErrors({ [error]: { message } });
        repeat.Control.markAsTouched();
      } else if (repeat.Control.hasError(error)) {
        repeat.setValidators(repeat.validators);
      }
    });
}
