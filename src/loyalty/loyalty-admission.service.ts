import { inject, Service } from '@angular/core';
import { map, Observable, take } from 'rxjs';
import { escapeMarkup } from '@bank/core/markup/escape';
import { ModalService } from '@bank/core/modal/modal.service';
import { CashbackLoyaltyService } from './cashback-loyalty.service';
import { CashbackClientInfoModel } from './model/cashback-client-info-model';

/** Stands before every link into the loyalty programme. Other areas load it on use. */
@Service()
export class LoyaltyAdmissionService {
  private readonly _loyalty = inject(CashbackLoyaltyService);
  private readonly _modals = inject(ModalService);

  /** Whether the client may enter; one who may not is told the reasons under this title. */
  admits(refusalTitle: string, refresh = false): Observable<boolean> {
    return this._loyalty.getCashbackClientInfo(refresh).pipe(
      take(1),
      map((standing) => {
        if (!standing.IsValidClient) this.refuse(standing, refusalTitle);
        return standing.IsValidClient;
      }),
    );
  }

  /** Tells why the client may not enter. */
  refuse({ RejectedReasons }: CashbackClientInfoModel, title: string): void {
    this._modals.showError(RejectedReasons.map(escapeMarkup).join('<br>'), false, title);
  }
}
