/*
 * Puts one search field under a header on a page of its own. What to search, the mode and the
 * group come from the query parameters, which `SearchPageBase` reads into signals, and go to the
 * field as inputs. The address that the field emits comes back to `open`, which navigates there.
 * `showSearch` turns true on entering the page and false on leaving it.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { swipeLikeArrow } from '../../engine/swipe-like-arrow';
import { SearchPageBase } from '../widgets/search-page-base';
import { SmartSearchComponent } from '../widgets/smart-search';

@Component({
  selector: 'smart-search',
  imports: [IonContent, NewHeaderComponent, PageContentComponent, SmartSearchComponent],
  template: `
    <new-header label="Поиск" />
    <ion-content>
      <tv-page-content data-without-padding-top>
        <tv-smart-search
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
export class SmartSearchPageComponent extends SearchPageBase {
  constructor() {
    super();
    swipeLikeArrow();
  }
}
