import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { openRenameModal } from '@bank/products/widgets/rename/product-rename-modal';
import { ProductSettingCss } from '@bank/products/widgets/shared-css/product-css';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { AccountInfoViewModel } from '../../model/account-info-view-model';
import { AccountPageBase } from '../account-page-base';

@Component({
  imports: [ProductInfoFrameComponent, ProductSettingCss, SvgComponent],
  template: `
    <product-info-frame
      label="Настройки"
      failed="Не удалось загрузить счет"
      empty="Счет не найден"
      [of]="load"
    >
      @if (product(); as account) {
        <div class="product-setting" product-setting-shared-css>
          <button type="button" class="product-setting__row" (click)="rename(account)">
            <tv-svg iconPath="sprite.svg#rename" /><span class="product-setting__item"
              >Переименовать</span
            ><tv-svg class="product-setting__arrow-icon" iconPath="sprite.svg#chevron_right" />
          </button>
        </div>
      }
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountSettingsPageComponent extends AccountPageBase {
  private readonly _modals = inject(ModalService);

  protected rename(account: AccountInfoViewModel): void {
    openRenameModal(this._modals, account);
  }
}
