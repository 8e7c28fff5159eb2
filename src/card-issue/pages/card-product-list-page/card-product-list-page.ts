/*
 * Lists the products that can be ordered and narrows them by a tab. The constructor picks the tab
 * from the route, resets the service's products and starts the load; the shown cards are then
 * derived from the loaded items and the active tab, with no further request.
 */
import { Component, computed, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { of, switchMap } from 'rxjs';
import { reasonOf } from '@bank/core/requests/reason-of';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { NewTabsComponent } from '@bank/ui-kit/header/new-tabs';
import { TabListModel } from '@bank/ui-kit/header/tab-list-model';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardCreatePageBase } from '../card-create-page-base';

/**
 * Apart from `all`, the values are compared with CARD_TYPE as they are, and the route's `cardType`
 * must equal one of them too.
 */
enum CardProductTab {
  all = 'all',
  plastic = 'plastic',
  virtual = 'virtual',
}

/** The debit cards that the client can order. */
@Component({
  imports: [
    ImageChangerDirective,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    NewTabsComponent,
    RouterLink,
    SvgComponent,
  ],
  templateUrl: './card-product-list-page.html',
  styleUrl: './card-product-list-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardProductListPageComponent extends CardCreatePageBase {
  protected readonly failed = 'Не удалось получить данные по картам';
  protected readonly reasonOf = reasonOf;
  protected readonly tabs = new TabListModel([
    { action: CardProductTab.all, title: 'Все', isActive: true },
    { action: CardProductTab.plastic, title: 'Пластиковая' },
    { action: CardProductTab.virtual, title: 'Виртуальная' },
  ]);
  /**
   * An empty list is treated as a failure: the page steps back with the message instead of showing
   * nothing.
   */
  protected readonly load = new Load(() =>
    this.service
      .getCardProducts()
      .pipe(switchMap((products) => (products.length ? of(products) : this.stepBack(this.failed)))),
  );
  /**
   * A product whose CARD_TYPE is neither plastic nor virtual is found under `all` only.
   */
  protected readonly filtredCards = computed(() => {
    const tab = this.tabs.getActiveTab()?.action;
    const products = this.load.items();
    return tab === CardProductTab.all
      ? products
      : products.filter(({ CARD_TYPE }) => CARD_TYPE === tab);
  });

  constructor() {
    super();
    const wanted = this.route.snapshot.paramMap.get('cardType');
    // A missing or unknown `cardType` matches nothing and leaves the first tab active.
    const tab = Object.values(CardProductTab).find((one) => one === wanted);
    if (tab) this.tabs.setActiveTab(tab);
    // The reset comes before the load, so that the request is made after it.
    this.service.resetCardProducts();
    this.load.load();
  }
}
