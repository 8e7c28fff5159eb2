import { Component, inject, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { escapeMarkup } from '@bank/core/markup/escape';
import { onDisplay } from '@bank/core/navigation/on-display';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NavItemComponent } from '@bank/ui-kit/widgets/nav-item';
import { HouseListService } from '../../../engine/house-list.service';
import { HouseEntry } from '../../../engine/model/house-entry';
import { HousePageCss } from './house-page-css';
import { takePlace } from './take-place';

/** The client's houses. */
@Component({
  selector: 'my-house-page',
  imports: [
    HousePageCss,
    IonContent,
    LoadComponent,
    NavItemComponent,
    NewHeaderComponent,
    SvgComponent,
  ],
  template: `
    <new-header label="Мой дом">
      <button type="button" class="header-button" aria-label="Добавить дом" (click)="add()">
        <tv-svg iconPath="sprite.svg#add" />
      </button>
    </new-header>
    <ion-content>
      <div class="house-page" house-page-css>
        <tv-load page failed="Не удалось загрузить дома" [count]="2" [of]="houses">
          <div class="house-page__card my-house__list">
            @for (house of houses.items(); track house.id) {
              <nav-item
                mainIcon="my-house"
                arrowIcon="chevron_right"
                [label]="house.houseName"
                [description]="describe(house)"
                [routerLink]="'/cabinet/template/my-house/' + house.id"
              />
            }
          </div>
        </tv-load>
      </div>
    </ion-content>
  `,
  styles: `
    .my-house__list nav-item + nav-item {
      border-top: 1px solid var(--line);
    }

    .my-house__list .nav-item__description {
      line-height: 20px;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class MyHousePageComponent {
  private readonly _list = inject(HouseListService);
  private readonly _router = inject(Router);
  private readonly _isOnDisplay = onDisplay();
  private readonly _open = takePlace();

  protected readonly houses = new Load(() => this._list.read());

  /** What has been saved, renamed or deleted on the pages above shows at once. */
  ionViewWillEnter(): void {
    this.houses.load(() => {
      if (this.houses.isEmpty && this._isOnDisplay()) this._open('/cabinet/payment');
    });
  }

  protected add(): void {
    void this._router.navigateByUrl('/cabinet/template/add-new-house');
  }

  /** Stands in the row as markup. */
  protected describe({ els, fio }: HouseEntry): string {
    const lines = [els && `ЕЛС: ${escapeMarkup(els)}`, fio && `ФИО: ${escapeMarkup(fio)}`];
    return lines.filter(Boolean).join('<br>');
  }
}
