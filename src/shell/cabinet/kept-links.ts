import { inject, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, startWith } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { QrLinkStore } from '@bank/core/navigation/qr-link-store';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { readPlainKey } from '@bank/core/storage/plain-keys';

/** Opens what was kept for the main page: the way of an advertisement, in a browser, and a shop's link. */
export function start(): void {
  const injector = inject(Injector);
  const router = inject(Router);
  const shops = inject(QrLinkStore);
  const isPhone = inject(PlatformMobileService).isMobile();
  const links = async () => {
    const file = await import('@bank/fps/outside-links-manager.service');
    return injector.get(file.OutsideLinksManagerService);
  };

  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      // The page may have been shown before this code has come.
      startWith(null),
      filter(() => /^\/cabinet\/main(page)?([;?#]|$)/.test(router.url)),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      const path = isPhone ? null : readPlainKey('adPath');
      const shop = shops.getQrLink();
      shops.clear();
      if (path) links().then((one) => one.handleAdLink(path), log);
      if (shop) links().then((one) => one.handleQrLink(shop), log);
    });
}
