import { Component, inject, ViewEncapsulation } from '@angular/core';
import { tracked } from '@bank/core/reactive/tracked';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { DownloadFileService } from '../download-file.service';
import { DocumentViewer } from './document-viewer';

@Component({
  selector: 'png-viewer',
  imports: [UiButtonComponent],
  template: `
    <div class="png-viewer__header">
      <h2 class="modal__title png-viewer__title">{{ label }}</h2>
      @if (additionalLabel) {
        <p class="png-viewer__subtitle">{{ additionalLabel }}</p>
      }
    </div>
    <div class="modal__content png-viewer__content">
      @if (base64) {
        <img class="png-viewer__img" [src]="base64" [alt]="label" (error)="onFailure.next()" />
      }
    </div>
    <div class="modal__footer png-viewer__footer">
      <div class="modal__controls">
        <tv-ui-button [loading]="loaderDownload" [enabled]="!loaderShared" (onClick)="download()">
          Сохранить
        </tv-ui-button>
        <tv-ui-button
          type="secondary"
          [loading]="loaderShared"
          [enabled]="!loaderDownload"
          (onClick)="send()"
        >
          Отправить
        </tv-ui-button>
      </div>
    </div>
  `,
  styleUrl: './document-viewer.scss',
  host: { class: 'png-viewer' },
  encapsulation: ViewEncapsulation.None,
})
export class PngViewerComponent extends DocumentViewer {
  /** The picture as a data address. */
  @tracked accessor base64: string | null = null;

  constructor() {
    super(inject(DownloadFileService));
  }

  override initialize(
    content: string,
    fileName: string,
    label: string,
    additionalLabel = '',
  ): void {
    this.base64 = content ? `data:image/png;base64,${content}` : null;
    this.fileName = fileName;
    this.label = label;
    this.additionalLabel = additionalLabel;
  }
}
