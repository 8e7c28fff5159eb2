/*
 * Lists the requisites it is given, one block for each row marked `show`, with a copy button where
 * the row allows it. The component only displays: which rows appear and what they contain is
 * settled in the table passed by the parent. A value of several lines is shown as paragraphs but
 * copied as one text joined by commas, so `['a', 'b']` gives `a,b`.
 */
import { Component, input, ViewEncapsulation } from '@angular/core';
import { RequisitesListBase } from '@bank/products/model/requisites-list-base';
import { ProductInfoCss } from '@bank/products/widgets/shared-css/product-css';
import { CopyButtonComponent } from './copy-button/copy-button';

/** The requisites of an account, on its own page and on those of its cards. */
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
  /**
   * Rows are tracked by `title`, so titles should be unique within the table.
   */
  readonly accountRequisitesTable = input.required<RequisitesListBase>();
}
