import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, forkJoin, map, merge, Observable, shareReplay, take, tap, timer } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { log } from '@bank/core/diagnostics/log';
import { openerState } from '@bank/core/navigation/opener-state';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { findById } from '@bank/products/model/same-id';
import { Load } from '@bank/ui-kit/load/load';
import { getDefaultProduct, StatmentProduct } from '../../model/statment-product';
import { StatmentPageBase } from './statment-page-base';

/** So many ms the form waits for the deposits. They join it later. */
const PATIENCE = 1_000;

/** The base of pages that order a document about a product. */
@Directive()
export abstract class StatmentProductPageBase extends StatmentPageBase {
  private readonly _accounts = inject(AccountService);
  private readonly _deposits = inject(DepositService);
  private readonly _destroyed = inject(DestroyRef);
  private readonly _handedOver = openerState<{ productId: string }>();
  /** From whose page the client has come, until the list says whether there is such a product. */
  private _productId: string | undefined;

  protected readonly products = new Load(() =>
    this.getProducts().pipe(tap((products) => this.setProducts(products))),
  );

  /** The field that chooses one of the products. */
  protected abstract get picker(): SelectProductControlModel<StatmentProduct>;

  ionViewWillEnter(): void {
    this._productId = this._handedOver().productId ?? this._productId;
    this.products.load();
  }

  /** Accounts, then deposits. The accounts alone will do when nobody has come from a deposit's page. */
  protected getProducts(): Observable<StatmentProduct[]> {
    const accounts$ = this._accounts.getAccountsWithoutCards();
    const all$ = forkJoin([accounts$, this._deposits.getDeposits()]).pipe(
      map((lists) => lists.flat()),
      shareReplay(1),
    );
    const early$ = forkJoin([accounts$, timer(PATIENCE)]).pipe(
      map(([accounts]) => accounts),
      filter((accounts) => !!getDefaultProduct(accounts, this._productId)),
      tap(() => this._offerLater(all$)),
    );
    return merge(all$, early$).pipe(take(1));
  }

  private _offerLater(all$: Observable<StatmentProduct[]>): void {
    all$.pipe(takeUntilDestroyed(this._destroyed)).subscribe({
      next: (products) => {
        this.setProducts(products);
        this.products.set(products);
      },
      error: log,
    });
  }

  /** A product that was chosen before stays so, unless the client has come from another one's page. */
  protected setProducts(products: StatmentProduct[]): void {
    const { picker } = this;
    const isFirst = !picker.ListItems.length;
    const chosen = picker.CurrentValue?.Id;
    picker.refreshListItems(products);
    const product =
      this._productId || isFirst
        ? getDefaultProduct(products, this._productId)
        : findById(products, chosen);
    this._productId = undefined;
    picker.setValue(product ?? null, true, false);
  }
}
