import { Type } from '@angular/core';
import { Observable } from 'rxjs';
import { ModalOpenOptions, ModalService } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';

export interface OpenedModal<Content> {
  content: Content;
  /** The client has closed it. */
  onClose: Observable<void>;
  /** Leaves alone whatever has taken its place: an answer may come long after the client has moved on. */
  close(): void;
}

export const AsSheet: ModalOpenOptions = { heightModal: 'auto' };

/** Shows a modal with these arguments of its `initialize`; its `cancel` closes it. */
export function openModal<Content extends AnyModal>(
  modals: ModalService,
  type: Type<Content>,
  given: Parameters<Content['initialize']>,
  options?: ModalOpenOptions,
): OpenedModal<Content> | undefined {
  const frame = modals.showModal(type);
  const content = frame?.InnerComponent?.instance;
  if (!frame || !content) return undefined;
  const close = (): void => {
    if (frame.InnerComponent?.instance === content) frame.close();
  };
  content.initialize(...given);
  content.cancel.subscribe(close);
  void frame.open(options);
  return { content, onClose: frame.onClose, close };
}
