/*
 * Asks the client to confirm switching the code word off and gives back only the answer: one
 * button fires submit, the other cancel. It sends nothing itself; the page that opens it starts
 * the deletion once an answer has been delivered.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

@Component({
  selector: 'delete-codeword-modal',
  imports: [UiButtonComponent],
  template: `
    <div class="modal__content">
      <h2 class="modal__title">Кодовое слово</h2>
      <p class="modal__text">
        Процесс входа значительно упростится и ухудшится безопасность.<br />
        Нажимая кнопку «Отключить», Вы берете на себя ответственность за безопасность своих данных
      </p>
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="submit.next()">Отключить</tv-ui-button>
      <tv-ui-button class="modal__controls" type="link" (onClick)="cancel.next(undefined)"
        >Отмена</tv-ui-button
      >
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DeleteCodewordModalComponent extends ModalComponentBase<void> {
  /**
   * There is nothing to take in, which matches the empty argument list with which the code word
   * page opens the dialog.
   */
  override initialize(): void {}
}
