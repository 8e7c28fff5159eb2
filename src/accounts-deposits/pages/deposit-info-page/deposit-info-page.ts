import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable, of, switchMap } from 'rxjs';
import { ProductInfoPageCss } from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { mapDepositProduct } from '../../model/deposit-product-description';
import { DepositViewModel } from '../../model/deposit-view-model';
import { DepositPageBase } from '../deposit-page-base';
import { DepositInfoComponent } from './deposit-info';

@Component({
  imports: [
    DepositInfoComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header label="Подробнее о вкладе" />
    <ion-content class="white-page">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load
            page
            shape="facts"
            failed="Не удалось загрузить условия вклада"
            empty="Вклад не найден"
            [of]="load"
          >
            @if (product(); as deposit) {
              <deposit-info [deposit]="deposit" />
            }
          </tv-load>
        </tv-page-content>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class DepositInfoPageComponent extends DepositPageBase {
  protected override getProduct(
    id: string,
    force: boolean,
  ): Observable<DepositViewModel | undefined> {
    return super.getProduct(id, force).pipe(
      switchMap((deposit) => {
        if (!deposit?.DepositType) return of(deposit);
        return this.deposits.getDeposit(deposit.DepositType).pipe(
          map((record) => {
            deposit.addData(mapDepositProduct(record));
            return deposit;
          }),
        );
      }),
    );
  }
}
