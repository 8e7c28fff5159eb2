import { Component, computed, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { RequisitesExportComponent } from '@bank/products/widgets/requisites-export';
import { ProductInfoPageCss } from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { AccountRequisitesComponent } from '../../widgets/account-requisites';
import { AccountPageBase } from '../account-page-base';

/** What a sender needs to reach the account: to copy, to share, or as the bank's document. */
@Component({
  imports: [
    AccountRequisitesComponent,
    LoaderComponent,
    RequisitesExportComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header label="Реквизиты счета">
      <requisites-export #exporting [table]="table()" [account]="product()?.Id" />
    </new-header>
    <ion-content class="white-page">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load
            page
            shape="facts"
            failed="Не удалось загрузить реквизиты"
            empty="Счет не найден"
            [of]="load"
          >
            @if (table(); as table) {
              <account-requisites [accountRequisitesTable]="table" />
            }
          </tv-load>
        </tv-page-content>
      </div>
    </ion-content>
    <loader typeBg="transparent" [loading]="exporting.isFetchingPdf()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRequisitesPageComponent extends AccountPageBase {
  protected readonly table = computed(() => {
    const account = this.product();
    return account?.getRequisites(account);
  });
}
