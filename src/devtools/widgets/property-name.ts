import { Component, ViewEncapsulation } from '@angular/core';

/** The name of a property, set off as code. */
@Component({
  selector: 'tv-property-name',
  template: '<div class="property-name"><ng-content /></div>',
  styleUrl: './property-name.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PropertyNameComponent {}
