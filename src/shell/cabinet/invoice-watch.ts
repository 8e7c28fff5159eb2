import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map, startWith, switchMap, take } from 'rxjs';
import { MeToMeModalManagerService, PAYMENTS_TAB } from '@bank/fps/me-to-me-modal-manager.service';

/** Offers another bank's pending request at every arrival on the payments tab. Runs at every entry into the cabinet. */
export function start(): void {
  const manager = inject(MeToMeModalManagerService);
  const router = inject(Router);
  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      map((event) => event.urlAfterRedirects),
      // The client may have arrived before this code has.
      startWith(router.url),
      filter((url) => url.split(';')[0] === PAYMENTS_TAB),
      switchMap(() => manager.showMeToMeInvoiceModalIfCan().pipe(take(1))),
      takeUntilDestroyed(),
    )
    .subscribe();
}
