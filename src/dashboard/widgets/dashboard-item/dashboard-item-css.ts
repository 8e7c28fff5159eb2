import { Component, ViewEncapsulation } from '@angular/core';

/** The look that accounts, cards, loans and deposits share in lists: a badge, an amount, two more lines. */
@Component({
  selector: '.product-dashboard-item[product-dashboard-item-shared-css]',
  template: '<ng-content />',
  styleUrl: './dashboard-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductDashboardItemCss {}
