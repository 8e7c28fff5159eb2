import { Component, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Observable, of } from 'rxjs';
import { ProductCreateListCss } from '@bank/products/widgets/shared-css/product-create-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { DepositProductFilterModel } from '../../model/deposit-product-filter-model';
import { DepositProductModel } from '../../model/deposit-product-model';
import { DepositCataloguePlaceholderComponent } from './deposit-catalogue-placeholder';
import { DepositCreateListItemComponent } from './deposit-create-list-item';
import { DepositProductListBase } from './deposit-product-list-base';

/** Every deposit that the client may open. */
@Component({
  imports: [
    DepositCataloguePlaceholderComponent,
    DepositCreateListItemComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductCreateListCss,
    RouterLink,
    SvgComponent,
  ],
  templateUrl: './deposit-product-list-page.html',
  styleUrl: './deposit-catalogue.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DepositProductListPageComponent extends DepositProductListBase {
  constructor() {
    super();
    this.load.load();
  }

  protected buildModel(products: DepositProductModel[]): Observable<DepositProductFilterModel> {
    return of(new DepositProductFilterModel(products));
  }
}
