import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map } from 'rxjs';
import { orElse } from '@bank/core/reactive/or-else';
import { CashbackLoyaltyService } from './cashback-loyalty.service';

/** Lets only those convert bonuses who may. The showcase tells the others why not. */
export const cashbackTransferGuard: CanActivateFn = () => {
  const showcase = inject(Router).parseUrl('/cabinet/main/loyalty');
  return inject(CashbackLoyaltyService)
    .getCashbackClientInfo()
    .pipe(
      orElse(undefined),
      map((standing) => standing?.IsAvalibleTransferFeatures || showcase),
    );
};
