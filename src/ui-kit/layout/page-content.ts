import { Component, ViewEncapsulation } from '@angular/core';

/**
 * The body of a page with the usual insets. `data-without-padding-top`, `data-without-padding-bottom`,
 * `data-with-equal-paddings`, `data-full`, `full-height`, `alternative-bg`, `reset-outer-padding` and
 * `register-form` on the element choose variants.
 */
@Component({
  selector: 'tv-page-content, [tv-page-content]',
  template: '<ng-content />',
  styleUrl: './page-content.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PageContentComponent {}
