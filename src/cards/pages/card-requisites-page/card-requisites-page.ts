import { Component, computed, ViewEncapsulation } from '@angular/core';
import { AccountRequisitesComponent } from '@bank/accounts-deposits/widgets/account-requisites';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { RequisitesExportComponent } from '@bank/products/widgets/requisites-export';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CardRequisitesModel } from '../../model/card-requisites-model';
import { CardPageBase } from '../card-page-base';

/** What a sender needs to reach the card's account. */
@Component({
  imports: [
    AccountRequisitesComponent,
    LoaderComponent,
    ProductInfoFrameComponent,
    RequisitesExportComponent,
  ],
  template: `
    <product-info-frame label="Реквизиты счета" [failed]="failed" [empty]="notFound" [of]="load">
      <requisites-export
        #export
        header-action
        [table]="cardRequisitesTable()"
        [account]="product()?.PrimaryAccountNumber"
      />
      @if (cardRequisitesTable(); as rows) {
        <account-requisites [accountRequisitesTable]="rows" />
      }
    </product-info-frame>
    <loader typeBg="transparent" [loading]="export.isFetchingPdf()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardRequisitesPageComponent extends CardPageBase {
  protected readonly cardRequisitesTable = computed(() => {
    const card = this.product();
    return card && new CardRequisitesModel(card);
  });
}
