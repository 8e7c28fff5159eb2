/*
 * Shows a notice in a modal and reports which of its two ways was taken: `submit` for going on,
 * `cancel` for leaving. `initialize` puts the texts into a signal, and the template draws nothing
 * until they are there. The texts bound as HTML go through the sanitizing pipe first.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

/** The texts may hold markup. */
export interface TransferNotice {
  Title: string;
  Text: string;
  IconPath?: string;
  submitButtonText?: string;
  /**
   * Unlike the title, the text and the other caption, this one is interpolated as plain text:
   * markup in it would be shown as typed.
   */
  cancelButtonText?: string;
}

/** A notice with a way on and a way out. The opener closes it. */
@Component({
  selector: 'transfer-popup-notice',
  imports: [SanitizeHtmlPipe, UiButtonComponent],
  template: `
    @if (model(); as model) {
      <h2 class="modal__title">
        <span [innerHTML]="model.Title | sanitizeHtml"></span>
        @if (model.IconPath) {
          <img class="kind-sheet__mark" width="24" height="24" alt="" [src]="model.IconPath" />
        }
      </h2>
      <div class="modal__text" [innerHTML]="model.Text | sanitizeHtml"></div>
      <div class="kind-sheet__buttons">
        <tv-ui-button (onClick)="apply()">
          <span [innerHTML]="model.submitButtonText || 'Продолжить' | sanitizeHtml"></span>
        </tv-ui-button>
        <tv-ui-button type="link" (onClick)="reset()">{{ cancelText }}</tv-ui-button>
      </div>
    }
  `,
  styleUrl: './kind-sheets.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TransferPopupNoticeComponent extends ModalComponentBase<void> {
  protected readonly model = signal<TransferNotice | null>(null);

  protected get cancelText(): string {
    // Only a missing caption is replaced: an empty string stays empty, while `||` on the other
    // button replaces that too.
    return this.model()?.cancelButtonText ?? 'Отмена';
  }

  override initialize(model?: TransferNotice | null): void {
    // A call without a model keeps what is already shown.
    if (model) this.model.set(model);
  }

  apply(): void {
    this.submit.next();
  }

  reset(): void {
    this.cancel.next(undefined);
  }
}
