/*
 * Puts a yes-or-no question and reports the answer through two subjects, without touching the file
 * itself. DocumentHandover subscribes to both: it opens the file on onConfirm, and closes what
 * lies beneath on cancel.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

/** Asks whether a saved file, a PDF or a picture, is to be opened. */
@Component({
  selector: 'download-confirm-modal',
  imports: [UiButtonComponent],
  template: `
    <div class="modal__header">
      <h2 class="modal__title">Файл загружен</h2>
      <p class="modal__subtitle download-confirm-modal__subtitle">Открыть его для просмотра?</p>
    </div>
    <div class="modal__footer">
      <div class="modal__controls">
        <tv-ui-button (onClick)="confirm()">Да</tv-ui-button>
        <tv-ui-button type="link" (onClick)="exit()">Нет</tv-ui-button>
      </div>
    </div>
  `,
  styles: '.download-confirm-modal__subtitle { margin: 0; }',
  host: { class: 'download-confirm-modal' },
  encapsulation: ViewEncapsulation.None,
})
export class DownloadConfirmModalComponent extends ModalComponentBase<void> {
  /**
   * Emitting does not close the question. The handover closes it once the file has been opened,
   * and ignores further taps while the opening runs.
   */
  readonly onConfirm = new Subject<void>();

  confirm(): void {
    this.onConfirm.next();
  }

  exit(): void {
    this.cancel.next(undefined);
  }
}
