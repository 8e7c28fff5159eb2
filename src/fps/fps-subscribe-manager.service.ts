import { inject, Service } from '@angular/core';
import { EMPTY, Observable, take, tap } from 'rxjs';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { QrCodeInfo } from '@bank/payments/engine/model/payment-replies';
import { FpsSubscribeFormModel } from './model/fps-subscribe-form-model';
import { FpsSubscribeComponent } from './widgets/fps-subscribe/fps-subscribe';
import { FpsInactiveCashLinkModalComponent } from './widgets/inactive-cash-link-modal/inactive-cash-link-modal';

/** Opens what a shop's link leads to when it is no payment. */
@Service()
export class FpsSubscribeManagerService {
  private readonly _modals = inject(ModalService);

  /** A shop asks for leave to debit an account. */
  openFPSSubscriptionModal(info: QrCodeInfo, accounts: readonly AccountModel[]): void {
    openModal(this._modals, FpsSubscribeComponent, [info, FpsSubscribeFormModel.over(accounts)]);
  }

  /** A till is not switched on yet. Delivers when the client wants another look; `onClose` hears of the other end. */
  openInactiveLinkModal(onClose: () => void): Observable<void> {
    const modal = openModal(this._modals, FpsInactiveCashLinkModalComponent);
    if (!modal) return EMPTY;
    modal.onClose.subscribe(onClose);
    return modal.content.submit.pipe(take(1), tap(modal.close));
  }
}
