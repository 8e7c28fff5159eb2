import { Injector } from '@angular/core';
import { catchError, EMPTY, merge } from 'rxjs';
import { NewBannerService } from '@bank/dashboard/new-banner.service';
import { CashbackLoyaltyService } from '@bank/loyalty/cashback-loyalty.service';

/** Asks anew for what a returning client may find changed. What does not come is asked for at the next return. */
export function renewLater(injector: Injector): void {
  const banners$ = injector.get(NewBannerService).initBanners();
  const loyalty$ = injector.get(CashbackLoyaltyService).initLoyaltyInfo();
  merge(banners$.pipe(catchError(() => EMPTY)), loyalty$).subscribe();
}
