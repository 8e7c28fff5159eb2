import { DestroyRef, inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { checkLink } from '@bank/core/links/check-link';
import { DeeplinkService } from '@bank/core/navigation/deeplink.service';
import { deviceSerialNumber } from '@bank/core/platform/device-serial-number';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { Environment } from '@bank/core/settings/environment';
import { DeepLink, DeepLinks } from '@bank/device/deep-links';
import { DeviceFacts } from '@bank/device/device-facts';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { NativeHttp } from '@bank/device/native-http';
import { StatusBar } from '@bank/device/status-bar';
import { TextZoom } from '@bank/device/text-zoom';
import { GlobalVariablesService } from '../back/global-variables.service';

/** In seconds. */
const REQUEST_TIMEOUT = 120;

/** Prepares the phone, or the browser, once the platform is ready, and takes the links that open the application. */
export function setUpDevice(): void {
  const platform = inject(PlatformMobileService);
  const facts = inject(DeviceFacts);
  const statusBar = inject(StatusBar);
  const textZoom = inject(TextZoom);
  const backButton = inject(GlobalVariablesService);
  const { links$ } = inject(DeepLinks);
  const browser = inject(InAppBrowser);
  const waiting = inject(DeeplinkService);
  const destroyed = inject(DestroyRef);
  const injector = inject(Injector);

  // At once: the first requests leave before anything else has happened.
  inject(NativeHttp).timeout = REQUEST_TIMEOUT;

  // Also those of an earlier run, of which no service of documents would know.
  onSessionEnd(() => void forgetFiles(injector), 'client');

  platform
    .ready()
    .pipe(take(1), takeUntilDestroyed())
    .subscribe(() => {
      platform.Version = Environment.appVersion;
      statusBar.setColour('#333E48');
      deviceSerialNumber();
      textZoom.switchOff();
      if (facts.platform === 'android') backButton.setUpDefaultBackButtonAction();
      if (facts.isPhone) void import('./phone-start').then((file) => file.start(injector));
      links$.pipe(takeUntilDestroyed(destroyed)).subscribe((link) => {
        if (confirmsEmail(link)) browser.open(link.$link.url, '_system');
        else waiting.deepLink = link;
      });
    });
}

function forgetFiles(injector: Injector): Promise<void> {
  return import('@bank/device/files').then(({ Files }) => injector.get(Files).clear()).catch(log);
}

/** Anybody can send a link: only a web address is opened on its word. */
function confirmsEmail({ $link: { url, queryString } }: DeepLink): boolean {
  return (
    checkLink(url)?.kind === 'web' &&
    url.includes('verify/email') &&
    !!queryString?.includes('token')
  );
}
