import { inject } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { delay, filter, Observable, take } from 'rxjs';
import { atAddress } from './at-address';

/** How the client's way to a page ends. A turn later, the router knows whether another way has taken its place. */
export const wayEnd = ({ events }: Router): Observable<unknown> =>
  events.pipe(
    filter(
      (event) =>
        event instanceof NavigationEnd ||
        event instanceof NavigationCancel ||
        event instanceof NavigationError,
    ),
    take(1),
    delay(0),
  );

/**
 * Gives, in an injection context, a function that runs a page's own way on, if the client is still
 * there, at the same address unless `isHere` says otherwise. Whoever is on the way elsewhere gets
 * there undisturbed, and is led on only if that way fails.
 */
export function whenStillHere(isHere = atAddress()): (goOn: () => void) => void {
  const router = inject(Router);
  const run = (goOn: () => void): void => {
    if (!isHere()) return;
    if (router.currentNavigation()) wayEnd(router).subscribe(() => run(goOn));
    else goOn();
  };
  return run;
}
