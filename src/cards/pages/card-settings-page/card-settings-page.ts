import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { openModal } from '@bank/core/modal/open-modal';
import { ProductActionType } from '@bank/core/products/product-enums';
import { ProductChangePinModalComponent } from '@bank/products/widgets/change-pin/product-change-pin-modal';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { openRenameModal } from '@bank/products/widgets/rename/product-rename-modal';
import { ProductSettingCss } from '@bank/products/widgets/shared-css/product-css';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { CardInfoViewModel } from '../../model/card-info-view-model';
import { CardPageBase } from '../card-page-base';

interface Entry {
  text: string;
  icon: string;
  hasArrow?: boolean;
  act(card: CardInfoViewModel): void;
}

@Component({
  imports: [ProductInfoFrameComponent, ProductSettingCss, SvgComponent],
  template: `
    <product-info-frame label="Настройки" [failed]="failed" [empty]="notFound" [of]="load">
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
    </product-info-frame>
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
