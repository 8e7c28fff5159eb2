import { inject } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { delay, filter, take } from 'rxjs';
import { atAddress } from './at-address';

/**
 * Gives, in an injection context, a function that runs a page's own way on, if the client is still
 * there. Whoever is on the way elsewhere gets there undisturbed, and is led on only if that way fails.
 */
export function whenStillHere(): (goOn: () => void) => void {
  const router = inject(Router);
  const isHere = atAddress();
  const end$ = router.events.pipe(
    filter(
      (event) =>
        event instanceof NavigationEnd ||
        event instanceof NavigationCancel ||
        event instanceof NavigationError,
    ),
    take(1),
    // Another way may have taken the place of this one: the router says so a turn later.
    delay(0),
  );
  const run = (goOn: () => void): void => {
    if (!isHere()) return;
    if (router.currentNavigation()) end$.subscribe(() => run(goOn));
    else goOn();
  };
  return run;
}
