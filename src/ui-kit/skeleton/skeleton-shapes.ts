import { Component, ViewEncapsulation } from '@angular/core';

/** Placeholders in the shape of a form: one `skeleton-form__control` a field. */
@Component({
  selector: '.skeleton-form[skeleton-form-shared-css]',
  template: '<ng-content />',
  styleUrl: './skeleton-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SkeletonFormComponent {}

/** Placeholders in the shape of a statement: groups of operations under their dates. */
@Component({
  selector: '.skeleton-product-statement[skeleton-product-statement-shared-css]',
  template: '<ng-content />',
  styleUrl: './skeleton-product-statement.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SkeletonProductStatementComponent {}
