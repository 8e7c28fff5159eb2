import { Service } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { tracked } from '@bank/core/reactive/tracked';
import { SelfEmployedReceiptModel } from './model/receipt-model';
import { SelfEmployedUserBankStatusModel } from './model/user-bank-status-model';

/** The receipt that its pages show, cancel and send, and the client who has issued it. */
@Service()
export class SelfEmployedCheckDetailService {
  @tracked accessor incomeModel: SelfEmployedReceiptModel | null = null;
  /** An opener may not know it yet: the receipt's page asks for it then. */
  @tracked accessor clientInfo: SelfEmployedUserBankStatusModel | null = null;

  constructor() {
    onSessionEnd(() => (this.incomeModel = this.clientInfo = null));
  }
}
