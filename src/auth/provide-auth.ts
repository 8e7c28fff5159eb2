import { inject, Provider } from '@angular/core';
import { map } from 'rxjs';
import { ConfirmingClient } from '@bank/operations/confirmation/confirming-client';
import { CONFIRMING_CLIENT } from '@bank/operations/confirmation/confirming-client';
import { UserService } from './user.service';

/** Tells confirmations who the client is. */
export function provideAuth(): Provider {
  return { provide: CONFIRMING_CLIENT, useFactory: confirmingClient };
}

function confirmingClient(): ConfirmingClient {
  const user = inject(UserService);
  return {
    phoneNo: () => user.getClientBaseInfoState()?.phoneno,
    codeWord: () => user.getUserCredentials().pipe(map((record) => record?.CodeWord)),
  };
}
