import { Component, ViewEncapsulation } from '@angular/core';

/** A list of products that folds under its heading. */
@Component({
  selector: '.product-accordion[product-accordion-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-accordion.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductAccordionCss {}

/** A row of a product that slides sideways to show its cards. */
@Component({
  selector: '.product-item[product-item-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductItemCss {}
