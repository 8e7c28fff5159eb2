import { Component, ViewEncapsulation } from '@angular/core';
import { SkeletonProductCreateListCss } from '@bank/products/widgets/shared-css/product-create-css';

@Component({
  selector: 'deposit-catalogue-placeholder',
  imports: [SkeletonProductCreateListCss],
  template: `
    <div class="skeleton-product-create-list" skeleton-product-create-list-shared-css>
      <div class="skeleton-product-create-list__init-filter">
        <span class="skeleton-product-create-list__init-filter-sum"></span>
        <span class="skeleton-product-create-list__init-filter-sum"></span>
      </div>
      <div class="skeleton-product-create-list__container">
        <span class="skeleton-product-create-list__item"></span>
        <span class="skeleton-product-create-list__item"></span>
      </div>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
  host: { role: 'status', 'aria-label': 'Загрузка' },
})
export class DepositCataloguePlaceholderComponent {}
