import { Component, computed, DestroyRef, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { formatDayMonth } from '@bank/core/dates/month-names';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { AnalyticsEventCategory, PartnerPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { copyToClipboard } from '@bank/core/utils/clipboard';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { PartnerOfferDetailModel } from '../../model/partner-models';
import { kindOf, PartnerPayoutFilter, printLiteralTypeReward } from '../../model/partner-payout';
import { PartnerService } from '../../partner.service';
import { LoyaltyLogoComponent } from '../../widgets/logos/logos';
import { PartnerPayoutValueComponent } from '../../widgets/partner-payout-value/partner-payout-value';
import { SkeletonPartnerDetailComponent } from '../../widgets/skeletons/skeletons';
import { markedShopLink, withScheme } from './shop-link';

const NOTICE_TIME = 3000;

/** One offer of a partner: the reward, its promo code and the way to the shop. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    LoyaltyLogoComponent,
    NewHeaderComponent,
    PartnerPayoutValueComponent,
    SanitizeHtmlPipe,
    SkeletonPartnerDetailComponent,
    SvgComponent,
    UiButtonComponent,
  ],
  templateUrl: './partner-detail-page.html',
  styleUrl: './partner-detail-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PartnerDetailPage {
  private readonly _partners = inject(PartnerService);
  private readonly _bank = inject(BankCalls);
  private readonly _links = inject(OpenLinkMobileService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _toasts = inject(ToastsService);
  private _noticeEnd?: ReturnType<typeof setTimeout>;
  /** Of the type that the list gave it, or the text of the address. */
  private readonly _offerId = (inject(Router).currentNavigation()?.extras.state?.['partnerId'] ??
    inject(ActivatedRoute).snapshot.params['partnerId']) as PartnerOfferDetailModel['id'];

  protected readonly load = new Load(() => this._partners.getPartnerById(this._offerId));
  protected readonly kind = computed(() => kindOf(this.load.value()?.payoutType));
  protected readonly isPromo = computed(() => this.kind() === PartnerPayoutFilter.Promo);
  /** A discount is had at the till, so there is no way to a shop. */
  protected readonly shopLink = computed(() => {
    const { link } = this.load.value() ?? {};
    if (!link || this.kind() === PartnerPayoutFilter.Discount || !this.kind()) return undefined;
    return this.isPromo() ? link : markedShopLink(link, this._bank.CustomerId);
  });
  protected readonly showAlert = signal(false);
  protected readonly formatDayMonth = formatDayMonth;
  protected readonly printLiteralTypeReward = printLiteralTypeReward;

  constructor() {
    this.load.load();
    inject(DestroyRef).onDestroy(() => clearTimeout(this._noticeEnd));
  }

  protected toCopyPromo(code: string | undefined): void {
    if (!copyToClipboard(code)) return this._toasts.showAttentionToast('Не удалось скопировать');
    if (this.showAlert()) return;
    this.showAlert.set(true);
    this._noticeEnd = setTimeout(() => this.closeAttention(), NOTICE_TIME);
  }

  protected closeAttention(): void {
    clearTimeout(this._noticeEnd);
    this.showAlert.set(false);
  }

  protected toPartnerLink(address: string): void {
    this._links.checkLinkAndOpen(withScheme(address));
  }

  protected toPayment(address: string): void {
    this.toPartnerLink(address);
    this._tracker.trackEvent(
      AnalyticsEventCategory.partnersProgramPageAction,
      PartnerPageAction.offerPartnerForwardButtonClick,
    );
  }
}
