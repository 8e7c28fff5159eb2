import { Directive, inject } from '@angular/core';
import { forkJoin, map, Observable, tap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { openerState } from '@bank/core/navigation/opener-state';
import { SelectProductControlModel } from '@bank/forms/model/select-product-control-model';
import { findById } from '@bank/products/model/same-id';
import { Load } from '@bank/ui-kit/load/load';
import { getDefaultProduct, StatmentProduct } from '../../model/statment-product';
import { StatmentPageBase } from './statment-page-base';

/** The base of pages that order a document about a product. */
@Directive()
export abstract class StatmentProductPageBase extends StatmentPageBase {
  private readonly _accounts = inject(AccountService);
  private readonly _deposits = inject(DepositService);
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

  /** Accounts, then deposits. */
  protected getProducts(): Observable<StatmentProduct[]> {
    return forkJoin([this._accounts.getAccountsWithoutCards(), this._deposits.getDeposits()]).pipe(
      map((lists) => lists.flat()),
    );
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
