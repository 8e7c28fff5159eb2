import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { CashbackLoyaltyService } from '@bank/loyalty/cashback-loyalty.service';
import { AdvertisedLinkService, LOYALTY_LINK } from './advertised-link.service';

describe('an advertised link to the loyalty programme', () => {
  it.each([
    { isAdmitted: true, goesTo: null, address: '/cabinet/main/loyalty', refusals: 0 },
    { isAdmitted: false, goesTo: null, address: '/', refusals: 1 },
    { isAdmitted: true, goesTo: '/transfer', address: '/transfer', refusals: 0 },
    { isAdmitted: false, goesTo: '/transfer', address: '/transfer', refusals: 0 },
  ])(
    'admitted: $isAdmitted, gone meanwhile to: $goesTo',
    async ({ isAdmitted, goesTo, address, refusals }) => {
      const standing$ = new Subject<object>();
      const showError = vi.fn();
      TestBed.configureTestingModule({
        providers: [
          provideRouter([{ path: '**', children: [] }]),
          { provide: OpenLinkMobileService, useValue: {} },
          { provide: ModalService, useValue: { showError } },
          { provide: CashbackLoyaltyService, useValue: { getCashbackClientInfo: () => standing$ } },
        ],
      });
      const router = TestBed.inject(Router);
      const complete = vi.fn();
      TestBed.inject(AdvertisedLinkService).open(LOYALTY_LINK).subscribe({ complete });
      await vi.waitFor(() => expect(standing$.observed).toBe(true), { timeout: 4000 });

      if (goesTo) await router.navigateByUrl(goesTo);
      standing$.next({ IsValidClient: isAdmitted, RejectedReasons: ['Нет карты'] });
      await vi.waitFor(() => expect(router.currentNavigation()).toBeNull());

      expect(router.url).toBe(address);
      expect(showError).toHaveBeenCalledTimes(refusals);
      expect(complete).toHaveBeenCalledOnce();
    },
  );
});
