import { DestroyRef, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { SignedInService } from '@bank/auth/signed-in.service';
import { log } from '@bank/core/diagnostics/log';
import { readAdPath } from '@bank/core/links/ad-path';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { PushMessages } from '@bank/device/push-messages';

/** Opens the page that a tapped push message leads to: at once in the cabinet, else after the sign-in. */
export function followTaps(injector: Injector): void {
  const router = injector.get(Router);
  const signedIn = injector.get(SignedInService);
  injector
    .get(PushMessages)
    .message$.pipe(takeUntilDestroyed(injector.get(DestroyRef)))
    .subscribe(({ additionalData: { tap, pass_through_link } }) => {
      if (!tap) return;
      const url = pageOf(pass_through_link);
      // The page on its way counts: a tap is not lost in the door, and does not call off the lock screen.
      const place = router.currentNavigation()?.extractedUrl.toString() ?? router.url;
      // Whoever is still choosing a PIN has signed in, but is not through the door yet.
      const isIn = signedIn.isSignedIn && !/^\/(account|pincode)/.test(place);
      if (isIn) router.navigateByUrl(url).catch(log);
      else signedIn.openLater(url);
    });
}

function pageOf(link?: string): string {
  if (!link) return '/cabinet/chats';
  const path = readAdPath(link) ?? '';
  return isInCabinet(path) ? path : '/cabinet';
}
