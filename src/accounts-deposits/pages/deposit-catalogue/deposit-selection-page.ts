import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map, Observable, of } from 'rxjs';
import { AmountControl } from '@bank/forms/controls/amount-control/amount-control';
import { CheckboxControl } from '@bank/forms/controls/checkbox-control/checkbox-control';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import { ProductCreateListCss } from '@bank/products/widgets/shared-css/product-create-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { DepositService } from '../../deposit.service';
import { DepositProductFilterModel } from '../../model/deposit-product-filter-model';
import { DepositProductModel } from '../../model/deposit-product-model';
import { DepositCataloguePlaceholderComponent } from './deposit-catalogue-placeholder';
import { DepositCreateListItemComponent } from './deposit-create-list-item';
import { DepositMinimumComponent } from './deposit-minimum';
import { DepositProductListBase } from './deposit-product-list-base';

/** The deposits that suit an amount, a term and two options, each with the income that it would bring. */
@Component({
  imports: [
    AmountControl,
    CheckboxControl,
    DepositCataloguePlaceholderComponent,
    DepositCreateListItemComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductCreateListCss,
    DepositMinimumComponent,
  ],
  templateUrl: './deposit-selection-page.html',
  styleUrl: './deposit-catalogue.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DepositSelectionPageComponent extends DepositProductListBase {
  private readonly _deposits = inject(DepositService);

  constructor() {
    super();
    this.load.load();
  }

  /** Only products of exactly this term match from now on. */
  setPeriod(term: SelectItemModel<number>, terms: readonly SelectItemModel<number>[]): void {
    // Two terms may have one name: 365 and 367 days are a year.
    for (const other of terms) other.Selected = other === term;
    for (const bound of ['TermFrom', 'TermTo'])
      this.Model()?.Filter.setFormValue(bound, term.Value);
  }

  /** Only the bank knows what new money earns: with such a product on offer, it calculates for all. */
  protected buildModel(products: DepositProductModel[]): Observable<DepositProductFilterModel> {
    if (!products.some((product) => product.hasOldMoney()))
      return of(new DepositProductFilterModel(products));
    return forkJoin(products.map((product) => this.offers.withClientMoney(product))).pipe(
      map(
        (known) =>
          new DepositProductFilterModel(known, (amount, code) =>
            this._deposits.calculateIncome(code, amount),
          ),
      ),
    );
  }
}
