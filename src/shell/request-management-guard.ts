import { inject, Service } from '@angular/core';
import { map, Observable, of, timeout } from 'rxjs';
import { RequestManagementService } from '@bank/core/settings/request-management.service';

/** No longer, in ms, does a client wait for them: they only spare the bank calls that it can do without. */
const PATIENCE = 3000;

/** Has the switched-off services known before the cabinet's first page; it turns nobody away. */
@Service()
export class RequestManagementGuard {
  private readonly _services = inject(RequestManagementService);

  canActivate(): Observable<boolean> {
    return this._services.getConfig().pipe(
      timeout({ first: PATIENCE, with: () => of(null) }),
      map(() => true),
    );
  }
}
