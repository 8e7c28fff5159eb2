import { Directive, inject } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { findById } from '@bank/products/model/same-id';
import { ProductAvailableActionsService } from '@bank/products/product-available-actions.service';
import { ProductLayoutBaseMobileComponent } from '@bank/products/widgets/product-page/product-layout-base';
import { DepositService } from '../deposit.service';
import { DepositViewModel } from '../model/deposit-view-model';

/** What the pages of a deposit share: the deposit of the address, with its balance and its details. */
@Directive()
export abstract class DepositPageBase extends ProductLayoutBaseMobileComponent<DepositViewModel> {
  protected readonly deposits = inject(DepositService);
  private readonly _available = inject(ProductAvailableActionsService);

  protected getProduct(id: string, force: boolean): Observable<DepositViewModel | undefined> {
    return this.deposits.getDeposits(force).pipe(
      switchMap((deposits) => {
        this.productList.set(deposits);
        const deposit = findById(deposits, id);
        return deposit ? this.deposits.complete(deposit, force) : of(undefined);
      }),
      map((deposit) => {
        if (!deposit) return undefined;
        deposit.AvailableActions = this._available.getAvailableActionsForDeposit(deposit);
        return new DepositViewModel(deposit);
      }),
    );
  }
}
