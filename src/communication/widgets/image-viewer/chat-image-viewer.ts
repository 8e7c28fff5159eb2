/*
 * Shows one picture in a modal and swaps it for an alert text when the browser fails to load it.
 * `initialize` puts the address into a signal bound to the `img`; the element's error event leads
 * to `showErrorMessage`, whose signal picks the other branch of the template.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';

@Component({
  template: `
    @if (isErrorOccurred()) {
      <p role="alert">{{ errorMessage }}</p>
    } @else {
      <img alt="Изображение из чата" [src]="imageSrc()" (error)="showErrorMessage()" />
    }
  `,
  styles: `
    .chat-image-viewer {
      display: flex;
      align-items: center;
      justify-content: center;
      min-height: 50dvh;
      padding: 48px var(--gutter) var(--gap-6);
      color: var(--text-soft);
      font: var(--type-row);
    }
    .chat-image-viewer img {
      max-width: 100%;
      max-height: 72dvh;
      border-radius: var(--radius-control);
      object-fit: contain;
    }
  `,
  host: { class: 'chat-image-viewer' },
  encapsulation: ViewEncapsulation.None,
})
export class ChatImageViewerComponent extends ModalComponentBase {
  protected readonly imageSrc = signal('');
  protected readonly isErrorOccurred = signal(false);
  protected readonly errorMessage = 'Не удалось открыть изображение';

  override initialize(src: string): void {
    this.imageSrc.set(src);
  }

  showErrorMessage(): void {
    // The flag goes one way only: the `img` leaves the template with it, so no further error event
    // can follow.
    this.isErrorOccurred.set(true);
  }
}
