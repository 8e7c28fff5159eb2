import { DestroyRef, inject } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { Load } from '@bank/ui-kit/load/load';
import { DepositOffersService } from '../../deposit-offers.service';
import { DepositProductFilterModel } from '../../model/deposit-product-filter-model';
import { DepositProductModel } from '../../model/deposit-product-model';

/** What the catalogue and the selection share: the bank's offer, asked for each time the page opens. */
export abstract class DepositProductListBase {
  protected readonly offers = inject(DepositOffersService);
  protected readonly load = new Load(
    () => this.offers.getOffers().pipe(switchMap((products) => this.buildModel(products))),
    (model) => !model.AllItems.length,
  );
  protected readonly Model = this.load.value;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.Model()?.stop());
  }

  protected abstract buildModel(
    products: DepositProductModel[],
  ): Observable<DepositProductFilterModel>;
}
