import { inject, Service } from '@angular/core';
import { Subscription } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { busy } from '@bank/core/reactive/busy';
import { onSessionEnd } from '@bank/core/reactive/session-end';

/** Opens a current account. The order is followed to its end also when its window has been closed. */
@Service()
export class AccountOpeningService {
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);
  private _order?: Subscription;

  readonly isOpening = busy();

  constructor() {
    onSessionEnd(() => this._order?.unsubscribe());
  }

  /** Whatever the end, the account service has dropped its list by the time the screens hear of it. */
  open(): void {
    if (this.isOpening()) return;
    this._order = this._accounts
      .createAccount()
      .pipe(this.isOpening.during())
      .subscribe({
        next: () => this._modals.showSuccess('Поздравляем, расчетный счет создан!'),
        error: (error: unknown) => {
          this._modals.showError(error);
          this._accounts.createAccountEvent.next();
        },
        complete: () => this._accounts.createAccountEvent.next(),
      });
  }
}
