import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { filter, Observable } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { endedSessions } from '@bank/core/reactive/session-end';
import { onceBack } from './order-guard';

/**
 * Gives, in an injection context, what names an operation's result again when the end of a session
 * closes its window: it may have come up while the client was away. `closed$` is the window's
 * `onClose`.
 */
export function resultReminder(): (
  closed$: Observable<unknown>,
  title: string,
  note?: string,
) => void {
  const [router, modals] = [inject(Router), inject(ModalService)];
  return (closed$, title, note = 'Подробности есть в истории операций.') => {
    const session = endedSessions();
    closed$
      .pipe(filter(() => session !== endedSessions()))
      .subscribe(() => onceBack(router, () => modals.showInfo(note, title)));
  };
}
