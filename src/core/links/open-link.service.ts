import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { checkLink } from './check-link';

/** Opens a link that comes from data: a page of the application, or the client's own browser. */
@Service()
export class OpenLinkService {
  private readonly _router = inject(Router);
  private readonly _browser = inject(InAppBrowser);

  checkLinkAndOpen(text: string | null | undefined): void {
    const link = checkLink(text);
    if (!link) return;
    if (link.kind === 'page') void this._router.navigateByUrl(link.address);
    else this._browser.open(link.address, '_system');
  }
}
