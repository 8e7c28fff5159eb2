import { Component, computed, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AccountRequisitesComponent } from '@bank/accounts-deposits/widgets/account-requisites';
import { RequisitesExportComponent } from '@bank/products/widgets/requisites-export';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { CardRequisitesModel } from '../../model/card-requisites-model';
import { CardPageBase } from '../card-page-base';

/** What a sender needs to reach the card's account. */
@Component({
  imports: [
    AccountRequisitesComponent,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    PageContentComponent,
    RequisitesExportComponent,
  ],
  template: `
    <new-header label="Реквизиты счета">
      <requisites-export
        #export
        [table]="cardRequisitesTable()"
        [account]="product()?.PrimaryAccountNumber"
      />
    </new-header>
    <ion-content class="white-page" [forceOverscroll]="false">
      <tv-page-content data-without-padding-top>
        <tv-load page shape="facts" [failed]="failed" [empty]="notFound" [of]="load">
          @if (cardRequisitesTable(); as rows) {
            <account-requisites [accountRequisitesTable]="rows" />
          }
        </tv-load>
      </tv-page-content>
    </ion-content>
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
