import { Component, ViewEncapsulation } from '@angular/core';

/* The looks of the screens on which a client chooses a new deposit or loan; used as those of `product-css.ts`. */

/** A catalogue with its filters. */
@Component({
  selector: '.product-create-list[product-create-list-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-create-list.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductCreateListCss {}

/** One offer. */
@Component({
  selector: '.product-create-list-item[product-create-list-item-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-create-list-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductCreateListItemCss {}

/** A form with its button stuck to the bottom. */
@Component({
  selector: '.product-create-open[product-create-open-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-create-open.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductCreateOpenCss {}

/** The description of an offer. */
@Component({
  selector: '.product-create-info[product-create-info-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-create-info.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductCreateInfoCss {}

/** A filter in a modal. */
@Component({
  selector: '.product-create-filter-form[product-create-filter-form-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-create-filter-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductCreateFilterFormCss {}

/** What stands in for a catalogue while it loads. */
@Component({
  selector: '.skeleton-product-create-list[skeleton-product-create-list-shared-css]',
  template: '<ng-content />',
  styleUrl: './skeleton-product-create-list.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SkeletonProductCreateListCss {}
