import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '../button/button';
import { DialogMarkupPipe } from './dialog-markup.pipe';

/** A longer explanation with one button, which delivers `submit`. The caller closes the frame. */
@Component({
  selector: 'detail-modal',
  imports: [DialogMarkupPipe, UiButtonComponent],
  template: `
    <div class="detail-modal">
      <div
        class="detail-modal__content modal__text-beside-close"
        [innerHTML]="text() | dialogMarkup: 'lines'"
      ></div>
      <div class="modal__footer">
        <div class="modal__controls">
          <tv-ui-button class="detail-modal__btn-close" (onClick)="closeLayer()">Ок</tv-ui-button>
        </div>
      </div>
    </div>
  `,
  styleUrl: './detail-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DetailModalComponent extends ModalComponentBase<void> {
  protected readonly text = signal('');

  /** The title is the caller's label, which already stands beside the link that opened this. */
  override initialize(text: string | null | undefined, _title?: string): void {
    this.text.set(text ?? '');
  }

  closeLayer(): void {
    this.submit.next();
  }
}
