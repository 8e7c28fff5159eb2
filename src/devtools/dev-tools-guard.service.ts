import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { DevToolsOptions } from '@bank/core/settings/dev-tools-options';

/** Opens the developer showcase only where the settings allow it. */
@Service()
export class DevToolsGuardService {
  private readonly _router = inject(Router);

  canActivate(): boolean | UrlTree {
    if (!DevToolsOptions.Instance.IsDevToolsOn) return this._router.parseUrl('/');
    // eslint-disable-next-line no-console -- whoever looks there sees that the way is open
    console.log('%c Tv-dev-tools is enabled ', 'color: #5fba7d');
    return true;
  }
}
