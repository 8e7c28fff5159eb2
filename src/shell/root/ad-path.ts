import { inject } from '@angular/core';
import { log } from '@bank/core/diagnostics/log';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';

/** Keeps, for the main page, where the advertisement leads that brought a visitor to the site. */
export function keepAdPath(query = location.search): void {
  if (inject(PlatformMobileService).isMobile()) return;
  const path = query
    .split('&')
    .findLast((piece) => piece.includes('adPath'))
    ?.split('=')[1];
  try {
    if (path !== undefined) localStorage.setItem('adPath', decodeURI(path));
  } catch (error) {
    // A garbled address is no reason not to start.
    log(error);
  }
}
