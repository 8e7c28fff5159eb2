import { Component, ViewEncapsulation } from '@angular/core';
import { ProductInfoFrameComponent } from '@bank/products/widgets/product-page/product-info-frame';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { CreditDocumentsComponent } from '../widgets/credit-documents/credit-documents';
import { CreditPageBase } from './credit-page-base';

@Component({
  imports: [ProductInfoFrameComponent, CreditDocumentsComponent, EmptyStateComponent],
  template: `
    <product-info-frame
      label="Документы по кредиту"
      empty="Кредит не найден"
      failed="Не удалось загрузить кредит"
      [of]="load"
    >
      @if (product(); as credit) {
        @if (credit.CreditDetailedInfo?.Documents?.length) {
          <credit-documents [documents]="credit.CreditDetailedInfo?.Documents" />
        } @else {
          <tv-empty-state page text="Документов пока нет" />
        }
      }
    </product-info-frame>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CreditDocumentsPageComponent extends CreditPageBase {}
