/*
 * Turns a PDF definition into a Blob and passes it to a browser download, a window or a print. The
 * three public methods return at once and go through _build and _tellFailure, so a failed build
 * and a failed hand-over end in the same message. Only printing reports its progress, through
 * onPrint.
 */
import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { BankFileRequests } from './bank-file-requests';
import { downloadInBrowser, showInWindow } from './browser-documents';
import { PdfBuilder } from './builder/pdf-builder';
import { PdfDefinition } from './builder/pdf-definition';
import { PDF_TYPE } from './file-content';
import { NOT_OPENED } from './file-messages';

/** Hands built documents to a browser, without a viewer. Names are used as they are given. */
@Service()
export class PdfService extends BankFileRequests {
  /** True when a print starts, false when the browser has the document. */
  readonly onPrint = new Subject<boolean>();

  private readonly _builder = inject(PdfBuilder);
  private readonly _modals = inject(ModalService);

  createPdf(definition: PdfDefinition, name: string): void {
    const content = this._build(definition);
    void this._tellFailure(content.then((blob) => downloadInBrowser(blob, `${name}.pdf`)));
  }

  openAsPdf(definition: PdfDefinition, name: string): void {
    void this._tellFailure(showInWindow(this._build(definition), name));
  }

  printPdf(definition: PdfDefinition, name: string): void {
    this.onPrint.next(true);
    // showInWindow receives the unfinished build, so it is called in the caller's own turn and not
    // after the build.
    const printing = showInWindow(this._build(definition), `${name}.pdf`, { print: true });
    // _tellFailure turns a rejection into a message and resolves, so false follows true after a
    // failed print as well.
    void this._tellFailure(printing).then(() => this.onPrint.next(false));
  }

  private async _build(definition: PdfDefinition): Promise<Blob> {
    return new Blob([await this._builder.build(definition)], { type: PDF_TYPE });
  }

  private _tellFailure(work: Promise<void>): Promise<unknown> {
    return work.catch(() => this._modals.showError(NOT_OPENED));
  }
}
