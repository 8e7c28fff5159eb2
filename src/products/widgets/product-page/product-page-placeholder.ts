import { Component, ViewEncapsulation } from '@angular/core';

/** The shapes of a product's page while it loads: the plate, the quick actions, two blocks. */
@Component({
  selector: 'product-page-placeholder',
  template: `
    @for (height of [104, 88, 56, 200]; track $index) {
      <span [style.height.px]="height"></span>
    }
  `,
  styleUrl: './product-page-placeholder.scss',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'status', 'aria-label': 'Загрузка' },
})
export class ProductPagePlaceholderComponent {}
