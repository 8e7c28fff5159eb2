import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, switchMap, take } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';

/**
 * For a page outside the cabinet, called in its constructor. No timer watches its session: when the
 * bank has ended that, the client is led to the sign-in, and must not take this for a success.
 */
export function tellSessionEnd(): void {
  const modals = inject(ModalService);
  const { events } = inject(Router);
  inject(GlobalEventService)
    .onUnknownSession()
    .pipe(
      takeUntilDestroyed(),
      // Only there: the page that asks for the PIN clears the screen as it opens.
      switchMap(() => events.pipe(filter((event) => event instanceof NavigationEnd))),
      take(1),
    )
    .subscribe(() =>
      modals.showError('Вы долго не проявляли активность, и мы завершили сессию. Начните заново'),
    );
}
