/*
 * Connects the picture viewer, the phone's file service and the shared DocumentHandover. showPng
 * opens a viewer and lets its buttons call sharedOrDownloadBase64Png, which decodes the picture
 * again for each save or share. The handover tells the client about failures, so callers need no
 * message of their own.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { PhoneFile } from '@bank/device/files';
import { DownloadFileService } from './download-file.service';
import { base64toBlob, PNG_TYPE } from './file-content';
import { cleanFileName } from './safe-names';
import { DocumentHandover } from './saving/document-handover';
import { DownloadMenuComponent } from './saving/download-menu';
import { PngViewerComponent } from './viewer/png-viewer';

/** Shows, saves and shares documents that the bank sends as pictures, in Base64. */
@Service()
export class PngService {
  private readonly _handover = new DocumentHandover(inject(DownloadFileService));

  /** The name brings its own ".png". */
  showPng(
    content: string | null | undefined,
    name: string,
    label = name,
    additionalLabel?: string,
  ): void {
    // Only missing or empty content is stopped here; the text goes to the viewer undecoded, and a
    // viewer that cannot show it reports through onFailure.
    if (!content) return this._handover.tellUnreadable();
    const viewer = this._handover.openViewer(PngViewerComponent);
    if (!viewer) return;
    viewer.initialize(content, cleanFileName(name), label, additionalLabel);
    this._handover.serve(viewer, (share) => this.sharedOrDownloadBase64Png(content, name, share));
  }

  sharedOrDownloadBase64Png(content: string, name: string, share: boolean): Observable<void> {
    // Decoding waits inside a function, so that text which is no Base64 fails within the
    // handover's stream, where the message is shown, and not in the caller.
    const picture = (): Blob => base64toBlob(content, PNG_TYPE);
    return this._handover.shareOrSave(picture, cleanFileName(name), share);
  }

  /** Saves a written file and asks whether to open it. */
  savePngFile(file: PhoneFile): Observable<void> {
    return this._handover.saveAndAsk(file);
  }

  showDownloadMenu(): Observable<DownloadMenuComponent> {
    return this._handover.showMenu(DownloadMenuComponent);
  }
}
