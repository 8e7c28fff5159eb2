import { inject, Provider } from '@angular/core';
import { map } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ConfirmingClient } from '@bank/operations/confirmation/confirming-client';
import { CONFIRMING_CLIENT } from '@bank/operations/confirmation/confirming-client';
import { KEPT_BASE_INFO } from './kept-base-info';
import { UserStorage } from './user-storage';

/** Tells confirmations who the client is. */
export function provideAuth(): Provider {
  return { provide: CONFIRMING_CLIENT, useFactory: confirmingClient };
}

function confirmingClient(): ConfirmingClient {
  const baseInfo = inject(KEPT_BASE_INFO);
  const storage = inject(UserStorage);
  return {
    phoneNo: () => baseInfo.value?.phoneno,
    codeWord: () => storage.get().pipe(map((record) => record?.CodeWord)),
    forgetCodeWord: () => storage.update({ CodeWord: undefined }).subscribe({ error: log }),
  };
}
