/*
 * Shows the outcome of a revocation. The page passes the bank's answer to `initialize`, which
 * copies the file's name and content into tracked fields for the template. The button for the
 * notice appears only if there is content, and opens it in the PDF viewer.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { tracked } from '@bank/core/reactive/tracked';
import { PdfMobileService } from '@bank/files/pdf-mobile.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** The bank's answer to a revocation. */
export interface RevokedNonAccept {
  FILENAME?: string;
  BASE64?: string;
}

/** Says that an authorisation has ended, and has the signed notice. */
@Component({
  selector: 'non-accept-delete-success-modal',
  imports: [SvgComponent, UiButtonComponent],
  template: `
    <div class="non-accept-success">
      <span class="non-accept-success__badge">
        <tv-svg without-hover iconPath="sprite.svg#check-select" />
      </span>
      <h2 class="modal__title">Автоплатеж удален</h2>
      @if (BASE64) {
        <button type="button" class="non-accept-success__file" (click)="openPdf()">
          <tv-svg without-hover iconPath="sprite.svg#file-pdf" />
          Заявление об отмене заранее данного акцепта
        </button>
      }
    </div>
    <tv-ui-button (onClick)="toTemplates()">К шаблонам</tv-ui-button>
  `,
  // The page, whose file this is, leaves while the modal is open.
  styleUrl: './non-accept-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class NonAcceptDeleteSuccessModalComponent extends ModalComponentBase<void> {
  @tracked accessor FILENAME: string | undefined;
  @tracked accessor BASE64: string | undefined;

  private readonly _pdf = inject(PdfMobileService);

  /**
   * Both parts of the answer may be missing; the success is shown all the same, just without the
   * file.
   */
  override initialize({ FILENAME, BASE64 }: RevokedNonAccept): void {
    this.FILENAME = FILENAME;
    this.BASE64 = BASE64;
  }

  openPdf(): void {
    this._pdf.showPdfBase64(this.BASE64, this.FILENAME);
  }

  toTemplates(): void {
    // No navigation is needed here: the page has called `_parent.open()` before it opened this
    // modal, so closing is enough.
    this.cancel.next(undefined);
  }
}
