import { inject, Service } from '@angular/core';
import { catchError, defaultIfEmpty, Observable, of, tap } from 'rxjs';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { EndpointConfig } from '../requests/endpoint-config';
import { GenericResponse } from '../requests/request-types';

/** Service codes whose calls the bank has switched off. */
export type ManagedRequests = Record<string, boolean>;

@Service()
export class RequestManagementService {
  /** The last configuration read. */
  managedRequestsConfig: ManagedRequests | null = null;
  private readonly _requests = inject(AnonymousRequestService);

  /** Reads it anew; null when the bank has none to give, and then the last one stands. */
  getConfig(): Observable<GenericResponse<ManagedRequests> | null> {
    return this._requests
      .get<ManagedRequests>(
        `${EndpointConfig.BasePathWithoutJson}resources/RequestManagement.json`,
        { isOptional: true },
      )
      .pipe(
        tap(({ Data }) => (this.managedRequestsConfig = Data)),
        catchError(() => of(null)),
        defaultIfEmpty(null),
      );
  }
}
