import { DestroyRef } from '@angular/core';
import { Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { OpenedModal } from '@bank/core/modal/open-modal';
import { endedSessions, SessionEnds } from '@bank/core/reactive/session-end';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { onceBack, onceGoneOn } from './once-back';

/**
 * Names an operation's result again when the end of a session, or the warning before it, has closed
 * its window: it may have come up while the client was away. A title that may still change is a function.
 */
export function remindOfResult(
  { injector, onClose }: Pick<OpenedModal<unknown>, 'injector' | 'onClose'>,
  title: string | (() => string),
  note = 'Подробности есть в истории операций.',
): void {
  const [router, modals] = [injector.get(Router), injector.get(ModalService)];
  const [toasts, ends] = [injector.get(ToastsService), injector.get(SessionEnds)];
  const life = injector.get(DestroyRef);
  const session = endedSessions();
  const heading = (): string => (typeof title === 'string' ? title : title());
  const remind = (): void => onceBack(router, ends, () => modals.showInfo(note, heading()));
  onClose.subscribe(() => {
    if (session !== endedSessions()) return remind();
    // What the client closes is still there, and fades. The warning takes its place at once.
    if (!life.destroyed) return;
    toasts.showOutcomeToast(heading());
    const forget = ends.register('session', () => {
      forget();
      remind();
    });
    onceGoneOn(router, forget);
  });
}
