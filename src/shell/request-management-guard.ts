import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RequestManagementService } from '@bank/core/settings/request-management.service';

/** Has the switched-off services known before the cabinet's first page; it turns nobody away. */
@Service()
export class RequestManagementGuard {
  private readonly _services = inject(RequestManagementService);

  canActivate(): Observable<boolean> {
    return this._services.getConfig().pipe(map(() => true));
  }
}
