/*
 * Shows a form that its opener has made and passes to `initialize`, together with the mode that
 * picks the title. Confirming submits no value: the typed address stays in the form model, which
 * the opener also holds and can read it from. The form's `Loading` locks the field and shows the
 * loader over the dialog.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { KeyboardNotMoveModalDirective } from '@bank/ui-kit/directives/keyboard-not-move-modal.directive';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { NotificationAbonentFormModel } from '../../model/notification-abonent-form-model';

/**
 * The keys are also the type of the modes, so a new title here adds a mode to `AbonentEditMode`.
 */
const TITLES = { edit: 'Редактирование', phone: 'Добавление телефона', email: 'Добавление E-mail' };

export type AbonentEditMode = keyof typeof TITLES;

/** Asks for an address. Its opener saves it: the dialog of the code takes this one's place. */
@Component({
  selector: 'abonent-add-edit-modal',
  imports: [KeyboardNotMoveModalDirective, LoaderComponent, TextControl, UiButtonComponent],
  template: `
    @if (form(); as form) {
      <h2 class="modal__title">{{ title() }}</h2>
      <div class="modal__content" keyboardNotMoveModal>
        <text-control
          [model]="form.getControl('address')"
          [form]="form.Form"
          [readonly]="form.Loading"
          (keydown.enter)="save(form)"
        />
      </div>
      <div class="modal__footer">
        <tv-ui-button class="modal__controls" [enabled]="form.Valid" (onClick)="save(form)"
          >Сохранить</tv-ui-button
        >
        <tv-ui-button class="modal__controls" type="link" (onClick)="cancel.next(undefined)"
          >Отменить</tv-ui-button
        >
      </div>
      <loader typeBg="transparent" [loading]="form.Loading" />
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AbonentAddEditModalComponent extends ModalComponentBase<void> {
  /**
   * Null until `initialize` has run; the template draws nothing before that.
   */
  protected readonly form = signal<NotificationAbonentFormModel | null>(null);
  protected readonly title = signal('');

  override initialize(form: NotificationAbonentFormModel, mode: AbonentEditMode): void {
    this.form.set(form);
    this.title.set(TITLES[mode]);
  }

  /**
   * Enter in the field comes here too, past the button's `enabled`, so validity is tested again.
   * The test of `Loading` keeps a second press from submitting while the form is busy.
   */
  protected save(form: NotificationAbonentFormModel): void {
    if (form.Valid && !form.Loading) this.submit.next();
  }
}
