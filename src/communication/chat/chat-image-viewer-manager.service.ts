/*
 * Opens the image viewer as a modal and keeps its handle, so that the former picture can be closed
 * before the next one opens.
 */
import { inject, Service } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { OpenedModal, openModal } from '@bank/core/modal/open-modal';
import { ChatImageViewerComponent } from '../widgets/image-viewer/chat-image-viewer';

/** Shows one picture of the chat at a time in full size. */
@Service()
export class ChatImageViewerService {
  private readonly _modals = inject(ModalService);
  private _open?: OpenedModal<ChatImageViewerComponent>;

  show(imageSrc: string): void {
    this.close();
    this._open = openModal(this._modals, ChatImageViewerComponent, [imageSrc]);
  }

  close(): void {
    this._open?.close();
    // Without the handle a repeated close does nothing.
    this._open = undefined;
  }
}
