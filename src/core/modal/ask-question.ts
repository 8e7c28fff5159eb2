import { Observable } from 'rxjs';
import { ButtonModel } from './button-model';
import { ModalService } from './modal.service';

/** Shows a question and delivers the client's answer. Closed in another way, it ends without one. */
export function askQuestion(
  modals: ModalService,
  title: string,
  { yes = 'Да', no = 'Нет', message = '', inSheet = false } = {},
): Observable<boolean> {
  return new Observable((caller) => {
    const answer = (name: string, isYes: boolean) => {
      const button = new ButtonModel(name);
      button.onClick = () => {
        caller.next(isYes);
        caller.complete();
      };
      return button;
    };
    const show = inSheet ? 'showConfirmNew' : 'showConfirm';
    const dialog = modals[show](title, answer(yes, true), answer(no, false), message);
    if (dialog) dialog.onDestroy(() => caller.complete());
    else caller.complete();
  });
}
