import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { breakLines } from '@bank/core/markup/line-breaks';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '../button/button';

/** A longer explanation with one button, which delivers `submit`. The caller closes the frame. */
@Component({
  selector: 'detail-modal',
  imports: [UiButtonComponent],
  template: `
    <div class="detail-modal">
      <div class="detail-modal__content modal__text-beside-close" [innerHTML]="markup()"></div>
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
  private readonly _text = signal('');
  private readonly _cleaner = inject(MarkupCleaner);
  protected readonly markup = computed(() => this._cleaner.trusted(breakLines(this._text())));

  /** The title is the caller's label, which already stands beside the link that opened this. */
  override initialize(text: string | null | undefined, _title?: string): void {
    this._text.set(text ?? '');
  }

  closeLayer(): void {
    this.submit.next();
  }
}
