/*
 * Warns that only a branch can set the automatic payment up again, and emits on `submit` when the
 * client confirms. It revokes nothing itself: the page goes on to the notice after that.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

/** Asks whether an authorisation is to end: the application can't give it again. */
@Component({
  selector: 'template-non-accept-delete-modal',
  imports: [UiButtonComponent],
  template: `
    <h2 class="modal__title modal__text-beside-close">Удаление автоплатежа</h2>
    <p class="non-accept__note">Повторное создание автоплатежа возможно только в отделении банка</p>
    <hr class="non-accept__divider" />
    <tv-ui-button (onClick)="submit.next(undefined)">Удалить</tv-ui-button>
  `,
  styleUrl: './non-accept-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NonAcceptDeleteModalComponent extends ModalComponentBase<void> {
  /**
   * The page opens this modal with no arguments, so there is nothing to take over.
   */
  override initialize(): void {}
}
