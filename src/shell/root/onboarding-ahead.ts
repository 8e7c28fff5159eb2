import { inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { delay, filter, switchMap, take } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';

/** The first page loads what it needs itself before anything else takes the line. */
const HEAD_START = 1000;

/** Fetches the pictures of the bank's announcements while the client signs in. */
export function loadOnboardingPictures(): void {
  const injector = inject(Injector);
  inject(Router)
    .events.pipe(
      filter(
        (event) => event instanceof NavigationEnd && !event.urlAfterRedirects.startsWith('/load'),
      ),
      take(1),
      delay(HEAD_START),
      switchMap(() => import('@bank/core/onboarding/on-boarding.service')),
      takeUntilDestroyed(),
    )
    .subscribe({
      next: ({ OnBoardingService }) => injector.get(OnBoardingService).initLoadChosenImages(),
      error: log,
    });
}
