import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, take } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';

/** What stands between the password and the balances, in the order of its use. It has a budget. */
const way = [
  () => import('@bank/auth/password-sign-in.service'),
  () => import('@bank/core/storage/salted-cipher'),
  () => import('../cabinet/cabinet.routes'),
  () => import('@bank/dashboard/main.routes'),
  () => import('@bank/auth/session-time-life.service'),
  () => import('@bank/auth/user.service'),
];

/**
 * Fetches the way to the main page from the client's first touch on, while they sign in. Left to
 * first use, each piece would be asked for only when the one before it has arrived.
 */
export function loadCabinetAhead(): void {
  const page = inject(DOCUMENT);
  merge(fromEvent(page, 'pointerdown'), fromEvent(page, 'focusin'))
    .pipe(take(1), takeUntilDestroyed())
    .subscribe(() => {
      // Whoever needs a piece that has not come tells the client.
      for (const load of way) load().catch(log);
      for (const weight of [500, 700]) page.fonts?.load(`${weight} 16px Roboto`, '₽').catch(log);
    });
}
