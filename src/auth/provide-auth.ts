import { EnvironmentProviders, inject, makeEnvironmentProviders } from '@angular/core';
import { provideAppInitializer } from '@angular/core';
import { map } from 'rxjs';
import { ConfirmingClient } from '@bank/operations/confirmation/confirming-client';
import { CONFIRMING_CLIENT } from '@bank/operations/confirmation/confirming-client';
import { AuthenticatorGuardService } from './authenticator-guard.service';
import { UserService } from './user.service';

/** Has the ends of sessions watched from the start, and tells confirmations who the client is. */
export function provideAuth(): EnvironmentProviders {
  return makeEnvironmentProviders([
    provideAppInitializer(() => void inject(AuthenticatorGuardService)),
    { provide: CONFIRMING_CLIENT, useFactory: confirmingClient },
  ]);
}

function confirmingClient(): ConfirmingClient {
  const user = inject(UserService);
  return {
    phoneNo: () => user.getClientBaseInfoState()?.phoneno,
    codeWord: () => user.getUserCredentials().pipe(map((record) => record?.CodeWord)),
  };
}
