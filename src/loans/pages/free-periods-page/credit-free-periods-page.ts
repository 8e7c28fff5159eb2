import { Component, ViewEncapsulation } from '@angular/core';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { CreditPageBase } from '../credit-page-base';
import { CreditFreePeriodsComponent } from './credit-free-periods';

@Component({
  imports: [ProductInfoFrameComponent, CreditFreePeriodsComponent],
  template: `
    <product-info-frame
      failed="Не удалось загрузить льготные периоды"
      empty="Кредит не найден"
      label=""
      [of]="load"
    >
      @if (product()?.CreditDetailedInfo; as detail) {
        <credit-free-periods [creditInfo]="detail" />
      }
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditFreePeriodsPageComponent extends CreditPageBase {
  constructor() {
    super();
    this.followFigures();
  }
}
