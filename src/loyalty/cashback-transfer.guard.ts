import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map } from 'rxjs';
import { admitSoon } from '@bank/core/navigation/admit-soon';
import { orElse } from '@bank/core/reactive/or-else';
import { CashbackLoyaltyService } from './cashback-loyalty.service';

/** Lets only those convert bonuses who may. The showcase tells the others why not. */
export const cashbackTransferGuard: CanActivateFn = () => {
  const showcase = inject(Router).parseUrl('/cabinet/main/loyalty');
  const standing$ = inject(CashbackLoyaltyService).getCashbackClientInfo();
  return admitSoon()(
    standing$.pipe(
      orElse(undefined),
      map((standing) => standing?.IsAvalibleTransferFeatures || showcase),
    ),
  );
};
