import { Component, ViewEncapsulation } from '@angular/core';

/* The looks that the screens of applications share, by class names inside an element with the block's class and its attribute. */

/** The steps of an application. */
@Component({
  selector: '.credit-create-form[credit-create-form-shared-css]',
  template: '<ng-content />',
  styleUrl: './credit-create-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditCreateFormCss {}

/** The facts of a loan on offer or of an application. */
@Component({
  selector: '.credit-details[credit-details-shared-css]',
  template: '<ng-content />',
  styleUrl: './credit-details.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CreditDetailsCss {}
