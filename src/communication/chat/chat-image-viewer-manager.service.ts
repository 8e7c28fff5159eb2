import { inject, Service } from '@angular/core';
import { ModalContainer, ModalService } from '@bank/core/modal/modal.service';
import { ChatImageViewerComponent } from '../widgets/image-viewer/chat-image-viewer';

/** Shows one picture of the chat at a time in full size. */
@Service()
export class ChatImageViewerService {
  private readonly _modals = inject(ModalService);
  private _open: ModalContainer<ChatImageViewerComponent> | null = null;

  show(imageSrc: string): void {
    this.close();
    const viewer = (this._open = this._modals.showModal(ChatImageViewerComponent));
    viewer?.InnerComponent?.instance.initialize(imageSrc);
    void viewer?.open();
  }

  close(): void {
    // The container may hold another modal by now.
    if (this._open?.InnerComponent?.instance instanceof ChatImageViewerComponent)
      this._open.close();
    this._open = null;
  }
}
