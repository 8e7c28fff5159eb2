import { inject } from '@angular/core';
import { log } from '@bank/core/diagnostics/log';
import { VendorCatalogueService } from '../engine/vendor-catalogue.service';

/** Fetches the payments tab and its groups while the client looks at the balances. */
export function start(): void {
  import('./payment.routes').catch(log);
  // The tab asks again, and tells of a failure.
  inject(VendorCatalogueService)
    .getTopGroups()
    .subscribe({ error: () => undefined });
}
