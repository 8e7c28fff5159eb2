import { Component, input, ViewEncapsulation } from '@angular/core';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { AccountRequisitesListModel } from '../../model/account-requisites-list-model';
import { CopyButtonComponent } from '../../widgets/copy-button/copy-button';

@Component({
  selector: 'account-requisites',
  imports: [CopyButtonComponent, ProductInfoCss],
  template: `
    <div class="product-info" product-info-shared-css>
      @for (row of accountRequisitesTable().Items; track row.title) {
        @if (row.show) {
          <div class="product-info__item_requisites product-info__wrapper">
            <div class="product-info__info-block">
              <h2 class="product-info__title">{{ row.text }}</h2>
              <div class="product-info__data">
                @for (line of row.value; track $index) {
                  <p class="product-info__data-item">{{ line }}</p>
                }
              </div>
            </div>
            @if (row.canCopy) {
              <button
                [attr.aria-label]="'Скопировать: ' + row.text"
                [copyText]="row.value.join(',')"
              ></button>
            }
          </div>
        }
      }
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountRequisitesComponent {
  readonly accountRequisitesTable = input.required<AccountRequisitesListModel>();
}
