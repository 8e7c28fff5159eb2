import { Component, ViewEncapsulation } from '@angular/core';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { CreditPageBase } from '../credit-page-base';
import { CreditInfoComponent } from './credit-info';

@Component({
  imports: [ProductInfoFrameComponent, CreditInfoComponent],
  template: `
    <product-info-frame
      empty="Кредит не найден"
      failed="Не удалось загрузить кредит"
      label=""
      [of]="load"
    >
      @if (product(); as credit) {
        <credit-info [credit]="credit" />
      }
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditInfoPageComponent extends CreditPageBase {}
