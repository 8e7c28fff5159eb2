import { ValidatorFn } from '@angular/forms';
import { map, Observable } from 'rxjs';
import { checkRepeat } from '@bank/auth/model/repeat-check';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { ToggleControlModel, ToggleType } from '@bank/forms/model/toggle-control-model';

const MIN_LENGTH = 3;

/** Without the blank that a phone puts behind a suggested word: a recovery sends it so. */
const wordIn = (field: TextControlModel): string => field.getValue()?.trim() ?? '';

const isLongEnough: ValidatorFn = ({ value }) =>
  value && String(value).trim().length < MIN_LENGTH
    ? { minlength: { requiredLength: MIN_LENGTH } }
    : null;

/** The switch that shows whether the client has a code word. */
export class CodewordStatusFormModel extends FormModel<{ status: boolean }> {
  readonly Status: ToggleControlModel;
  /** At every change: whether a code word that exists has been switched off. */
  readonly onResetStatus: Observable<boolean>;

  constructor({ status }: { status: boolean }) {
    super(() => ({ status }));
    this.Status = new ToggleControlModel('Status', status, {
      type: ToggleType.Double,
      label: 'Кодовое слово',
    });
    this.onResetStatus = this.Status.ValueChanges.pipe(map((isOn) => status && !isOn));
    this.initialize();
  }

  override fromModel({ status }: { status: boolean }): void {
    this.Status.setValue(status);
  }

  override updateModel(target: { status: boolean }): void {
    target.status = !!this.Status.getValue();
  }

  protected override getControls(): ControlModel[] {
    return [this.Status];
  }
}

/** A new code word, typed twice. */
export class NewCodewordFormModel extends FormModel<{ NewCodeword: string }> {
  readonly NewCodeword = secret('NewCodeword', 'Кодовое слово');
  readonly RepeatNewCodeword = secret('RepeatNewCodeword', 'Повторите кодовое слово');
  @tracked private accessor _isCompared = false;

  constructor() {
    super(() => ({ NewCodeword: '' }));
    this.initialize();
    this.NewCodeword.replaceOptions({ hint: 'от 3 до 30 символов', hintPosition: 'bottom' });
    checkRepeat(this.NewCodeword, this.RepeatNewCodeword, {
      pause: 1000,
      error: 'codewordFormat',
      message: 'Кодовые слова не совпадают',
      minLength: MIN_LENGTH,
      textOf: wordIn,
      onCompared: () => (this._isCompared = true),
    });
  }

  /** False until the client has typed and paused once. */
  get equalCodewords(): boolean {
    return this._isCompared && wordIn(this.NewCodeword) === wordIn(this.RepeatNewCodeword);
  }

  override updateModel(target: { NewCodeword: string }): void {
    target.NewCodeword = wordIn(this.NewCodeword);
  }

  protected override getControls(): ControlModel[] {
    return [this.NewCodeword, this.RepeatNewCodeword];
  }
}

function secret(name: string, label: string): TextControlModel {
  return new TextControlModel(name, '', {
    label,
    inputType: 'password',
    // It is no password of this site: the phone must neither fill one in nor offer to replace it.
    autocomplete: 'off',
    autocapitalize: 'off',
    customValidators: [isLongEnough],
    maxLength: 30,
  });
}
