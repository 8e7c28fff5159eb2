import { ErrorHandler, inject, Service } from '@angular/core';
import { defer, finalize, Observable, of, switchMap, tap } from 'rxjs';
import { busy } from '@bank/core/reactive/busy';
import { HttpError } from '@bank/core/requests/http-error';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhoneFile } from '@bank/device/files';
import { BankFileRequests } from './bank-file-requests';
import { PdfBuilder } from './builder/pdf-builder';
import { PdfDefinition } from './builder/pdf-definition';
import { PdfDownloadFileService } from './download-file.service';
import { base64toBlob, Bytes, decodeBase64, looksLikePdf, PDF_TYPE } from './file-content';
import { cleanFileName } from './safe-names';
import { Content, DocumentHandover } from './saving/document-handover';
import { PdfDownloadMenuComponent } from './saving/download-menu';
import { PdfViewerComponent } from './viewer/pdf-viewer';

/** Base64 as it came from the bank, which may have sent none. */
type Received = string | null | undefined;

/** For a file that the bank has sent without a name. */
const NAMELESS = 'document.pdf';

/**
 * Gets, shows, saves and shares PDF documents. Whatever goes wrong with a document is told to the
 * client here; only the failures of the bank's requests are left to their callers. Names of built
 * documents come without ".pdf", those of received ones as the bank gave them.
 */
@Service()
export class PdfMobileService extends BankFileRequests {
  private readonly _builder = inject(PdfBuilder);
  private readonly _facts = inject(DeviceFacts);
  private readonly _errors = inject(ErrorHandler);
  private readonly _handover = new DocumentHandover(inject(PdfDownloadFileService));

  /** The phone's own viewer shows nothing until the file is written, and the client taps again. */
  private readonly _isWriting = busy();

  /** Builds a document and shows it: in the viewer, on an iPhone in the phone's own. */
  showPdf(definition: PdfDefinition, name: string, label = name, additionalLabel?: string): void {
    const bytes = this._builder.build(definition);
    this._show(bytes, builtName(name), label, additionalLabel);
  }

  showPdfBase64(content: Received, given?: string, label?: string, additionalLabel?: string): void {
    const bytes = this._read(content);
    const name = given || NAMELESS;
    if (bytes) this._show(bytes, receivedName(name), label || name, additionalLabel);
  }

  /**
   * Shows a statement to be signed, on an iPhone too. The viewer stays open under whatever the
   * signing opens, and closes when the signing fails.
   */
  showNonAcceptCancellationNotice(
    content: Received,
    given: string | undefined,
    label: string | undefined,
    additionalLabel: string | undefined,
    title: string,
    sign: () => Observable<unknown>,
  ): void {
    const bytes = this._read(content);
    const viewer = bytes && this._handover.openViewer(PdfViewerComponent, { isAbove: false });
    if (!viewer) return;
    const name = given || NAMELESS;
    viewer.initialize(bytes, cleanFileName(name), label ?? name, additionalLabel, {
      newLabel: title,
      mainButtonName: 'Подписать',
      secondButtonName: 'Отменить',
    });
    viewer.onDownload.subscribe(() => viewer.cancel.next(undefined));
    viewer.onSend.subscribe(() => {
      if (viewer.loaderShared) return;
      viewer.loaderShared = true;
      const rest = (): void => void (viewer.loaderShared = false);
      defer(sign)
        .pipe(finalize(rest))
        .subscribe({
          next: rest,
          error: (error: unknown) => {
            viewer.cancel.next(undefined);
            this._errors.handleError(HttpError.safeCast(error));
          },
        });
    });
  }

  /** Saves a received file without showing it. */
  downloadBase64(content: Received, name?: string): void {
    this._handover.run(this.sharedOrDownloadBase64(content, name || NAMELESS, false));
  }

  /** Builds a document and saves it without showing it; on a phone a menu tells how far it has come. */
  createPdfFile(definition: PdfDefinition, name: string, menu?: PdfDownloadMenuComponent): void {
    if (!this._facts.isPhone) {
      const bytes = this._builder.build(definition);
      return this._handover.run(this.sharedOrDownloadFile(bytes, name, false));
    }
    const menu$ = menu ? of(menu) : this.showDownloadMenu();
    this._handover.run(menu$.pipe(switchMap((menu) => this._create(definition, name, menu))));
  }

  showDownloadMenu(): Observable<PdfDownloadMenuComponent> {
    return this._handover.showMenu(PdfDownloadMenuComponent);
  }

  /** For what `PdfBuilder` has made, or is making. */
  sharedOrDownloadFile(
    bytes: Bytes | Promise<Bytes>,
    name: string,
    share: boolean,
  ): Observable<void> {
    return this._handover.shareOrSave(asPdf(bytes), builtName(name), share);
  }

  sharedOrDownloadBase64(content: Received, name: string, share: boolean): Observable<void> {
    return this._handover.shareOrSave(() => base64toBlob(content), receivedName(name), share);
  }

  /** Saves a written file and asks whether to open it. */
  savePdfFile(file: PhoneFile): Observable<void> {
    return this._handover.saveAndAsk(file);
  }

  /** Writes the bytes and hands them to another application; nothing while a former file is being written. */
  showPdfNative(name: string, bytes: Bytes | Promise<Bytes>): void {
    if (this._isWriting()) return;
    const written$ = this._handover
      .write(asPdf(bytes), cleanFileName(name))
      .pipe(this._isWriting.during());
    this._handover.run(written$.pipe(switchMap((file) => this._handover.open(file))));
  }

  private _show(
    bytes: Bytes | Promise<Bytes>,
    name: string,
    label: string,
    additionalLabel?: string,
  ): void {
    if (this._facts.platform === 'ios') return this.showPdfNative(name, bytes);
    const viewer = this._handover.openViewer(PdfViewerComponent);
    if (!viewer) return;
    viewer.initialize(bytes, name, label, additionalLabel);
    this._handover.serve(viewer, (share) => this._handover.shareOrSave(asPdf(bytes), name, share));
  }

  /** The bytes of a received file; nothing, after a message, for what cannot be a PDF. */
  private _read(content: Received): Bytes | undefined {
    try {
      const bytes = decodeBase64(content);
      if (looksLikePdf(bytes)) return bytes;
    } catch {
      // Empty, or no Base64: the same message.
    }
    this._handover.tellUnreadable();
    return undefined;
  }

  private _create(
    definition: PdfDefinition,
    name: string,
    menu: PdfDownloadMenuComponent,
  ): Observable<PhoneFile> {
    return this._handover.write(asPdf(this._builder.build(definition)), builtName(name)).pipe(
      tap({
        next: (file) => menu.downloadFile(file),
        error: () => menu.cancel.next(undefined),
      }),
    );
  }
}

function builtName(name: string): string {
  return `${cleanFileName(name)}.pdf`;
}

/** Phones know a file's kind by its extension, and the bank names some documents by a title. */
function receivedName(name: string): string {
  const clean = cleanFileName(name);
  return /\.pdf$/i.test(clean) ? clean : `${clean}.pdf`;
}

function asPdf(bytes: Bytes | Promise<Bytes>): Content {
  return async () => new Blob([await bytes], { type: PDF_TYPE });
}
