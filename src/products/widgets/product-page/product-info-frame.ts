import { Component, input, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { ProductInfoPageCss } from '../shared-css/product-css';

/** A page under a product's page: its header and its load state. What is marked `header-action` goes into the header. */
@Component({
  selector: 'product-info-frame',
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header
      [headerBGColor]="label() ? 'white' : 'lightgrey'"
      [label]="label()"
      [isNewLineLabel]="label().length > 23"
      ><ng-content select="[header-action]"
    /></new-header>
    <ion-content>
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load page shape="facts" [failed]="failed()" [empty]="empty()" [of]="of()"
            ><ng-content
          /></tv-load>
        </tv-page-content>
      </div>
    </ion-content>
  `,
  styles: 'product-info-frame { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class ProductInfoFrameComponent {
  readonly label = input.required<string>();
  readonly of =
    input.required<Pick<Load<unknown>, 'needsPlaceholder' | 'hasFailed' | 'isEmpty' | 'load'>>();
  readonly failed = input.required<string>();
  /** What is said when the client has no such product. */
  readonly empty = input.required<string>();
}
