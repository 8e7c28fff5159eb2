import { Component, computed, inject, untracked, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { whileShown } from '@bank/core/navigation/while-shown';
import { DeviceFacts } from '@bank/device/device-facts';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CardSecretInfoModel } from '../../model/card-secret-info-model';
import { CardPageBase } from '../card-page-base';
import { CardSecretInfoComponent } from './card-secret-info';

@Component({
  imports: [
    CardSecretInfoComponent,
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    ProductInfoCss,
    SvgComponent,
  ],
  template: `
    <new-header label="Реквизиты" />
    <ion-content>
      <div class="card-form">
        <tv-load page shape="facts" [count]="3" [failed]="failed" [empty]="notFound" [of]="load">
          @if (viewModel(); as model) {
            <card-secret-info [viewModel]="model" />
          }
        </tv-load>
      </div>
    </ion-content>
    <!-- Outside the content, which would cut off what floats over the header. -->
    <div class="product-info card-secret-alert" product-info-shared-css role="status">
      @let model = viewModel();
      @if (model && model.alertText) {
        <div
          class="product-info__secret-attention-container"
          [class.product-info__secret-attention-container_ios]="isIOS"
        >
          <span class="product-info__secret-attention-text">{{ model.alertText }}</span>
          <button
            type="button"
            class="product-info__secret-attention-close"
            aria-label="Закрыть"
            (click)="model.alertText = ''"
          >
            <tv-svg iconPath="sprite.svg#close_24px" />
          </button>
        </div>
      }
    </div>
  `,
  styleUrl: '../card-pages.scss',
  styles: '.card-secret-alert { height: 0; }',
  encapsulation: ViewEncapsulation.None,
})
export class CardSecretInfoPageComponent extends CardPageBase {
  private readonly _isShown = whileShown();
  /** None for a page that waits behind another tab: it must keep no number. */
  private readonly _shownId = computed(() => (this._isShown() ? this.product()?.Id : undefined));

  protected readonly viewModel = computed(() => {
    const card = this._shownId() && untracked(this.product);
    return card ? untracked(() => new CardSecretInfoModel(card)) : undefined;
  });
  protected readonly isIOS =
    inject(DeviceFacts).platform === 'ios' || /apple/i.test(navigator.vendor);
}
