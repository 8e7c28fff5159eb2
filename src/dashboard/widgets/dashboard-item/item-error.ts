import { Component, output, ViewEncapsulation } from '@angular/core';

/** Stands where a list could not be loaded; its content is the message. */
@Component({
  selector: 'product-dashboard-item-error',
  template: `
    <div class="product-notice__text">
      <p role="alert"><ng-content /></p>
      <button type="button" class="product-notice__retry" (click)="retry.emit()">Повторить</button>
    </div>
    <img class="product-notice__picture" src="/static/products/load-error.svg" alt="" />
  `,
  styleUrl: './product-notice.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'product-notice' },
})
export class ProductDashboardItemErrorComponent {
  readonly retry = output();
}
