/*
 * Shows the conditions of the product that the route names. Each entry starts the load, which
 * finds the product through the base class and turns it into a `CardProductDetailModel`; the
 * template draws on that model alone. Limits, the loyalty programme and the tariff document appear
 * only if the model has them, and the programme becomes a link only if it has an address.
 */
import { Component, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { CardProductDetailModel } from '../../model/card-product-detail-model';
import { CardCreateStepHostComponent } from '../../widgets/card-create-step-host';
import { CardFactsComponent } from '../../widgets/card-facts';
import { CardCreatePageBase } from '../card-create-page-base';

/** The full conditions of the card that is being ordered. */
@Component({
  imports: [CardCreateStepHostComponent, CardFactsComponent, InAppBrowserDirective, SvgComponent],
  template: `
    <card-create-step-host
      header="Подробнее о карте"
      shape="facts"
      [button]="undefined"
      [load]="load"
    >
      @if (load.value(); as card) {
        <div class="card-details">
          <card-facts [items]="card.items" />
          @if (card.limits.length) {
            <card-facts>
              @for (limit of card.limits; track $index) {
                <div class="card-facts__row">
                  <div class="card-facts__name">{{ limit.name }}</div>
                  <div class="card-facts__value">{{ limit.value }} ₽</div>
                </div>
              }
            </card-facts>
          }
          @if (card.loyality; as programme) {
            <card-facts>
              <div class="card-facts__row">
                <div class="card-facts__name">{{ programme.name }}</div>
                <div class="card-facts__value">
                  @if (programme.url; as url) {
                    <a
                      class="card-facts__link"
                      [href]="url"
                      regime="pureUrl"
                      [inAppBrowser]="url"
                      >{{ programme.value }}</a
                    >
                  } @else {
                    {{ programme.value }}
                  }
                </div>
              </div>
            </card-facts>
          }
          @if (card.cardTariffUrl; as url) {
            <a class="card-details__document" [href]="url" regime="pureUrl" [inAppBrowser]="url">
              <tv-svg iconPath="sprite.svg#file-pdf" />
              Сборник тарифов
            </a>
          }
        </div>
      }
    </card-create-step-host>
  `,
  styleUrl: './card-product-detail-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardProductDetailPageComponent extends CardCreatePageBase {
  /**
   * For an unknown product `readProduct` steps back and returns a stream that never emits, so no
   * model is built while the page is closing. If the page has already been left, the load gets an
   * error instead.
   */
  protected readonly load = new Load(() =>
    this.readProduct().pipe(map((product) => new CardProductDetailModel(product))),
  );

  /**
   * Ionic keeps a page alive beneath those opened above it, so its constructor doesn't run again
   * on return, while this hook does. Each entry therefore reads the product anew.
   */
  ionViewWillEnter(): void {
    this.load.load();
  }
}
