import { DestroyRef, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, Subscription, take } from 'rxjs';
import { SignedInService } from '@bank/auth/signed-in.service';
import { cabinetPath, LOYALTY } from '@bank/communication/links/cabinet-path';
import { log } from '@bank/core/diagnostics/log';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { readAdPath } from '@bank/core/links/ad-path';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { ABOVE } from '@bank/core/navigation/open-above';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { PushMessages } from '@bank/device/push-messages';
import { OtpCodeService } from '@bank/operations/confirmation/otp-code.service';

/** A session found lost so soon after a tap, in ms, had run out while the client was away. */
const RETURN_TIME = 5000;

/** Opens the page that a tapped push message leads to: at once in the cabinet, else after the sign-in. */
export function followTaps(injector: Injector): void {
  const router = injector.get(Router);
  const signedIn = injector.get(SignedInService);
  const openAd = (path: string) =>
    void loadPushService(injector).then((push) => push.handleAdLink(path), log);
  const entered$ = router.events.pipe(
    filter((event) => event instanceof NavigationEnd && isInCabinet(event.urlAfterRedirects)),
    take(1),
  );
  let waiting: Subscription | undefined;
  let opened: { time: number; openLater(): void } | undefined;
  injector.get(SessionEnds).register('client', () => waiting?.unsubscribe());
  injector
    .get(GlobalEventService)
    .listenEvent(GlobalEventType.UnknownSessionEvent)
    .pipe(takeUntilDestroyed(injector.get(DestroyRef)))
    .subscribe(() => {
      if (opened && Date.now() - opened.time < RETURN_TIME) opened.openLater();
      opened = undefined;
    });
  injector
    .get(PushMessages)
    .message$.pipe(takeUntilDestroyed(injector.get(DestroyRef)))
    .subscribe(({ message, additionalData: { tap, pass_through_link } }) => {
      if (!tap) return;
      // The code dialog fills itself from it, and must not find another page beneath it.
      if (!pass_through_link && injector.get(OtpCodeService).isAwaited(message)) return;
      waiting?.unsubscribe();
      const path = pass_through_link ? (readAdPath(pass_through_link) ?? '') : undefined;
      const url = path === undefined ? '/cabinet/chats' : cabinetPath(path);
      // The page on its way counts: a tap is not lost in the door, and does not call off the lock screen.
      const place = router.currentNavigation()?.extractedUrl.toString() ?? router.url;
      // Whoever is still choosing a PIN has signed in, but is not through the door yet.
      const isIn = signedIn.isSignedIn && !/^\/(account|pincode)/.test(place);
      const openLater = () => {
        signedIn.openLater(url);
        // Whether the programme takes the client can be asked only inside.
        if (path === LOYALTY) waiting = entered$.subscribe(() => openAd(path));
      };
      opened = isIn ? { time: Date.now(), openLater } : undefined;
      if (!isIn) openLater();
      else if (path === undefined) router.navigateByUrl(url, { info: ABOVE }).catch(log);
      else openAd(path);
    });
}

export async function loadPushService(injector: Injector) {
  const file = await import('@bank/communication/push/push-notification.service');
  return injector.get(file.PushNotificationService);
}
