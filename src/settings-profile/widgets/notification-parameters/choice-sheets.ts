/*
 * Three sheets that share one template and differ in their title, their choices and the type of
 * the answer. The base holds the list, and `initialize` of the sheet at hand fills it with a text,
 * an icon and the answer that the choice stands for. The type parameter ties those answers to what
 * the opener receives.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { NotificationSchemeModel } from '../../model/notification-models';

/** A sheet of a few things to choose from. */
abstract class ChoiceSheet<Answer> extends ModalComponentBase<Answer> {
  protected abstract readonly title: string;
  /**
   * Empty until `initialize` sets it, so a new sheet that does not fill it has nothing to offer.
   */
  protected readonly choices = signal<{ text: string; icon: string; answer: Answer }[]>([]);
}

@Component({
  selector: 'add-new-scheme-modal',
  imports: [SvgComponent],
  templateUrl: './choice-sheet.html',
  encapsulation: ViewEncapsulation.None,
})
export class AddNewSchemeModalComponent extends ChoiceSheet<NotificationSchemeModel> {
  protected readonly title = 'Добавить оповещение';

  override initialize(schemes: readonly NotificationSchemeModel[]): void {
    // The answer is the scheme object itself rather than its id, so the opener can pass it
    // straight to `addScheme` of its model.
    this.choices.set(
      schemes.map((scheme) => ({
        text: scheme.Title,
        icon: scheme.IsDynamic ? 'dynamic-actions' : 'product-context-menu-info',
        answer: scheme,
      })),
    );
  }
}

@Component({
  selector: 'scheme-actions-modal',
  imports: [SvgComponent],
  templateUrl: './choice-sheet.html',
  encapsulation: ViewEncapsulation.None,
})
export class SchemeActionsModalComponent extends ChoiceSheet<'phone' | 'email'> {
  protected readonly title = 'Куда присылать';

  override initialize(): void {
    // Both answers are also modes of `AbonentEditMode`, as is "edit" in the sheet below; "delete"
    // is not, and needs a path of its own.
    this.choices.set([
      { text: 'Телефон', icon: 'phone-actions', answer: 'phone' },
      { text: 'E-mail', icon: 'mail-actions', answer: 'email' },
    ]);
  }
}

@Component({
  selector: 'abonent-actions-modal',
  imports: [SvgComponent],
  templateUrl: './choice-sheet.html',
  encapsulation: ViewEncapsulation.None,
})
export class AbonentActionsModalComponent extends ChoiceSheet<'edit' | 'delete'> {
  protected readonly title = 'Действия';

  override initialize(): void {
    this.choices.set([
      { text: 'Изменить', icon: 'rename-actions', answer: 'edit' },
      { text: 'Удалить', icon: 'trash', answer: 'delete' },
    ]);
  }
}
