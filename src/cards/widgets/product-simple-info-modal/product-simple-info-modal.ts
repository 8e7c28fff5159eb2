/*
 * Shows a title and one or two paragraphs over a confirming button, and emits `true` when it is
 * pressed. After initialize has filled in the texts, the opener can turn `loading` on while its
 * own work runs, which shows the loader and disables the button until it is turned off. The title
 * and the button's text are interpolated, so markup in them would show as plain characters.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';

/** Says what a step means, over the one button that takes it. */
@Component({
  selector: 'product-simple-info-modal',
  imports: [LoaderComponent, SanitizeHtmlPipe, UiButtonComponent],
  template: `
    <h2 class="modal__title">{{ title() }}</h2>
    <div class="modal__content">
      <p class="modal__subtitle" [innerHTML]="info() | sanitizeHtml"></p>
      @if (additionalInfo()) {
        <p class="modal__subtitle" [innerHTML]="additionalInfo() | sanitizeHtml"></p>
      }
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" [enabled]="!loading()" (onClick)="editAlias()">{{
        confirmButtonText()
      }}</tv-ui-button>
    </div>
    <loader typeBg="transparent" [loading]="loading()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ProductSimpleInfoModalComponent extends ModalComponentBase<true> {
  /** The opener's to set. */
  readonly loading = signal(false);

  protected readonly title = signal('');
  protected readonly info = signal('');
  protected readonly confirmButtonText = signal('');
  protected readonly additionalInfo = signal('');

  /** Both texts may hold markup. */
  override initialize(
    title: string,
    info: string,
    confirmButtonText: string,
    additionalInfo = '',
  ): void {
    this.title.set(title);
    this.info.set(info);
    this.confirmButtonText.set(confirmButtonText);
    // Left empty, it keeps the second paragraph out of the page altogether.
    this.additionalInfo.set(additionalInfo);
    // A sheet that is filled anew starts with a live button, whatever was left on before.
    this.loading.set(false);
  }

  editAlias(): void {
    // The signal that disables the button is asked here too, so nothing is submitted while the
    // opener is at work.
    if (!this.loading()) this.submit.next(true);
  }
}
