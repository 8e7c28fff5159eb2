import { Component, ViewEncapsulation } from '@angular/core';

/*
 * The looks of product pages. A screen marks a container with the attribute and the class, and
 * builds its own content from the classes of the block inside it.
 */

/** The page of a card, an account, a deposit or a loan. */
@Component({
  selector: '.product-layout[product-layout-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-layout.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductLayoutCss {}

/** A product's plate: a card's picture, or a panel with the amount. */
@Component({
  selector: '.product-image[product-image-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-image.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductImageCss {}

/** Facts, requisites, documents and the secret details of a card. */
@Component({
  selector: '.product-info[product-info-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-info.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductInfoCss {}

/** The head of a history. */
@Component({
  selector: '.product-history[product-history-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-history.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductHistoryCss {}

/** A page under a product's page. */
@Component({
  selector: '.product-info-page[product-info-page-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-info-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductInfoPageCss {}

/** A page of settings. */
@Component({
  selector: '.product-setting[product-setting-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-setting.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductSettingCss {}
