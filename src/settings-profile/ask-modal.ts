import { Type } from '@angular/core';
import { EMPTY, merge, Observable, take, takeUntil, tap } from 'rxjs';
import { ModalContainer, ModalOpenOptions, ModalService } from '@bank/core/modal/modal.service';
import { AnyModal, ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { modalEnd } from '@bank/operations/confirmation/modal-end';

/**
 * Opens a sheet and delivers its one answer, with which it closes. Ends without one when the client
 * cancels or closes it, or another modal takes its place.
 */
export function askModal<Answer>(
  modals: ModalService,
  type: Type<ModalComponentBase<Answer>>,
  data: unknown[] = [],
  options: ModalOpenOptions = { heightModal: 'auto' },
): Observable<Answer> {
  const container = modals.showModal(type);
  const modal = container?.InnerComponent?.instance;
  if (!container || !modal) return EMPTY;
  modal.initialize(...data);
  void container.open(options);
  return modal.submit.pipe(
    takeUntil(modalLeft(container, modal)),
    take(1),
    tap(() => container.close()),
  );
}

/** Tells once that the modal is gone, by its own cancel or in any other way. */
export function modalLeft(
  container: ModalContainer<unknown>,
  modal: AnyModal,
): Observable<unknown> {
  return merge(modal.cancel.pipe(tap(() => container.close())), modalEnd(container)).pipe(take(1));
}
