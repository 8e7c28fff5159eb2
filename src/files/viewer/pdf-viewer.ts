import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { PdfDownloadFileService } from '../download-file.service';
import { DocumentViewer } from './document-viewer';
import { PdfPagesComponent, PdfSource } from './pdf-pages';

/** For a document that is shown for another purpose than to be kept. */
export interface PdfViewerTexts {
  /** A large line above the title. */
  newLabel?: string;
  mainButtonName?: string;
  secondButtonName?: string;
}

@Component({
  selector: 'pdf-viewer',
  imports: [PdfPagesComponent, UiButtonComponent],
  template: `
    @if (fileSrc) {
      <div class="pdf-viewer__header">
        @if (texts.newLabel) {
          <h2 class="modal__default-title pdf-viewer__new-title">{{ texts.newLabel }}</h2>
        }
        @if (label) {
          <h2 class="modal__title pdf-viewer__title">{{ label }}</h2>
        }
        @if (additionalLabel) {
          <p class="pdf-viewer__subtitle">{{ additionalLabel }}</p>
        }
      </div>
      <pdf-pages
        class="modal__content pdf-viewer__content"
        [source]="fileSrc"
        (shown)="isShown.set(true)"
        (failed)="onFailure.next()"
      />
      <div class="modal__footer pdf-viewer__footer">
        <div class="modal__controls">
          <tv-ui-button
            [loading]="loaderShared"
            [enabled]="isShown() && !loaderDownload"
            (onClick)="send()"
          >
            {{ texts.mainButtonName || 'Отправить' }}
          </tv-ui-button>
          <tv-ui-button
            type="link"
            [loading]="loaderDownload"
            [enabled]="isShown() && !loaderShared"
            (onClick)="download()"
          >
            {{ texts.secondButtonName || 'Сохранить' }}
          </tv-ui-button>
        </div>
      </div>
    }
  `,
  styleUrl: './document-viewer.scss',
  host: { class: 'pdf-viewer' },
  encapsulation: ViewEncapsulation.None,
})
export class PdfViewerComponent extends DocumentViewer {
  @tracked accessor fileSrc: PdfSource | null = null;
  @tracked accessor texts: PdfViewerTexts = {};
  /** Nothing is signed, sent or saved that the client could not see. */
  protected readonly isShown = signal(false);

  constructor() {
    super(inject(PdfDownloadFileService));
  }

  override initialize(
    fileSrc: PdfSource,
    fileName: string,
    label: string,
    additionalLabel = '',
    texts: PdfViewerTexts = {},
  ): void {
    this.fileSrc = fileSrc;
    this.fileName = fileName;
    this.label = label;
    this.additionalLabel = additionalLabel;
    this.texts = texts;
  }
}
