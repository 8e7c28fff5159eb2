import { Directive } from '@angular/core';
import { Subject } from 'rxjs';
import { ButtonModel } from '@bank/core/modal/button-model';
import { tracked } from '@bank/core/reactive/tracked';
import { FrameClose } from '../modals/modal-frame';

/** A question with at most two answers. The answer travels only through its button's `onClick`. */
@Directive()
export abstract class ConfirmModalBase {
  /** Delivers false after every answer, whichever it was. A step back removes the dialog without it. */
  readonly close = new Subject<boolean>();
  /** The dialog has left the screen. */
  readonly complete = new Subject<void>();

  @tracked accessor visible = true;
  /** Title and message may hold markup. */
  @tracked accessor title: string | null = null;
  @tracked accessor message: string | null = null;
  @tracked accessor okButton: ButtonModel | null = new ButtonModel('Да');
  @tracked accessor cancelButton: ButtonModel | null = new ButtonModel('Отмена');
  @tracked accessor withIcon = false;
  @tracked accessor cssModifer = '';

  onClickButton(button: ButtonModel | null): void {
    // A second tap that was on its way must not give the answer twice.
    if (!this.visible) return;
    button?.onClick?.();
    this.onClickedExit();
  }

  onClickedExit(): void {
    this.visible = false;
    this.close.next(false);
  }

  protected onFrameClose(how: FrameClose): void {
    if (how === 'back') this.visible = false;
    else this.onClickButton(this.cancelButton);
  }
}
