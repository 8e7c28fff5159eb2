import { map, Observable, tap } from 'rxjs';
import { escapeMarkup } from '@bank/core/markup/escape';
import { askQuestion, QuestionOptions } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';

/** Whether the changes of a template are to be saved before it is paid. */
export function askToSave(
  modals: ModalService,
  name = '',
  before = 'оплатой',
  answers?: QuestionOptions,
): Observable<boolean> {
  const message = `В шаблон "${escapeMarkup(name)}" были внесены изменения. Хотите сохранить их перед ${before}?`;
  return askQuestion(modals, 'Сохранить шаблон', { ...answers, message, inSheet: true });
}

/** Whether the screen of a changed template may be left. Closing the question leaves without saving. */
export function askBeforeLeaving(
  modals: ModalService,
  name: string | undefined,
  save: () => void,
): Observable<boolean> {
  const answers = { yes: 'Сохранить', no: 'Отмена', closed: false };
  return askToSave(modals, name, 'выходом', answers).pipe(
    tap((isSaved) => isSaved && save()),
    map((isSaved) => !isSaved),
  );
}

export function tellCreated(modals: ModalService, name?: string | null): void {
  modals.showSuccess(name ? `Шаблон "${escapeMarkup(name)}" создан` : 'Шаблон создан');
}
