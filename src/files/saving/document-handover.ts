import { inject, Type } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  finalize,
  from,
  map,
  Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhoneFile } from '@bank/device/files';
import { downloadInBrowser } from '../browser-documents';
import { PhoneFileService } from '../download-file.service';
import { NO_APPLICATION, NOT_OPENED } from '../file-messages';
import { DocumentViewer } from '../viewer/document-viewer';
import { DownloadConfirmModalComponent } from './download-confirm-modal';
import { DownloadMenuBase } from './download-menu';

/** Makes a document's content; it may fail, as a definition or a text from the bank may. */
export type Content = () => Blob | Promise<Blob>;

/**
 * How a document gets to the client, the same for PDF files and pictures: the viewer's two buttons,
 * the question after a save, the menu. A stream that fails has told the client why. To be made in
 * an injection context.
 */
export class DocumentHandover {
  private readonly _modals = inject(ModalService);
  private readonly _facts = inject(DeviceFacts);
  private readonly _inSession = untilSessionEnds();

  constructor(private readonly _files: PhoneFileService) {}

  /** Opens a viewer, and closes it with a message when it cannot show its document. */
  openViewer<Viewer extends DocumentViewer>(
    type: Type<Viewer>,
    { isAbove = true } = {},
  ): Viewer | undefined {
    const opened = openModal(this._modals, type, undefined, { isAbove });
    if (!opened) return undefined;
    const { content: viewer, onClose } = opened;
    let isOpen = true;
    onClose.subscribe(() => (isOpen = false));
    viewer.onFailure.subscribe(() => {
      viewer.cancel.next(undefined);
      if (isOpen) this.tellUnreadable();
    });
    return viewer;
  }

  /** Lets each of a viewer's buttons run one save or one share at a time. */
  serve(viewer: DocumentViewer, handOver: (share: boolean) => Observable<void>): void {
    const run = (flag: 'loaderShared' | 'loaderDownload'): void => {
      if (viewer[flag]) return;
      viewer[flag] = true;
      this.run(handOver(flag === 'loaderShared').pipe(finalize(() => (viewer[flag] = false))));
    };
    viewer.onDownload.subscribe(() => run('loaderDownload'));
    viewer.onSend.subscribe(() => run('loaderShared'));
  }

  /** Starts a stream whose end nobody waits for. */
  run(steps$: Observable<unknown>): void {
    steps$.pipe(catchError(() => EMPTY)).subscribe();
  }

  tellUnreadable(): void {
    this._modals.showError(NOT_OPENED);
  }

  /** A browser downloads in both cases. Delivers when the sheet has closed, or the question is up. */
  shareOrSave(content: Content, name: string, share: boolean): Observable<void> {
    if (!this._facts.isPhone) {
      return this._make(content).pipe(map((blob) => downloadInBrowser(blob, name)));
    }
    return this.write(content, name).pipe(
      switchMap((file) =>
        share ? this._files.shareFile(file, 'вложения') : this.saveAndAsk(file),
      ),
      map(() => undefined),
    );
  }

  write(content: Content, name: string): Observable<PhoneFile> {
    return this._make(content).pipe(switchMap((blob) => this._files.write(name, blob)));
  }

  saveAndAsk(file: PhoneFile): Observable<void> {
    return this._files.saveFile(file).pipe(switchMap((saved) => this._askToOpen(saved)));
  }

  /** Hands a file to another application; when none takes it, the topmost modal makes way for the message. */
  open(file: PhoneFile): Observable<void> {
    return this._files.openFile(file).pipe(
      catchError(() => {
        void this._modals.closeAll().then(() => this._modals.showError(NO_APPLICATION));
        return EMPTY;
      }),
    );
  }

  /** Delivers the menu once it is open. */
  showMenu<Menu extends DownloadMenuBase>(type: Type<Menu>): Observable<Menu> {
    const menu = openModal(this._modals, type, undefined, AsSheet);
    if (!menu) return EMPTY;
    menu.content.initialize(null);
    menu.content.submit.subscribe(menu.close);
    return from(menu.opened).pipe(
      this._inSession(),
      map(() => menu.content),
    );
  }

  private _make(content: Content): Observable<Blob> {
    return defer(async () => content()).pipe(
      this._inSession(),
      tap({ error: () => this.tellUnreadable() }),
    );
  }

  private _askToOpen(saved: PhoneFile): Observable<void> {
    const options = { ...AsSheet, isAbove: true };
    const question = openModal(this._modals, DownloadConfirmModalComponent, undefined, options);
    if (!question) return of(undefined);
    const { onConfirm, cancel } = question.content;
    onConfirm.pipe(exhaustMap(() => this.open(saved))).subscribe(question.close);
    // The question has closed by then, so this closes the viewer beneath it.
    cancel.subscribe(() => void this._modals.closeAll());
    return from(question.opened);
  }
}
