import { Observable } from 'rxjs';
import { ButtonModel } from './button-model';
import { ModalService } from './modal.service';

export interface QuestionOptions {
  yes?: string;
  no?: string;
  message?: string;
  inSheet?: boolean;
  /** What a step back from the question answers; nothing unless said. */
  closed?: boolean;
}

/**
 * Shows a question and delivers the client's answer. It ends without one when another dialog takes
 * its place, and goes with its subscriber: its buttons would do nothing then.
 */
export function askQuestion(
  modals: ModalService,
  title: string,
  { yes = 'Да', no = 'Нет', message = '', inSheet = false, closed }: QuestionOptions = {},
): Observable<boolean> {
  return new Observable((caller) => {
    let isOver = false;
    const answer = (name: string, isYes: boolean) => {
      const button = new ButtonModel(name);
      button.onClick = () => {
        // The dialog fades out by itself.
        isOver = true;
        caller.next(isYes);
        caller.complete();
      };
      return button;
    };
    const show = inSheet ? 'showConfirmNew' : 'showConfirm';
    const dialog = modals[show](title, answer(yes, true), answer(no, false), message);
    if (!dialog) return caller.complete();
    dialog.onDestroy(() => {
      isOver = true;
      if (closed !== undefined && !dialog.instance.visible) caller.next(closed);
      caller.complete();
    });
    return () => isOver || dialog.destroy();
  });
}
