import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { HistorySearchComponent } from '@bank/payments/search/widgets/history-search';
import { SearchPageBase } from '@bank/payments/search/widgets/search-page-base';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';

@Component({
  selector: 'account-history-search-page',
  imports: [IonContent, NewHeaderComponent, PageContentComponent, HistorySearchComponent],
  template: `
    <new-header label="Поиск" />
    <ion-content>
      <tv-page-content data-without-padding-top>
        <tv-history-search
          [search]="search()"
          [templateMode]="templateMode()"
          [parentId]="parentId()"
          [showSearch]="showSearch()"
          (success)="open($event)"
        />
      </tv-page-content>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountHistorySearchPageComponent extends SearchPageBase {}
