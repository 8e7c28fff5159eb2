import { Component, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Observable, of, switchMap } from 'rxjs';
import { tariffAddress } from '@bank/products/model/product-resources';
import { ProductInfoPageCss } from '@bank/products/widgets/shared-css/product-css';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardInfoViewModel } from '../../model/card-info-view-model';
import { CardPageBase } from '../card-page-base';
import { CardInfoComponent } from './card-info';

@Component({
  imports: [
    CardInfoComponent,
    InAppBrowserDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header label="О карте" />
    <ion-content [forceOverscroll]="false">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load page shape="facts" [failed]="failed" [empty]="notFound" [of]="load">
            @if (product(); as card) {
              <card-info [card]="card" />
            }
          </tv-load>
          @if (!load.needsPlaceholder) {
            <a
              class="product-info-page__docs-item"
              regime="pureUrl"
              [href]="ratesUrl"
              [inAppBrowser]="ratesUrl"
            >
              <span class="product-info-page__docs-icon_pdf"></span>Тарифы на обслуживание
            </a>
          }
        </tv-page-content>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardInfoPageComponent extends CardPageBase {
  protected readonly ratesUrl = tariffAddress();

  /** Its facts name the loan of a credit card. */
  protected override getProduct(
    id: string,
    force: boolean,
  ): Observable<CardInfoViewModel | undefined> {
    return super
      .getProduct(id, force)
      .pipe(switchMap((card) => (card ? this.manager.initCardData(card.Model) : of(undefined))));
  }
}
