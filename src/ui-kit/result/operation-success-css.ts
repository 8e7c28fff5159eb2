import { Component, ViewEncapsulation } from '@angular/core';

/** The outcome of an operation: a round badge, a title, facts, and a bar of actions at the bottom. */
@Component({
  selector: '.operation-success[operation-success-shared-css]',
  template: '<ng-content />',
  styleUrl: './operation-success.scss',
  encapsulation: ViewEncapsulation.None,
})
export class OperationSuccessCss {}
