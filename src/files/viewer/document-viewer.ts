import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { tracked } from '@bank/core/reactive/tracked';
import { PhoneFileService } from '../download-file.service';

/** A document under its titles, with a button to save and one to send. The work is its opener's. */
export abstract class DocumentViewer extends ModalComponentBase<void> {
  readonly onDownload = new Subject<void>();
  readonly onSend = new Subject<void>();
  /** The document cannot be shown. */
  readonly onFailure = new Subject<void>();

  @tracked accessor label = '';
  @tracked accessor additionalLabel = '';
  @tracked accessor fileName = '';
  /** A save is running. */
  @tracked accessor loaderDownload = false;
  /** A share is running. */
  @tracked accessor loaderShared = false;

  private readonly _goBack = inject(GoBackEventService, { optional: true });

  constructor({ saveFileError, saveFileResume }: PhoneFileService) {
    super();
    saveFileError.pipe(takeUntilDestroyed()).subscribe(() => (this.loaderDownload = false));
    saveFileResume.pipe(takeUntilDestroyed()).subscribe(() => (this.loaderDownload = true));
  }

  download(): void {
    this.onDownload.next();
  }

  send(): void {
    this.onSend.next();
  }

  toBack(): void {
    this._goBack?.goBack();
  }
}
