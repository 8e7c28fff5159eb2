import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { InAppBrowser } from '@bank/device/in-app-browser';

/** Opens a link that comes from data: a page of the application, or the client's own browser. */
@Service()
export class OpenLinkService {
  private readonly _router = inject(Router);
  private readonly _browser = inject(InAppBrowser);

  checkLinkAndOpen(link: string | null | undefined): void {
    if (!link) return;
    if (link.startsWith('/')) void this._router.navigateByUrl(link);
    else this._browser.open(link, '_system');
  }
}
