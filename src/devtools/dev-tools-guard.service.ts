import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { DevToolsOptions } from '@bank/core/settings/dev-tools-options';

/** Opens the developer showcase only where the settings allow it. */
@Service()
export class DevToolsGuardService {
  private readonly _router = inject(Router);

  canActivate(): boolean | UrlTree {
    return DevToolsOptions.Instance.IsDevToolsOn || this._router.parseUrl('/');
  }
}
