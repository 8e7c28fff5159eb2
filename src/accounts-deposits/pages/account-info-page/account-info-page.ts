import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Observable } from 'rxjs';
import { ProductInfoPageCss } from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { AccountModel } from '../../model/account-model';
import { AccountPageBase } from '../account-page-base';
import { AccountInfoComponent } from './account-info';

/** An account's number, type, status and both of its balances. */
@Component({
  imports: [
    AccountInfoComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header label="Дополнительная информация" />
    <ion-content class="white-page">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load
            page
            shape="facts"
            failed="Не удалось загрузить счет"
            empty="Счет не найден"
            [of]="load"
          >
            @if (product(); as account) {
              <account-info [account]="account" />
            }
          </tv-load>
        </tv-page-content>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountInfoPageComponent extends AccountPageBase {
  protected override complete({ Id }: AccountModel): Observable<AccountModel> {
    return this.accounts.getAccountWithInfo(Id);
  }
}
