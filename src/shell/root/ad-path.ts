import { inject } from '@angular/core';
import { log } from '@bank/core/diagnostics/log';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';

/** Keeps, for the main page, where the advertisement leads that brought a visitor to the site. */
export function keepAdPath(query = location.search): void {
  if (inject(PlatformMobileService).isMobile()) return;
  const path = readAdPath(query);
  if (path !== undefined) localStorage.setItem('adPath', path);
}

/** Where the link of an advertisement or a push message leads, if it says so. */
export function readAdPath(link: string): string | undefined {
  const path = link
    .split('&')
    .findLast((piece) => piece.includes('adPath'))
    ?.split('=')[1];
  try {
    return path && decodeURI(path);
  } catch (error) {
    // A garbled address is no reason not to start.
    log(error);
    return undefined;
  }
}
