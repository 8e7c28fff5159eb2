import { DestroyRef, inject, runInInjectionContext } from '@angular/core';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { OpenedModal } from '@bank/core/modal/open-modal';
import { endedSessions, SessionEnds } from '@bank/core/reactive/session-end';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { onceBack, onceGoneOn } from './once-back';

/**
 * Gives, to the component in an operation's result window, what names the result again when the end
 * of a session or the warning before it closes that window: it may have come up while the client
 * was away. `closed$` is the window's `onClose`.
 */
export function resultReminder(): (
  closed$: Observable<unknown>,
  title: string,
  note?: string,
) => void {
  const [router, modals, toasts] = [inject(Router), inject(ModalService), inject(ToastsService)];
  const [ends, life] = [inject(SessionEnds), inject(DestroyRef)];
  return (closed$, title, note = 'Подробности есть в истории операций.') => {
    const session = endedSessions();
    const remind = (): void => onceBack(router, () => modals.showInfo(note, title));
    closed$.subscribe(() => {
      if (session !== endedSessions()) return remind();
      // What the client closes is still there, and fades. The warning takes its place at once.
      if (!life.destroyed) return;
      toasts.showOutcomeToast(title);
      const forget = ends.register('session', () => {
        forget();
        remind();
      });
      onceGoneOn(router, forget);
    });
  };
}

/** The same for whoever opens the window. */
export function remindOfResult(
  { injector, onClose }: OpenedModal<unknown>,
  title: string,
  note?: string,
): void {
  runInInjectionContext(injector, resultReminder)(onClose, title, note);
}
