import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductContextMenuItemModel } from '@bank/products/model/product-context-menu-item-model';
import { DepositPlatesItemComponent } from '@bank/products/widgets/plates/deposit-plates-item';
import { ProductPagePlaceholderComponent } from '@bank/products/widgets/product-page/product-page-placeholder';
import { RemainingTermComponent } from '@bank/products/widgets/product-page/remaining-term';
import { ProductSingleMenuComponent } from '@bank/products/widgets/quick-actions/product-single-menu';
import { ProductLayoutCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { DepositPageBase } from '../deposit-page-base';

/** One deposit: its sum, how long it has to go, its rate, and the ways to its conditions and its closing. */
@Component({
  imports: [
    DepositPlatesItemComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductLayoutCss,
    ProductPagePlaceholderComponent,
    ProductSingleMenuComponent,
    ProductSumComponent,
    RefresherComponent,
    RemainingTermComponent,
    SvgComponent,
  ],
  templateUrl: './deposit-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class DepositPageComponent extends DepositPageBase {
  private readonly _router = inject(Router);

  protected readonly additionalActions = [
    {
      title: 'Подробнее о вкладе',
      action: ProductActionType.product_info,
      icon: 'additional',
      cssClass: 'deposit-modal',
    },
    {
      title: 'Выписки и справки',
      action: ProductActionType.references,
      icon: 'requisites',
      cssClass: 'deposit-modal',
    },
    {
      title: 'Закрыть вклад',
      action: ProductActionType.close_deposit,
      icon: 'deposit-close',
      cssClass: 'deposit-close',
    },
  ].map((item) => new ProductContextMenuItemModel(item));

  toOperationHistory(): void {
    void this._router.navigate(['/cabinet/mainpage/deposit', this.id(), 'history']);
  }
}
