import { Component, ViewEncapsulation } from '@angular/core';
import { PartsDirective } from '@bank/core/modal/parts.directive';

/**
 * A form page in three areas marked `form-body-header`, `form-body-content` and `form-body-footer`;
 * the footer stands at the bottom of a short page. Parts: "Header", "Footer".
 */
@Component({
  selector: 'tv-form-body',
  template: `
    <div class="form-body">
      @if (isPartEnabled('Header')) {
        <div class="form-body__header"><ng-content select="[form-body-header]" /></div>
      }
      <div class="form-body__content"><ng-content select="[form-body-content]" /></div>
      @if (isPartEnabled('Footer')) {
        <div class="form-body__footer"><ng-content select="[form-body-footer]" /></div>
      }
    </div>
  `,
  styleUrl: './form-body.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FormBodyComponent extends PartsDirective {}
