import { Type } from '@angular/core';
import { defer, EMPTY, finalize, Observable, take, takeUntil, tap } from 'rxjs';
import type { ModalService } from './modal.service';
import { AnyModal, ModalComponentBase } from './modal-component-base';
import { AsSheet, openModal } from './open-modal';

type AnswerOf<Content> = Content extends ModalComponentBase<infer Answer> ? Answer : never;

/**
 * Once subscribed to, asks in a modal and delivers its first answer, with which it closes, as it does
 * when nobody waits for one any more. Ends without one when it is cancelled, closed or replaced.
 */
export function askInModal<Content extends AnyModal>(
  modals: ModalService,
  type: Type<Content>,
  given?: Parameters<Content['initialize']>,
  options = AsSheet,
): Observable<AnswerOf<Content>> {
  return defer(() => {
    const modal = openModal(modals, type, given, options);
    if (!modal) return EMPTY;
    const { submit, cancel } = modal.content as ModalComponentBase<AnswerOf<Content>>;
    return submit.pipe(
      takeUntil(cancel),
      takeUntil(modal.end$),
      take(1),
      tap(modal.close),
      finalize(modal.close),
    );
  });
}
