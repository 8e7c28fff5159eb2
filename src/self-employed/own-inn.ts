import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';

/** The client's taxpayer number, which the section's guard has stored. */
@Service()
export class OwnInn {
  private readonly _user = inject(UserService);

  read(): Observable<string> {
    return this._user.getUserCredentials().pipe(
      map((credentials) => {
        if (!credentials?.SelfEmployedInn) throw HttpError.create(EmptyErrorText);
        return credentials.SelfEmployedInn;
      }),
    );
  }
}
