import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { filter, take } from 'rxjs';

/** Asks for the PIN, and clears the screen as it opens. */
export const isPinPage = (url: string): boolean => url.startsWith('/pincode');

/**
 * Tells something after the end of a session. The question for the PIN clears the screen: the page
 * after it says so, or the sign-in by password.
 */
export function onceBack(router: Router, tell: () => void): void {
  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd && !isPinPage(event.url)),
      take(1),
    )
    .subscribe(tell);
}

/**
 * Runs as soon as the client sets off for another page. Whoever does has seen what was told before,
 * and the end of the session must not bring it up again.
 */
export function onceGoneOn(router: Router, forget: () => void): void {
  router.events
    .pipe(
      filter((event) => event instanceof NavigationStart),
      take(1),
    )
    .subscribe(forget);
}
