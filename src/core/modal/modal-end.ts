import { ComponentRef } from '@angular/core';
import { merge, Observable, take } from 'rxjs';
import type { ModalContainer } from './modal.service';

/** Tells once that the modal now in the container is gone: the client has closed it, or another took its place. */
export function modalEnd({ InnerComponent, onClose }: ModalContainer<unknown>): Observable<void> {
  const destroyed$ = new Observable<void>((subscriber) => {
    if (!InnerComponent || InnerComponent.hostView.destroyed) subscriber.next();
    else InnerComponent.onDestroy(() => subscriber.next());
  });
  return merge(onClose, destroyed$).pipe(take(1));
}

/** Asked as `modalEnd` tells: what the client has closed is still there, and fades. */
export const isReplaced = (modal: ComponentRef<unknown> | null): boolean =>
  !!modal?.hostView.destroyed;
