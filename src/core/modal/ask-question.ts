import { Observable } from 'rxjs';
import { ButtonModel } from './button-model';
import { ModalService } from './modal.service';

/**
 * Shows a question and delivers the client's answer. Closed in another way, it ends without one, and
 * it goes with its subscriber: its buttons would do nothing then.
 */
export function askQuestion(
  modals: ModalService,
  title: string,
  { yes = 'Да', no = 'Нет', message = '', inSheet = false } = {},
): Observable<boolean> {
  return new Observable((caller) => {
    let isAnswered = false;
    const answer = (name: string, isYes: boolean) => {
      const button = new ButtonModel(name);
      button.onClick = () => {
        isAnswered = true;
        caller.next(isYes);
        caller.complete();
      };
      return button;
    };
    const show = inSheet ? 'showConfirmNew' : 'showConfirm';
    const dialog = modals[show](title, answer(yes, true), answer(no, false), message);
    if (!dialog) return caller.complete();
    dialog.onDestroy(() => caller.complete());
    // One that has been answered fades out by itself.
    return () => isAnswered || dialog.destroy();
  });
}
