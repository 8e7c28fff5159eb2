import { booleanAttribute, Component, input, ViewEncapsulation } from '@angular/core';
import { PartsDirective } from '@bank/core/modal/parts.directive';

/** A form, marked `layout-form-body`, beside a column marked `layout-form-aside`. Part: "Aside". */
@Component({
  selector: 'tv-layout-form-wrapper',
  template: `
    <div class="layout-form-wrapper">
      <div
        class="layout-form-wrapper__container"
        [class.layout-form-wrapper__container_inversion]="inversion()"
      >
        <div
          class="layout-form-wrapper__body"
          [class.layout-form-wrapper__body_full]="!isPartEnabled('Aside')"
        >
          <ng-content select="[layout-form-body]" />
        </div>
        @if (isPartEnabled('Aside')) {
          <div class="layout-form-wrapper__aside"><ng-content select="[layout-form-aside]" /></div>
        }
      </div>
    </div>
  `,
  styleUrl: './layout-form-wrapper.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LayoutFormWrapperComponent extends PartsDirective {
  /** The aside column stands first. */
  readonly inversion = input(false, { transform: booleanAttribute });
}
