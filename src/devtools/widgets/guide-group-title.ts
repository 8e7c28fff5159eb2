import { Component, ViewEncapsulation } from '@angular/core';

/** The heading of a group of samples. */
@Component({
  selector: 'tv-guide-group-title',
  template: '<h2 class="group-title"><ng-content /></h2>',
  styleUrl: './guide-group-title.scss',
  encapsulation: ViewEncapsulation.None,
})
export class GuideGroupTitleComponent {}
