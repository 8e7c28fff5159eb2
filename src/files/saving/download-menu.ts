import { Component, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { EMPTY, Subscription } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhoneFile } from '@bank/device/files';
import {
  DownloadFileService,
  PdfDownloadFileService,
  PhoneFileService,
} from '../download-file.service';

/** Shows a document on its way into the phone, then offers to open it. It closes when nothing was saved. */
export abstract class DownloadMenuBase extends ModalComponentBase<void> {
  modelId: string | null = null;
  /** On an iPhone the written file, elsewhere its saved copy. */
  readonly file = signal<PhoneFile | null>(null);
  protected readonly ios = inject(DeviceFacts).platform === 'ios';
  private readonly _life = inject(DestroyRef);
  private _listening?: Subscription;

  constructor(
    private readonly _files: PhoneFileService,
    private readonly _extension: string,
  ) {
    super();
    this._life.onDestroy(() => {
      this._listening?.unsubscribe();
      _files.unsubscribe();
    });
  }

  override initialize(modelId: string | null): void {
    this.modelId = modelId;
  }

  /** Takes over a file that has been written into the cache. */
  downloadFile(written: PhoneFile): void {
    if (this.ios) this.file.set(written);
    else this.download();
    void this._closeUnless(this._files.saveAndOffer(written, this.ios));
  }

  downloadWithUrl(address: string, extension = this._extension): void {
    if (!this.ios) this.download();
    const name = `document_${this.modelId}.${extension}`;
    void this._closeUnless(this._files.saveUrlFile(address, name, this.ios));
  }

  /** Shows every copy that is saved from now on. */
  download(): void {
    // The client may have closed the menu while the document was being built.
    if (this._life.destroyed) return;
    this._listening ??= this._files.loadFile.subscribe((saved) => this.file.set(saved));
  }

  openFile(): void {
    this.submit.next();
    const file = this.file();
    if (file) this._files.openOrTell(file, EMPTY);
  }

  private async _closeUnless(isSaved: Promise<boolean>): Promise<void> {
    if (!(await isSaved)) this.cancel.next(undefined);
  }
}

@Component({
  selector: 'download-menu',
  templateUrl: './download-menu.html',
  styleUrl: './download-menu.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DownloadMenuComponent extends DownloadMenuBase {
  constructor() {
    super(inject(DownloadFileService), 'png');
  }
}

@Component({
  selector: 'pdf-download-menu',
  templateUrl: './download-menu.html',
  styleUrl: './download-menu.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PdfDownloadMenuComponent extends DownloadMenuBase {
  constructor() {
    super(inject(PdfDownloadFileService), 'pdf');
  }
}
