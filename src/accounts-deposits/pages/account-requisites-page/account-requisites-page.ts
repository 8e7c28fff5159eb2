import { Component, computed, ViewEncapsulation } from '@angular/core';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { RequisitesExportComponent } from '@bank/products/widgets/requisites-export';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { AccountRequisitesComponent } from '../../widgets/account-requisites';
import { AccountPageBase } from '../account-page-base';

/** What a sender needs to reach the account: to copy, to share, or as the bank's document. */
@Component({
  imports: [
    AccountRequisitesComponent,
    LoaderComponent,
    ProductInfoFrameComponent,
    RequisitesExportComponent,
  ],
  template: `
    <product-info-frame
      label="Реквизиты счета"
      failed="Не удалось загрузить реквизиты"
      empty="Счет не найден"
      [of]="load"
    >
      <requisites-export #exporting header-action [table]="table()" [account]="product()?.Id" />
      @if (table(); as table) {
        <account-requisites [accountRequisitesTable]="table" />
      }
    </product-info-frame>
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
