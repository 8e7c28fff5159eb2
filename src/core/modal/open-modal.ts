import { Injector, Type } from '@angular/core';
import type { Observable } from 'rxjs';
import type { ModalOpenOptions, ModalService, ShowModalOptions } from './modal.service';
import type { AnyModal } from './modal-component-base';
import { modalEnd } from './modal-end';

export interface OpenModalOptions extends ModalOpenOptions, ShowModalOptions {
  className?: string;
  /** The list or picker of a form control, which lies over the modal with the form. */
  isOfField?: boolean;
}

export interface OpenedModal<Content> {
  content: Content;
  injector: Injector;
  /** The client has closed it by its frame. */
  onClose: Observable<void>;
  /** Tells once that it is gone, in whichever way. */
  end$: Observable<void>;
  /** Fulfilled once it covers the page. */
  opened: Promise<void>;
  /** Leaves alone whatever has taken its place: an answer may come long after the client has moved on. */
  close(): void;
}

export const AsSheet: OpenModalOptions = { heightModal: 'auto' };
/** Before a card or a deposit is closed: the cross must not sound like a yes. */
export const AsQuestion: OpenModalOptions = { ...AsSheet, closeName: 'Отмена' };
/**
 * Of an order's result, which may come late: it lies above whatever the client has open by then, such
 * as the code of another order, and never takes its place.
 */
export const AsResult: OpenModalOptions = { isAbove: true, outlastsPage: true };
export const AsHint: OpenModalOptions = { heightModal: 'hint', isHint: true };
export const AsStories: OpenModalOptions = { className: 'modal_full modal-onboarding' };

/**
 * Shows a modal, and initialises it with what is given. Its own "cancel" closes it. One that must
 * hear of its `onClose` is initialised by its caller, right after.
 */
export function openModal<Content extends AnyModal>(
  modals: ModalService,
  type: Type<Content>,
  given?: Parameters<Content['initialize']>,
  options: OpenModalOptions = {},
): OpenedModal<Content> | undefined {
  const frame = options.isOfField ? modals.showControlModal(type) : modals.showModal(type, options);
  const shown = frame?.InnerComponent;
  if (!frame || !shown) return undefined;
  const { instance: content, injector } = shown;
  const end$ = modalEnd(frame);
  if (given) content.initialize(...given);
  const opened = frame.open(options, options.className);
  const close = () => void (frame.InnerComponent === shown && frame.close());
  return { content, injector, onClose: frame.onClose, end$, opened, close };
}
