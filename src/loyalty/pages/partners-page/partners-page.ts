/*
 * Three independent loads feed the page: the bonus balance with its accruals, the categories and
 * the offers. The constructor starts them together, and pull-to-refresh repeats them under one
 * shared flag and a countdown. The offers also yield the daily offer, the popular list and the
 * tabs, which are fitted before the new list gets to its block. Navigation hands objects and ids
 * over in the router's state next to the address.
 */
import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { AnalyticsEventCategory, PartnerPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { SpinnerComponent } from '@bank/ui-kit/loader/spinner';
import { bonusText } from '../../model/bonus-text';
import { KindTabsModel } from '../../model/kind-tabs';
import { PartnerCategoryModel, PartnerOfferModel } from '../../model/partner-models';
import { ofKind } from '../../model/partner-payout';
import { PartnerService } from '../../partner.service';
import { LoyaltyLogoComponent } from '../../widgets/logos/logos';
import { PartnerOfferComponent } from '../../widgets/partner-offer/partner-offer';
import { SkeletonPartnerLayoutComponent } from '../../widgets/skeletons/skeletons';

const PARTNERS = '/cabinet/main/loyalty/partners';

/** The start page of the partners' offers. */
@Component({
  imports: [
    EventTrackerDirective,
    IonContent,
    LoadComponent,
    LoyaltyLogoComponent,
    NewHeaderComponent,
    NewTabsComponent,
    PartnerOfferComponent,
    RefresherComponent,
    SkeletonPartnerLayoutComponent,
    SpinnerComponent,
    SvgComponent,
  ],
  templateUrl: './partners-page.html',
  styleUrls: ['../../loyalty.scss', './partners-page.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class PartnerLayoutPage {
  private readonly _partners = inject(PartnerService);
  private readonly _pages = inject(NavController);
  private readonly _router = inject(Router);

  protected readonly balance = new Load((isRefresh) =>
    this._partners.getBonusBalanceAndAccruals(isRefresh),
  );
  protected readonly categories = new Load((isRefresh) =>
    this._partners.getListOfCategories(isRefresh),
  );
  /**
   * The tap sits inside the pipe, so the tabs are fitted before Load receives the same offers.
   * Moved behind the load, the popular list could be filtered for a moment by a tab that has just
   * gone.
   */
  protected readonly offers = new Load((isRefresh) =>
    this._partners.getPartnerOffersList(isRefresh).pipe(tap((offers) => this._fitTabs(offers))),
  );
  /**
   * The constructor, the refresh and isLoading all go through this array, and its length is the
   * refresh counter. A further load added here takes part in all three.
   */
  private readonly _blocks = [this.balance, this.categories, this.offers];

  protected readonly isRefreshing = signal(false);
  /**
   * During a refresh the flag alone keeps this true. Otherwise one block that is loading and has
   * not ended before is enough: with the balance there and the offers still on their way the page
   * counts as loading.
   */
  protected readonly isLoading = computed(
    () =>
      this.isRefreshing() ||
      this._blocks.some((block) => block.state() === 'loading' && !block.hasEnded),
  );
  protected readonly bonus = computed(() => bonusText(this.balance.value()?.balance));
  /**
   * The first match in the order of the list wins if several offers carry the mark; without one
   * the result is undefined.
   */
  protected readonly dailyPartner = computed(() =>
    this.offers.items().find(({ isDailyOffer }) => isDailyOffer),
  );
  protected readonly popularPartners = computed(() => popular(this.offers.items()));
  protected readonly tabModel = new KindTabsModel(false);
  /** Without a kind that is left, all of them. */
  protected readonly popularPartnersFiltered = computed(() =>
    ofKind(this.popularPartners(), this.tabModel.getActiveTab()?.action),
  );

  protected readonly category = AnalyticsEventCategory.partnersPageActions;
  /** One by one: the whole enumeration would come along on the way to the main page. */
  protected readonly action = {
    allPartnersMainButtonClick: PartnerPageAction.allPartnersMainButtonClick,
    bonusesMainButtonClick: PartnerPageAction.bonusesMainButtonClick,
    categoryMainButtonClick: PartnerPageAction.categoryMainButtonClick,
    popularMainButtonClick: PartnerPageAction.popularMainButtonClick,
    promotionMainButtonClick: PartnerPageAction.promotionMainButtonClick,
    searchMainButtonClick: PartnerPageAction.searchMainButtonClick,
  };

  constructor() {
    // No renewal is asked for here, so the service may answer with what it keeps from an earlier
    // visit.
    for (const block of this._blocks) block.load();
  }

  /**
   * The counter and the flag are set before the loop, so that a block which calls back at once is
   * counted correctly. This relies on one callback for each load: a block that stayed silent would
   * leave the flag set and the refresher open.
   */
  protected refresh(refresher: RefresherComponent): void {
    let left = this._blocks.length;
    this.isRefreshing.set(true);
    for (const block of this._blocks) {
      block.load(() => {
        // With three blocks the counter goes 3, 2, 1, 0. The first two callbacks leave here, and
        // the third ends the refresh, whichever block it belongs to.
        if (--left) return;
        this.isRefreshing.set(false);
        refresher.complete();
      }, true);
    }
  }

  /** After a failed renewal the service still keeps what it had. */
  protected askAgain(block: Pick<Load<unknown>, 'load'>): void {
    // There is no callback, and isRefreshing stays as it is: one block is renewed while the others
    // are left alone.
    block.load(undefined, true);
  }

  protected toSearchPartners(inputFocus: boolean): void {
    void this._router.navigateByUrl(`${PARTNERS}/search/all`, { state: { inputFocus } });
  }

  protected toAccrualsPartners(): void {
    void this._router.navigateByUrl(`${PARTNERS}/accruals`);
  }

  protected toCategoriesPage(category: PartnerCategoryModel): void {
    // The id becomes an address segment of its own, while the state carries the whole category. A
    // route parameter is text, and the service compares category ids strictly, so the id in its
    // own type has to come from the state.
    void this._router.navigate([PARTNERS, 'category', category.id], { state: { category } });
  }

  protected toDetailPartner(partnerId: PartnerOfferModel['id']): void {
    void this._router.navigate([PARTNERS, 'detail', partnerId], { state: { partnerId } });
  }

  /** Wherever the client came from. */
  protected goBack(): void {
    // Goes to a fixed address instead of one step back in the history, and replaces the current
    // entry.
    void this._pages.navigateBack('/cabinet/main', { replaceUrl: true });
  }

  /**
   * Tabs are derived from the popular offers, not from the full list, because it is the popular
   * ones that they filter. The order matters: the filtering may remove the active tab after a
   * renewal, and then the first one left is chosen.
   */
  private _fitTabs(offers: readonly PartnerOfferModel[]): void {
    this.tabModel.filterNotNullTabs(popular(offers));
    if (!this.tabModel.getActiveTab()) this.tabModel.changeTab(0);
  }
}

/**
 * A const is not hoisted, yet the class above may use it, since its methods and computed values
 * run after the whole module has been evaluated.
 */
const popular = (offers: readonly PartnerOfferModel[]): readonly PartnerOfferModel[] =>
  offers.filter(({ isFavorite }) => isFavorite);
