import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { takeWhile } from 'rxjs';
import { showStartFailure } from '../start-failure';

/**
 * A failed navigation leaves the page shown before, and at the start there is none. An address that
 * leads nowhere starts from the beginning; when that fails too, the client is told so.
 */
export function rescueFirstNavigation(): void {
  const router = inject(Router);
  let isFromBeginning = location.pathname === '/';
  router.events
    .pipe(
      takeWhile(
        (event) => !(event instanceof NavigationEnd) || event.urlAfterRedirects.startsWith('/load'),
      ),
      takeUntilDestroyed(),
    )
    .subscribe((event) => {
      if (!(event instanceof NavigationError)) return;
      if (isFromBeginning) {
        showStartFailure(() => location.replace('/'));
      } else {
        isFromBeginning = true;
        void router.navigateByUrl('/', { replaceUrl: true });
      }
    });
}
