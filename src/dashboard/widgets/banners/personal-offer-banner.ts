import { Component, inject, input, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { PersonalOfferModel } from '../../model/personal-offer-model';
import { PersonalOfferService } from '../../personal-offer.service';
import { AdvertisementBannerSkeletonComponent } from './advertisement-banner-skeleton';

@Component({
  selector: 'personal-offer-banner',
  imports: [AdvertisementBannerSkeletonComponent],
  template: `
    <advertisement-banner-skeleton
      [backgroundColor]="offer().color_s"
      [logo]="offer().logo_s"
      [title]="offer().title"
      [subtitle]="offer().subtitle"
      [bannerId]="offer().offerId"
      [displayNavigation]="!!offer().creditProgram"
      [fixedTextWidth]="!isLastBanner()"
      (onNavigate)="toOffer()"
      (onClose)="close()"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PersonalOfferBannerComponent {
  readonly offer = input.required<PersonalOfferModel>();
  /** It is the only one in its strip. */
  readonly isLastBanner = input(false);

  private readonly _offers = inject(PersonalOfferService);
  private readonly _router = inject(Router);

  protected toOffer(): void {
    const { creditProgram, creditSum: sum, creditPeriod: period, offerId } = this.offer();
    if (!creditProgram) return;
    void this._router.navigate(
      ['/cabinet/main/credit-create-list', creditProgram, 'create-order'],
      { queryParams: { sum, period, offerId } },
    );
  }

  protected close(): void {
    const { offerId } = this.offer();
    this._offers.removeOffer(offerId);
    this._offers.signalizePersonalOfferClosure(offerId).subscribe();
  }
}
