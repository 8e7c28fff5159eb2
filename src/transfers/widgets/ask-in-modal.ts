import { Type } from '@angular/core';
import { defer, EMPTY, Observable, take, takeUntil, tap } from 'rxjs';
import { ModalHeight, ModalService } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { modalEnd } from '@bank/operations/confirmation/modal-end';

/**
 * Once subscribed to, shows a modal, and closes it with its first answer. Ends without one when the
 * modal is cancelled, closed or replaced.
 */
export function askInModal<Modal extends AnyModal>(
  modals: ModalService,
  type: Type<Modal>,
  prepare: (modal: Modal) => void,
  heightModal: ModalHeight = 'auto',
): Observable<unknown> {
  return defer(() => {
    const container = modals.showModal(type);
    const modal = container?.InnerComponent?.instance;
    if (!container || !modal) return EMPTY;
    prepare(modal);
    void container.open({ heightModal });
    return modal.submit.pipe(
      takeUntil(modal.cancel),
      takeUntil(modalEnd(container)),
      take(1),
      tap(() => container.close()),
    );
  });
}
