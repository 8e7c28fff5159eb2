import { inject } from '@angular/core';
import { log } from '../diagnostics/log';
import { PlatformMobileService } from '../platform/platform-mobile.service';
import { checkLink } from './check-link';

/** Keeps, for the main page, where the advertisement leads that brought a visitor to the site. */
export function keepAdPath(query = location.search): void {
  if (inject(PlatformMobileService).isMobile()) return;
  const path = readAdPath(query);
  if (path !== undefined) localStorage.setItem('adPath', path);
}

/** Where the link of an advertisement or a push message leads: a page, or a word such as "loyalty", never a site. */
export function readAdPath(link: string): string | undefined {
  const path = link
    .split('&')
    .findLast((piece) => piece.includes('adPath'))
    ?.split('=')[1];
  try {
    const decoded = path && decodeURI(path);
    return !decoded || checkLink(decoded, '/')?.kind === 'page' ? decoded : undefined;
  } catch (error) {
    // A garbled address is no reason not to start.
    log(error);
    return undefined;
  }
}
