import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { Router, RouterLink, UrlTree } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CardTypeItemModel } from '@bank/cards/model/card-order-models';
import { checkLink } from '@bank/core/links/check-link';
import { HttpError } from '@bank/core/requests/http-error';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardCreatePrefillService } from '../../card-create-prefill.service';

/** What addresses without a "/" at their beginning are relative to. */
const OWN_ADDRESS = '/cabinet/main/card/create/';

interface CardTypeRow {
  item: CardTypeItemModel;
  address: UrlTree;
}

/** The kinds of card that the bank offers; each leads to a page of its own. */
@Component({
  imports: [IonContent, LoadComponent, NewHeaderComponent, RouterLink],
  template: `
    <new-header label="Выбор карты" />
    <ion-content>
      <tv-load
        class="card-types"
        page
        failed="Не удалось загрузить виды карт"
        empty="Сейчас нет карт, которые можно заказать"
        [of]="load"
      >
        <div class="card-types__list">
          @for (row of load.items(); track row.item) {
            <a class="card-types__row" [routerLink]="row.address">
              @if (row.item.img) {
                <span class="card-types__picture" [style.background-image]="row.item.img"></span>
              }
              <span class="card-types__text">
                <span class="card-types__title">{{ row.item.title }}</span>
                <span class="card-types__subtitle">{{ row.item.subtitle }}</span>
              </span>
            </a>
          }
        </div>
      </tv-load>
    </ion-content>
  `,
  styleUrl: './card-type-chooser-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardTypeChooserPageComponent {
  private readonly _cards = inject(CardService);
  private readonly _router = inject(Router);

  protected readonly load = new Load(() =>
    this._cards.getCardTypes().pipe(
      map((types) => {
        // The service never fails: an empty list is its failure, no list a file without entries.
        if (types?.length === 0) throw HttpError.create('Нет ответа');
        return (types ?? []).flatMap((item) => this._rowOf(item));
      }),
    ),
  );

  constructor() {
    const prefill = inject(CardCreatePrefillService);
    // It lies beneath the whole order. The next one may begin at another account.
    inject(DestroyRef).onDestroy(() => prefill.erasePrefillAccNo());
    this.load.load();
  }

  private _rowOf(item: CardTypeItemModel): CardTypeRow[] {
    const link = checkLink(item.url, OWN_ADDRESS);
    const isListed = String(item.show) === 'true' && link?.kind === 'page';
    return isListed ? [{ item, address: this._router.parseUrl(link.address) }] : [];
  }
}
