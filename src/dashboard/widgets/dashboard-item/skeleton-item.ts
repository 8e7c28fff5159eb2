import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { ProductDashboardItemCss } from './dashboard-item-css';

/** Holds a product's place while its list is awaited. */
@Component({
  selector: 'skeleton-product-dashboard-item',
  imports: [ProductDashboardItemCss],
  template: `
    <div class="product-dashboard-item" product-dashboard-item-shared-css>
      <div
        class="product-dashboard-item__wrapper"
        [class.product-dashboard-item__wrapper--large]="large()"
      >
        <span class="skeleton-block-circle"></span>
        <div class="product-dashboard-item__content">
          <div class="content-row">
            <span class="skeleton-block-text skeleton-block-text--xlarge"></span>
            <span class="skeleton-block-text skeleton-block-text--small"></span>
          </div>
          <span class="skeleton-block-text skeleton-block-text--large"></span>
          <span class="skeleton-block-text skeleton-block-text--medium"></span>
        </div>
      </div>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
  host: { role: 'status', 'aria-label': 'Загрузка', style: 'display: block' },
})
export class SkeletonProductDashboardItemComponent {
  /** As tall as an account with its cards. */
  readonly large = input(false, { transform: booleanAttribute });
}
