import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { filter, startWith } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { Load } from '@bank/ui-kit/load/load';
import { NewBannerService } from '../../new-banner.service';
import { PersonalOfferService } from '../../personal-offer.service';
import { NewBannerComponent } from './new-banner';
import { PersonalOfferBannerComponent } from './personal-offer-banner';

/** The strip of personal offers and banners. Each source shows when it comes; a failed one says nothing. */
@Component({
  selector: 'banner-list',
  imports: [NewBannerComponent, PersonalOfferBannerComponent],
  template: `
    <div class="banner-list">
      @for (offer of offers(); track offer.offerId) {
        <personal-offer-banner
          animate.leave="advertising-leave"
          [offer]="offer"
          [isLastBanner]="count() === 1"
        />
      }
      @for (banner of banners(); track banner.Id) {
        <new-banner
          animate.leave="advertising-leave"
          [banner]="banner"
          [isLastBanner]="count() === 1"
        />
      }
      @if (isAwaited()) {
        <div class="banner-list__placeholder"></div>
      }
    </div>
  `,
  styleUrl: './banner-list.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BannerListComponent {
  private readonly _offers = inject(PersonalOfferService);
  private readonly _banners = inject(NewBannerService);
  private readonly _offersLoad = new Load(() => this._offers.getPersonalOffers());
  private readonly _bannersLoad = new Load(() => this._banners.initBanners());

  protected readonly offers = toSignal(this._offers.personalOffers$);
  protected readonly banners = toSignal(this._banners.currentNewBannerList$);
  protected readonly count = computed(
    () => (this.offers()?.length ?? 0) + (this.banners()?.length ?? 0),
  );
  protected readonly isAwaited = computed(
    () =>
      !this.count() &&
      ((!this.offers() && !this._offersLoad.hasEnded) ||
        (!this.banners() && !this._bannersLoad.hasEnded)),
  );

  constructor() {
    this._offersLoad.load();
    // Banners that have not come get another chance at every showing and pull.
    inject(GlobalEventService)
      .onResetStorage()
      .pipe(
        startWith(null),
        filter(() => !this.banners()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this._bannersLoad.load());
  }
}
