import { Component, DestroyRef, inject, input, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { busy } from '@bank/core/reactive/busy';
import { AdvertisedLinkService } from '../../advertised-link.service';
import { MainPageLoader } from '../../main-page-loader';
import { ClientBanner } from '../../model/client-banner';
import { NewBannerService } from '../../new-banner.service';
import { AdvertisementBannerSkeletonComponent } from './advertisement-banner-skeleton';

@Component({
  selector: 'new-banner',
  imports: [AdvertisementBannerSkeletonComponent],
  template: `
    <advertisement-banner-skeleton
      [backgroundImage]="banner().ImgBg"
      [logo]="banner().Img"
      [title]="banner().Title"
      [subtitle]="banner().SubTitle"
      [bannerId]="banner().Id"
      [displayNavigation]="!!banner().Link"
      [fixedTextWidth]="!isLastBanner()"
      (onNavigate)="open()"
      (onClose)="banners.closeBanner($event.bannerId)"
    />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NewBannerComponent {
  readonly banner = input.required<ClientBanner>();
  /** It is the only one in its strip. */
  readonly isLastBanner = input(false);

  protected readonly banners = inject(NewBannerService);
  private readonly _links = inject(AdvertisedLinkService);
  private readonly _isOpening = inject(MainPageLoader, { optional: true })?.subLoad ?? busy();
  private readonly _life = inject(DestroyRef);

  protected open(): void {
    if (this._isOpening()) return;
    this._links
      .open(this.banner().Link)
      .pipe(this._isOpening.during(), takeUntilDestroyed(this._life))
      .subscribe();
  }
}
