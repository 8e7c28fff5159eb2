import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductChangePinModalComponent } from '@bank/products/widgets/change-pin/product-change-pin-modal';
import { openRenameModal } from '@bank/products/widgets/rename/product-rename-modal';
import { ProductSettingCss } from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardInfoViewModel } from '../../model/card-info-view-model';
import { openModal } from '../../open-modal';
import { CardPageBase } from '../card-page-base';

interface Entry {
  text: string;
  icon: string;
  hasArrow?: boolean;
  act(card: CardInfoViewModel): void;
}

@Component({
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductSettingCss,
    SvgComponent,
  ],
  template: `
    <new-header label="Настройки" />
    <ion-content class="white-page">
      <tv-page-content data-without-padding-top>
        <tv-load page [failed]="failed" [empty]="notFound" [of]="load">
          @if (product(); as card) {
            <div class="product-setting" product-setting-shared-css>
              @for (entry of entries; track entry) {
                <button type="button" class="product-setting__row" (click)="entry.act(card)">
                  <tv-svg [iconPath]="'sprite.svg#' + entry.icon" />
                  <span class="product-setting__item">{{ entry.text }}</span>
                  @if (entry.hasArrow) {
                    <tv-svg class="product-setting__arrow-icon" iconPath="sprite.svg#arrow_right" />
                  }
                </button>
              }
            </div>
          }
        </tv-load>
      </tv-page-content>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardSettingsPageComponent extends CardPageBase {
  private readonly _modals = inject(ModalService);

  protected readonly entries: readonly Entry[] = [
    { text: 'Переименовать', icon: 'rename', act: (card) => openRenameModal(this._modals, card) },
    {
      text: 'Оповещения',
      icon: 'bell',
      hasArrow: true,
      act: () => this.toAction(ProductActionType.notification),
    },
    { text: 'Лимиты', icon: 'limits', act: () => this.toAction(ProductActionType.limit_card) },
    { text: 'Сменить PIN-код', icon: 'lock', act: (card) => this.openChangePinModal(card) },
  ];

  /** The modal tells the outcome itself. */
  protected openChangePinModal({ Model }: CardInfoViewModel): void {
    const modal = openModal(this._modals, ProductChangePinModalComponent, [Model]);
    modal?.content.submit.subscribe(modal.close);
  }
}
