/*
 * Gives the client's taxpayer number once the status guard has admitted them. Each subscription
 * waits for the first admission, then asks for the credentials, so it does not read them before
 * the guard is through.
 */
import { inject, Service } from '@angular/core';
import { defer, map, Observable, switchMap, take } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { SelfEmployedStatusGuard } from './status-guard';

/** The client's taxpayer number, which the section's guard stores. */
@Service()
export class OwnInn {
  private readonly _user = inject(UserService);
  private readonly _guard = inject(SelfEmployedStatusGuard);

  read(): Observable<string> {
    return defer(() => this._guard.admitted$).pipe(
      take(1),
      switchMap(() => this._user.getUserCredentials()),
      map((credentials) => {
        // A missing number ends in an error, so callers need not handle an empty one.
        if (!credentials?.SelfEmployedInn) throw HttpError.create(EmptyErrorText);
        return credentials.SelfEmployedInn;
      }),
    );
  }
}
