import { Location } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { tap } from 'rxjs';
import { onEntry } from '@bank/core/navigation/on-entry';
import { AnalyticsEventCategory, PartnerPageAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { normalizeForSearch } from '@bank/core/utils/normalize-for-search';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { TextControlModel } from '@bank/forms/model/text-control-model';
import { EventTrackerDirective } from '@bank/ui-kit/directives/event-tracker.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { KindTabsModel } from '../../model/kind-tabs';
import { PartnerOfferModel } from '../../model/partner-models';
import { kindWords, ofKind, PartnerPayoutFilter } from '../../model/partner-payout';
import { PartnerService } from '../../partner.service';
import { PartnerOfferComponent } from '../../widgets/partner-offer/partner-offer';

const { All, Cashback, Discount, Promo } = PartnerPayoutFilter;

const tabActions: Partial<Record<PartnerPayoutFilter, PartnerPageAction>> = {
  [Cashback]: PartnerPageAction.partnersFilterCashBachButtonClick,
  [Discount]: PartnerPageAction.partnersFilterDiscountButtonClick,
  [Promo]: PartnerPageAction.partnersFilterPromoButtonClick,
};

const SEARCH = '/partners/search/';

/** Every partner by letter, found by name and by kind of reward. Nothing is asked while the client types. */
@Component({
  imports: [
    EmptyStateComponent,
    EventTrackerDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    NewTabsComponent,
    PartnerOfferComponent,
    SearchControl,
  ],
  templateUrl: './partner-search-page.html',
  styleUrl: './partner-search-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PartnerSearchPage {
  private readonly _partners = inject(PartnerService);
  private readonly _tracker = inject(EventTrackerService);
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _field = viewChild.required(SearchControl);
  private _wantsFocus = false;

  protected readonly searchModel = new TextControlModel('Search', '', { placeholder: 'Поиск' });
  protected readonly tabModel = new KindTabsModel();
  protected readonly partnerList = new Load(
    () =>
      this._partners.getPartnersForSearch().pipe(
        tap((groups) => {
          this.tabModel.filterNotNullTabs(groups.flatMap(({ list }) => list));
          this.changeTab(this.kind());
          // Who has begun to type meanwhile keeps the focus.
          if (this._wantsFocus) this._field().setFocus(true);
        }),
      ),
    () => false,
  );
  /** In force also where no tab is left for it. */
  protected readonly kind = signal(this._addressedKind() ?? All);
  protected readonly queryString = signal('');
  protected readonly partnerListFiltered = computed(() => {
    const query = normalizeForSearch(this.queryString()).trim();
    return this.partnerList
      .items()
      .map(({ sign, list }) => ({
        sign,
        list: ofKind(list, this.kind()).filter(
          ({ label }) => label && normalizeForSearch(label).includes(query),
        ),
      }))
      .filter(({ list }) => list.length);
  });
  protected readonly emptyText = computed(() => {
    const query = this.queryString();
    const word = this.kind() === All ? '' : kindWords[this.kind()];
    if (query) {
      return word
        ? `По фильтру "${word}" партнер "${query}" не найден`
        : `По запросу "${query}" партнер не найден`;
    }
    return word && `По фильтру "${word}" партнеров не найдено`;
  });

  protected readonly category = AnalyticsEventCategory.partnersAllPageAction;
  protected readonly searchAction = PartnerPageAction.partnersSearchButtonClick;

  constructor() {
    this.searchModel.ValueChanges.pipe(takeUntilDestroyed()).subscribe((text) =>
      this.queryString.set(text ?? ''),
    );
    onEntry<{ inputFocus: boolean }>(({ inputFocus = false }) => {
      this._wantsFocus = inputFocus;
      if (this.partnerList.hasEnded) this._field().setFocus(inputFocus);
    });
    // The field has to be there when the list is.
    afterNextRender(() => this.partnerList.load());
  }

  /** A page that lives on beneath others shows what a new link to it names. */
  ionViewWillEnter(): void {
    const kind = this._addressedKind();
    if (kind && kind !== this.kind()) this.changeTab(kind);
  }

  /** The address names what is shown, so that a reload shows the same. */
  protected changeTab(kind: PartnerPayoutFilter): void {
    this.tabModel.setActiveTab(kind);
    this.kind.set(kind);
    const action = tabActions[kind];
    if (action) this._tracker.trackEvent(this.category, action);
    // The list may come when the client has already left.
    const [section, shown] = this._location.path().split(SEARCH);
    if (!shown || shown === kind) return;
    this._location.replaceState(section + SEARCH + kind, '', this._location.getState());
  }

  protected toDetailPartner(partnerId: PartnerOfferModel['id']): void {
    this.changeTab(All);
    void this._router.navigate(['/cabinet/main/loyalty/partners/detail', partnerId], {
      state: { partnerId },
    });
  }

  /** Nothing while another page has the address; a kind that nobody knows means all. */
  private _addressedKind(): PartnerPayoutFilter | undefined {
    const name = this._location.path().split(SEARCH).at(1)?.split('?')[0];
    if (name === undefined) return undefined;
    return Object.values(PartnerPayoutFilter).find((kind) => kind === name) ?? All;
  }
}
