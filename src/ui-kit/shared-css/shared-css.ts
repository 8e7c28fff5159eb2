import { Component, ViewEncapsulation } from '@angular/core';

/*
 * Looks that screens of several areas share. A screen marks a container with the attribute and the
 * class, and builds its own content from the classes of the block inside it.
 */

/** Chosen filters of a list, as chips and panels. */
@Component({
  selector: '.filter-options[filter-options-shared-css]',
  template: '<ng-content />',
  styleUrl: './filter-options.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FilterOptionsCss {}

/** One day of a history. */
@Component({
  selector: '.history-group[history-group-shared-css]',
  template: '<ng-content />',
  styleUrl: './history-group.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HistoryGroupCss {}

/** The details of one operation. */
@Component({
  selector: '.history-item-details[history-item-details-shared-css]',
  template: '<ng-content />',
  styleUrl: './history-item-details.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HistoryItemDetailsCss {}

/** The round picture of an operation. */
@Component({
  selector: '.history-item-icon[history-item-icon-shared-css]',
  template: '<ng-content />',
  styleUrl: './history-item-icon.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HistoryItemIconCss {}

/** One row of a history. */
@Component({
  selector: '.history-item[history-item-shared-css]',
  template: '<ng-content />',
  styleUrl: './history-item.scss',
  encapsulation: ViewEncapsulation.None,
})
export class HistoryItemCss {}

/** A product's statement: its head, filters and empty state. */
@Component({
  selector: '.product-statement[product-statement-shared-css]',
  template: '<ng-content />',
  styleUrl: './product-statement.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProductStatementCss {}

/** The mark of a card network. */
@Component({
  selector: '.payment-system[payment-system-shared-css]',
  template: '<ng-content />',
  styleUrl: './payment-system.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PaymentSystemCss {}

/** A bar that runs from grey over orange to green. */
@Component({
  selector: '.progress-line[progress-line-shared-css]',
  template: '<ng-content />',
  styleUrl: './progress-line.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ProgressLineCss {}

/** An element that looks like a search field and leads to the search. */
@Component({
  selector: '.smart-search[smart-search-shared-css]',
  template: '<ng-content />',
  styleUrl: './smart-search.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SmartSearchCss {}

/** The pages of templates. */
@Component({
  selector: '.template-payment[template-payment-shared-css]',
  template: '<ng-content />',
  styleUrl: './template-payment.scss',
  encapsulation: ViewEncapsulation.None,
})
export class TemplatePaymentCss {}

/** Menu lists of transfers and payments. */
@Component({
  selector: '.page-list[page-list-shared-css]',
  template: '<ng-content />',
  styleUrl: './page-list.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PageListCss {}
