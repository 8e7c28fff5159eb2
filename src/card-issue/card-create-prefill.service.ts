import { Service } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';

/** Hands the account, from whose tile a client asks for a new card, to the order's choice of an account. */
@Service()
export class CardCreatePrefillService {
  prefillAccNo = '';

  constructor() {
    onSessionEnd(() => this.erasePrefillAccNo());
  }

  erasePrefillAccNo(): void {
    this.prefillAccNo = '';
  }
}
