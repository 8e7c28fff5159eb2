import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { CreditContractFact, CreditContractInfoModel } from '../model/credit-contract-info-model';
import { CreditPageBase } from './credit-page-base';

@Component({
  selector: 'credit-additional-info',
  imports: [ProductInfoCss, SanitizeHtmlPipe],
  template: `
    <div class="product-info" product-info-shared-css>
      @for (item of items(); track item.text) {
        <div class="product-info__item">
          <h2 class="product-info__title">{{ item.text }}</h2>
          <p class="product-info__data" [innerHTML]="item.value | sanitizeHtml"></p>
        </div>
      }
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditAdditionalInfoComponent {
  readonly items = input.required<readonly CreditContractFact[]>();
}

/** The terms of a loan's contract. */
@Component({
  imports: [CreditAdditionalInfoComponent, ProductInfoFrameComponent],
  template: `
    <product-info-frame
      label="Дополнительная информация"
      empty="Кредит не найден"
      failed="Не удалось загрузить кредит"
      [of]="load"
    >
      <credit-additional-info [items]="items()" />
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditAdditionalInfoPageComponent extends CreditPageBase {
  protected readonly items = computed(() => {
    const detail = this.product()?.CreditDetailedInfo;
    return detail ? new CreditContractInfoModel(detail).Items : [];
  });
}
