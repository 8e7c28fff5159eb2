import { Directive, signal } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';

/** The list of a field in its sheet. `ControlSheet` names it after the field, which the sheet covers. */
@Directive()
export abstract class ChoiceList<Answer> extends ModalComponentBase<Answer> {
  readonly title = signal('');
}
