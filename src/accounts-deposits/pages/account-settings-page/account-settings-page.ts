import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalService } from '@bank/core/modal/modal.service';
import { openRenameModal } from '@bank/products/widgets/rename/product-rename-modal';
import {
  ProductInfoPageCss,
  ProductSettingCss,
} from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { PageContentComponent } from '@bank/ui-kit/layout/page-content';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { AccountInfoViewModel } from '../../model/account-info-view-model';
import { AccountPageBase } from '../account-page-base';

@Component({
  imports: [
    ProductSettingCss,
    SvgComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    PageContentComponent,
    ProductInfoPageCss,
  ],
  template: `
    <new-header label="Настройки" />
    <ion-content class="white-page">
      <div class="product-info-page" product-info-page-shared-css>
        <tv-page-content class="product-info-page__content_indents">
          <tv-load
            page
            shape="rows"
            failed="Не удалось загрузить счет"
            empty="Счет не найден"
            [of]="load"
          >
            @if (product(); as account) {
              <div class="product-setting" product-setting-shared-css>
                <button type="button" class="product-setting__row" (click)="rename(account)">
                  <tv-svg iconPath="sprite.svg#rename" /><span class="product-setting__item"
                    >Переименовать</span
                  ><tv-svg
                    class="product-setting__arrow-icon"
                    iconPath="sprite.svg#chevron_right"
                  />
                </button>
              </div>
            }
          </tv-load>
        </tv-page-content>
      </div>
    </ion-content>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountSettingsPageComponent extends AccountPageBase {
  private readonly _modals = inject(ModalService);

  protected rename(account: AccountInfoViewModel): void {
    openRenameModal(this._modals, account);
  }
}
