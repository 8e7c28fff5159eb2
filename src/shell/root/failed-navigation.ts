import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { isMissingCode, MissingCode } from '@bank/core/errors/missing-code.service';
import { showStartFailure } from '../start-failure';

/**
 * A failed navigation leaves the page shown before; the client is told when that was for want of a
 * connection. At the start there is no such page: an address that leads nowhere starts from the
 * beginning, and when that fails too, the client is told so.
 */
export function rescueFailedNavigation(): void {
  const router = inject(Router);
  const missingCode = inject(MissingCode);
  let hasPage = false;
  let isFromBeginning = location.pathname === '/';
  router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
    if (event instanceof NavigationEnd) hasPage ||= !event.urlAfterRedirects.startsWith('/load');
    if (!(event instanceof NavigationError)) return;
    if (hasPage) {
      if (isMissingCode(event.error)) missingCode.tell(event.url);
    } else if (isFromBeginning) {
      showStartFailure(() => location.replace('/'));
    } else {
      isFromBeginning = true;
      void router.navigateByUrl('/', { replaceUrl: true });
    }
  });
}
