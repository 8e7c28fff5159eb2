import { Component, input, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ProductInfoPageCss } from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditViewModel } from '../model/credit-view-model';

/** A white page that tells something of one loan, with the states of its load. */
@Component({
  selector: 'credit-details-frame',
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header [label]="label()" />
    <ion-content class="white-page">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load page shape="facts" empty="Кредит не найден" [failed]="failed()" [of]="of()">
            <ng-content />
          </tv-load>
        </tv-page-content>
      </div>
    </ion-content>
  `,
  styles: 'credit-details-frame { display: contents; }',
  encapsulation: ViewEncapsulation.None,
})
export class CreditDetailsFrameComponent {
  readonly of = input.required<Load<CreditViewModel | undefined>>();
  readonly label = input<string>();
  readonly failed = input('Не удалось загрузить кредит');
}
