import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { SessionEnds } from '@bank/core/reactive/session-end';

/** Asks for the PIN, and clears the screen as it opens. */
export const isPinPage = (url: string): boolean => url.startsWith('/pincode');

/**
 * Tells something after the end of a session. The question for the PIN clears the screen: the page
 * after it says so, or the sign-in by password. Whoever signs out in place of giving the PIN may be
 * somebody else, and hears nothing: then `keep` runs.
 */
export function onceBack(
  router: Router,
  ends: SessionEnds,
  tell: () => void,
  keep?: () => void,
): void {
  const back = router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd && !isPinPage(event.url)),
      take(1),
    )
    .subscribe(tell);
  back.add(
    ends.register('client', () => {
      if (!isPinPage(router.url)) return;
      back.unsubscribe();
      keep?.();
    }),
  );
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
