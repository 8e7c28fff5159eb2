import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { UiButtonComponent } from '@bank/ui-kit/button/button';

@Component({
  selector: 'card-reissue-confirm-modal',
  imports: [ProductInfoCss, ProductSumComponent, UiButtonComponent],
  template: `
    <h2 class="modal__title">Подтверждение перевыпуска карты</h2>
    <div class="modal__content">
      <div class="product-info" product-info-shared-css>
        @for (row of rows(); track row.label) {
          <div class="product-info__item">
            <p class="product-info__secret-title">{{ row.label }}</p>
            <p class="product-info__secret-data">
              {{ row.text }}<product-sum currency="810" [amount]="row.amount" />
            </p>
          </div>
        }
      </div>
    </div>
    <div class="modal__footer">
      <tv-ui-button class="modal__controls" (onClick)="confirm()">Продолжить</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class CardReissueConfirmModalComponent extends ModalComponentBase<void> {
  protected readonly rows = signal<{ label: string; text?: string; amount?: number }[]>([]);

  override initialize(reason: string, fee: number, branch: string, period?: string): void {
    this.rows.set([
      { label: 'Причина перевыпуска', text: reason },
      { label: 'Стоимость', amount: fee },
      { label: 'Отделение банка', text: branch },
      { label: 'Срок изготовления', text: period },
    ]);
  }

  confirm(): void {
    this.submit.next();
  }
}
