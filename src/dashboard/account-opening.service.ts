import { inject, Service } from '@angular/core';
import { finalize } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { orderGuard } from '@bank/operations/order-guard';

/** Opens a current account. The order is followed to its end also when its window has been closed. */
@Service()
export class AccountOpeningService {
  private readonly _accounts = inject(AccountService);
  private readonly _modals = inject(ModalService);
  private readonly _guard = orderGuard();

  readonly isOpening = this._guard.isBusy;

  /** Whatever the end, the account service has dropped its list by the time the screens hear of it. */
  open(): void {
    if (this.isOpening()) return;
    this._guard
      .send(() => this._accounts.createAccount(), {
        movesMoney: false,
        unknownAdvice: 'Посмотрите на главной странице, появился ли счет, прежде чем повторить.',
      })
      .pipe(finalize(() => this._accounts.createAccountEvent.next()))
      .subscribe({
        next: () => this._modals.showSuccess('Поздравляем, расчетный счет создан!'),
        error: (error: unknown) => this._modals.showError(error),
      });
  }
}
