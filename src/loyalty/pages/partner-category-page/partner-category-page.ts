import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, of, switchMap, tap } from 'rxjs';
import { AnalyticsEventCategory, PartnerPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { KindTabsModel } from '../../model/kind-tabs';
import { PartnerCategoryModel, PartnerOfferModel } from '../../model/partner-models';
import { ofKind, PartnerPayoutFilter } from '../../model/partner-payout';
import { PartnerService } from '../../partner.service';
import { PartnerOfferComponent } from '../../widgets/partner-offer/partner-offer';

const { Cashback, Discount, Promo } = PartnerPayoutFilter;

const tabActions: Partial<Record<PartnerPayoutFilter, PartnerPageAction>> = {
  [Cashback]: PartnerPageAction.categoryPartnerFilterCashbackButtonClick,
  [Discount]: PartnerPageAction.categoryPartnerFilterDiscountButtonClick,
  [Promo]: PartnerPageAction.categoryPartnerFilterPromoButtonClick,
};

/** The offers of one category of partners. */
@Component({
  imports: [IonContent, LoadComponent, NewHeaderComponent, NewTabsComponent, PartnerOfferComponent],
  template: `
    <new-header [label]="category()?.name" />
    <ion-content mode="md" [forceOverscroll]="false">
      <div class="partner-search">
        @if (partnerList.items().length && tabModel.list.length > 1) {
          <new-tabs [model]="tabModel" (onChangeTab)="changeTab($event)" />
        }
        <tv-load
          page
          failed="Не удалось загрузить предложения"
          empty="Категория не найдена"
          [of]="partnerList"
        >
          <div class="partner-offers">
            @for (offer of partnerListFiltered(); track offer.id) {
              <partner-offer withKind [offer]="offer" (choose)="toDetailPartner(offer.id)" />
            }
          </div>
        </tv-load>
      </div>
    </ion-content>
  `,
  styleUrl: '../partner-search-page/partner-search-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PartnerCategoryPage {
  private readonly _partners = inject(PartnerService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _router = inject(Router);
  private readonly _categoryId = inject(ActivatedRoute).snapshot.params['categoryId'] as string;

  /** At first as the page before has handed it over. */
  protected readonly category = signal(
    this._router.currentNavigation()?.extras.state?.['category'] as
      PartnerCategoryModel | undefined,
  );
  protected readonly tabModel = new KindTabsModel();
  protected readonly partnerList = new Load(
    () =>
      this._partners.getListOfCategories(true).pipe(
        map((categories) => categories.find(({ id }) => String(id) === this._categoryId)),
        tap((category) => this.category.set(category)),
        switchMap((category) =>
          category ? this._partners.getPartnerByCategoryId(category.id) : of([]),
        ),
        tap((offers) => this.tabModel.filterNotNullTabs(offers)),
      ),
    () => !this.category(),
  );
  protected readonly partnerListFiltered = computed(() =>
    ofKind(this.partnerList.items(), this.tabModel.getActiveTab()?.action),
  );

  constructor() {
    this.partnerList.load();
  }

  protected changeTab(kind: PartnerPayoutFilter): void {
    const action = tabActions[kind];
    if (action) {
      this._tracker.trackEvent(AnalyticsEventCategory.partnersCategoryAllPageAction, action);
    }
  }

  protected toDetailPartner(partnerId: PartnerOfferModel['id']): void {
    void this._router.navigate(['/cabinet/main/loyalty/partners/detail', partnerId], {
      state: { partnerId },
    });
  }
}
