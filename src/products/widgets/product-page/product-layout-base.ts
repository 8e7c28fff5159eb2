import { Location } from '@angular/common';
import {
  computed,
  DestroyRef,
  Directive,
  inject,
  input,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  ActivatedRoute,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  Router,
} from '@angular/router';
import { AsyncSubject, distinctUntilChanged, EMPTY, filter, map, Observable, Subject } from 'rxjs';
import { atAddress } from '@bank/core/navigation/at-address';
import { RoutingState } from '@bank/core/navigation/routing-state';
import { ProductActionType, ProductType } from '@bank/core/products/product-enums';
import { ProductModel } from '@bank/core/products/product-model';
import { Load } from '@bank/ui-kit/load/load';
import { DashboardRefreshService } from '../../dashboard-refresh.service';
import { ProductViewModel } from '../../model/product-view-model';
import { findById, sameId } from '../../model/same-id';
import { ProductActionHandler } from '../../product-action-handler';
import type { ProductPlatesComponent } from '../plates/product-plates';

/** A way that leads nowhere ends, too: the router then takes the page's first address for its present one. */
const arrivals = [NavigationEnd, NavigationSkipped, NavigationCancel, NavigationError];

/** For so many ms the mark of pull-to-refresh stays after the answer, so that it is seen at all. */
const REFRESH_MARK = 500;

/**
 * The base of the pages of accounts, cards, deposits and loans. It loads the product that the
 * address names, follows the row of plates, and runs actions on the product shown, and on no other.
 */
@Directive()
export abstract class ProductLayoutBaseMobileComponent<
  View extends ProductViewModel = ProductViewModel,
> implements OnInit {
  /** Commands for the page's history block, such as "pdf". */
  readonly eventEmitter = input(new Subject<string>());

  protected readonly route = inject(ActivatedRoute);
  protected readonly destroyed = inject(DestroyRef);
  private readonly _location = inject(Location);
  private readonly _routingState = inject(RoutingState);
  private readonly _arrivals$ = inject(Router).events.pipe(
    filter((event) => arrivals.some((kind) => event instanceof kind)),
  );
  private readonly _isAddressed = atAddress();
  private readonly _actions = inject(ProductActionHandler);
  private readonly _refresh = inject(DashboardRefreshService);
  /** By its name in the template, `#productPlates`: a page without the row does not fetch its code. */
  protected readonly productPlates = viewChild<ProductPlatesComponent>('productPlates');

  /** Out of the address in capitals, or as the product swiped to has it. */
  readonly id = signal('');
  /** For `<tv-load>`. It is empty when the client has no such product. */
  readonly load = new Load(() => this.getProduct(this.id(), this._force));
  /** Absent from a swipe until the answer, and after a failure. */
  readonly product = this.load.value;
  readonly loading = computed(() => this.load.isAwaited);
  /** The products of the row of plates; the page fills it. */
  readonly productList = signal<readonly View['Model'][]>([]);
  /** Tells, also late listeners, that the first load has brought its product. */
  productLayoutBaseMobileComponentInit: Observable<void> = EMPTY;

  private _force = false;
  private _hasEntered = false;
  private _addressedId = '';
  /** The address that a swipe has put in place of the page's own. */
  private _swipedAddress?: string;

  ngOnInit(): void {
    this.route.params
      .pipe(
        map((params) => String(params['id'] ?? '').toUpperCase()),
        distinctUntilChanged(),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe((id) => {
        this._addressedId = id;
        this.id.set(id);
        this.productLayoutBaseMobileComponentInit = this._start(false, true);
      });
    // A swipe back uncovers the page while the address is still that of the page above.
    this._arrivals$
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(() => this._isAddressed() && this._matchAddress());
  }

  /** The product may have changed on the pages opened from this one. */
  ionViewWillEnter(): void {
    if (this._hasEntered) {
      if (this._isAddressed()) this._matchAddress();
      this.initialize();
    }
    this._hasEntered = true;
  }

  /** The product, or nothing when the client has none of this identifier. `force` builds its models anew. */
  protected abstract getProduct(id: string, force: boolean): Observable<View | undefined>;

  /** Loads the product again, which stays on the screen meanwhile. The stream tells of its arrival and never fails. */
  initialize(force = false): Observable<void> {
    return this._start(force, false);
  }

  /** Shows another product of the page; `slide` moves the plates to it, too. */
  change(product: ProductModel, slide = false): void {
    const plates = slide ? this.productPlates() : undefined;
    plates?.slides()?.slideTo(
      Math.max(
        0,
        plates.Items().findIndex(({ Id }) => sameId(Id, product.Id)),
      ),
    );
    const isOther = !sameId(product.Id, this.id());
    this.id.set(product.Id ?? '');
    if (isOther) this._start(false, true);
    this.replaceLocation(this.id(), product);
  }

  /** In place of the present address, so that a step back leaves the page rather than passing the products seen. */
  replaceLocation(id: string, { GroupName }: Pick<ProductModel, 'GroupName'>): void {
    const group = GroupName === ProductType.creditCard ? ProductType.credit : GroupName;
    this._replaceAddress((this._swipedAddress = `/cabinet/mainpage/${group}/${id}`));
  }

  /** Asks the bank: `<tv-refresher #pull (onRefresh)="refresh(pull)" />`. */
  refresh(refresher?: { complete(): unknown }): void {
    this._refresh.askBankAgain();
    this.initialize(true).subscribe({
      complete: () => setTimeout(() => refresher?.complete(), REFRESH_MARK),
    });
  }

  toAction(action?: ProductActionType | null): void {
    const product = this.product();
    if (action && product) this._actions.handleProductAction(product.Model, action);
  }

  private _start(force: boolean, isOther: boolean): Observable<void> {
    const arrival = new AsyncSubject<void>();
    const onEnd = (): void => {
      if (this.load.state() === 'ready' && this.product()) arrival.next();
      arrival.complete();
    };
    this._force = force;
    if (isOther) this.load.loadAnew(onEnd);
    else this.load.load(onEnd);
    return arrival;
  }

  /**
   * The page is found again by the address that it was opened with. Back from a page under it, it
   * keeps the product swiped to; opened anew, also from above itself, it shows the one that was asked for.
   */
  private _matchAddress(): void {
    const swiped = this._swipedAddress;
    if (!swiped) return;
    if (this._routingState.getHistory().slice(-2).includes(swiped)) {
      this._routingState.trimHistory(swiped);
      this._replaceAddress(swiped);
      return;
    }
    const addressed = findById(this.productList(), this._addressedId);
    if (addressed) return this.change(addressed, true);
    this._swipedAddress = undefined;
    this.id.set(this._addressedId);
    this._start(false, true);
  }

  private _replaceAddress(address: string): void {
    this._location.replaceState(address, '', this._location.getState());
    this._routingState.replaceLastHistoryUrl(address);
  }
}
