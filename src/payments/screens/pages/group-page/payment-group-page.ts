/*
 * Shows what can be paid within one group and region, and leads on to a sub-group, a vendor's form
 * or the search. The group and the template mode are read from the route once, while the region
 * lives in the shared store and can change under the page. Every change of region goes through
 * `initializePayments`, which notes the region and reloads the list; `_read` then asks the
 * catalogue for that noted region.
 */
import { Location } from '@angular/common';
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map, Observable, of } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { Region } from '@bank/forms/pickers/select/region/region';
import { SelectRegion } from '@bank/forms/pickers/select/region/select-region';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import {
  PaymentTargetItemModel,
  PaymentTargetListModel,
} from '../../../engine/model/payment-list-models';
import { PaymentNavigationService } from '../../../engine/payment-navigation.service';
import { PaymentStateKey, PaymentStateStore } from '../../../engine/payment-state-store';
import { swipeLikeArrow } from '../../../engine/swipe-like-arrow';
import { VendorCatalogueService } from '../../../engine/vendor-catalogue.service';
import { SmartSearchSubjectType } from '../../../search/model/smart-search-item';
import { PaymentTargetsComponent } from '../../widgets/catalogue/payment-targets';

const NO_GROUP = 'other';

/** The vendors and sub-groups of a group in the client's region; with `isTemlate` in the route's data, for a template. */
@Component({
  selector: 'payment-group-page',
  imports: [IonContent, NewHeaderComponent, PaymentTargetsComponent, SelectRegion],
  template: `
    <new-header [label]="label" />
    <ion-content>
      <payment-targets
        [of]="targets"
        (choose)="onTargetSelect($event)"
        (toSearch)="toSmartSearchPage()"
      >
        <select-region [region]="state.region" (regionChanged)="initializePayments($event)" />
      </payment-targets>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PaymentGroupPageComponent {
  protected readonly state = inject(PaymentStateStore);
  private readonly _catalogue = inject(VendorCatalogueService);
  private readonly _navigation = inject(PaymentNavigationService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  /**
   * The key is spelled as in the route's data and has to match it. `_route` must be declared
   * above, since field initializers run in order.
   */
  private readonly _isTemplate = !!this._route.snapshot.data['isTemlate'];
  private readonly _groupId = groupIn(this._route);
  private _shownRegion?: string;

  /**
   * The title handed over by the previous page comes first, then the group name kept by the
   * navigation service, then a general word.
   */
  @tracked protected accessor label =
    (inject(Location).getState() as { title?: string } | null)?.title ??
      this._navigation.paymentGroupName ??
      'Оплатить';
  protected readonly targets = new Load(
    () => this._read(),
    (list) => !list.PaymentTargets.length,
  );

  constructor() {
    swipeLikeArrow();
    this.initializePayments();
  }

  /** The region may have been changed on a sub-group's page. */
  ionViewWillEnter(): void {
    this._navigation.setRouteParams(this._route);
    // Ionic keeps a page alive beneath the one opened over it, so coming back doesn't run the
    // constructor again. On the first entry the ids are normally equal, and the list isn't loaded
    // twice.
    if (this._shownRegion !== this.state.region?.id) this.initializePayments();
  }

  initializePayments(region?: Region): void {
    if (region) this.state.region = region;
    // Must be set before the load, because `_read` takes the region from here.
    this._shownRegion = this.state.region?.id;
    this.targets.loadAnew();
  }

  onTargetSelect({ Id, GroupId, Title, isSubgroup }: PaymentTargetItemModel): void {
    const area = this._isTemplate ? '/cabinet/template/create/payment' : '/cabinet/payment/create';
    if (!isSubgroup) this.state.put(PaymentStateKey.paymentTitle, Title);
    // A sub-group opens this kind of page again with its own id, as in
    // `/cabinet/payment/create/7`. A vendor needs a group in its path, so one without a group gets
    // `other` there: `/cabinet/payment/create/other/7`.
    void this._router.navigate(isSubgroup ? [area, Id] : [area, GroupId || NO_GROUP, Id], {
      queryParamsHandling: 'preserve',
      state: { title: Title },
    });
  }

  toSmartSearchPage(): void {
    // Later entries win: the page's own query parameters may replace `parentId`, but not the type
    // for a template. The router leaves out a `parentId` that is undefined.
    void this._router.navigate(['/cabinet/smart-search/find'], {
      queryParams: {
        searchSubjects: [SmartSearchSubjectType.Vendor, SmartSearchSubjectType.VendorChild],
        parentId: this._groupId || undefined,
        ...this._route.snapshot.queryParams,
        ...(this._isTemplate && { type: 'createTemplate' }),
      },
    });
  }

  /** A form in steps can't be kept as a template. */
  private _read(): Observable<PaymentTargetListModel> {
    const [group, region] = [this._groupId, this._shownRegion];
    // Both answers are needed before anything is shown, and a failure of either fails the load.
    // Outside a group there are no sub-groups to ask for, and `of(undefined)` fills their place.
    // The two calls take group and region in opposite order.
    return forkJoin([
      this._catalogue.getListPayment(group, region),
      group ? this._catalogue.getListGroupPayment(region, group) : of(undefined),
    ]).pipe(
      map(([vendors, inner]) => {
        const offered = vendors.filter((one) => !(this._isTemplate && one.isSupportRequestRSTEP));
        return new PaymentTargetListModel(offered, inner?.Groups);
      }),
    );
  }
}

/**
 * Undoes the placeholder that `onTargetSelect` writes into the path, so that `other` is never sent
 * to the catalogue as an id.
 */
function groupIn({ snapshot }: ActivatedRoute): string | null {
  const id = snapshot.paramMap.get('groupId');
  return id === NO_GROUP ? null : id;
}
