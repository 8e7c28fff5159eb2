/*
 * Holds a form of one field whose model is the typed string itself, so `toModel` reads the control
 * directly.
 */
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import { TextControlModel } from '@bank/forms/model/text-control-model';

/** The code word of the banking agreement, in full. */
export class CodewordFormModel extends FormModel<string> {
  readonly Codeword = new TextControlModel('Codeword', '', {
    label: 'Кодовое слово',
    inputType: 'password',
    required: true,
  });

  constructor() {
    super(() => '');
    // Class fields are set only after `super` returns, so the control that `getControls` lists
    // does not exist any earlier.
    this.initialize();
  }

  /** As typed, blanks included. */
  override toModel(): string {
    return this.Codeword.getValue() ?? '';
  }

  protected override getControls(): ControlModel[] {
    return [this.Codeword];
  }
}
