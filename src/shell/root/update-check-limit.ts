import { DestroyRef, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, filter, interval, switchMap } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { AppUpdateService } from '@bank/updates/app-update.service';

/** The first page and the sign-in wait for the update check: one that stays silent counts as failed. */
export function limitUpdateCheck(injector: Injector): void {
  const { serviceInitialized$ } = injector.get(AppUpdateService);
  const modals = injector.get(ModalService);
  serviceInitialized$
    .pipe(
      switchMap((isChecked) => (isChecked === null ? interval(GIVE_UP_AFTER) : EMPTY)),
      // The question about a lost connection waits for the client, and the check goes on after it.
      filter(() => !modals.IsOpenModal),
      takeUntilDestroyed(injector.get(DestroyRef)),
    )
    .subscribe(() => serviceInitialized$.next(false));
}
