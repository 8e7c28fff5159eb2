import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { map, Observable, take } from 'rxjs';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';

/**
 * Keeps the cabinet closed to everybody without a session.
 * Missing until clients can sign in: the PIN, the session's timer, and what follows a session's end.
 */
@Service()
export class AuthenticatorGuardService {
  private readonly _session = inject(SessionIdStoreService);
  private readonly _signIn = inject(Router).parseUrl('/account/login');

  constructor() {
    inject(RoutingState).loadRouting();
  }

  canActivate(): Observable<boolean | UrlTree> {
    return this._session.isAnonymous(false).pipe(
      take(1),
      map((hasSession) => hasSession || this._signIn),
    );
  }
}
