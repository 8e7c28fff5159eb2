import { Component, ViewEncapsulation } from '@angular/core';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';

/** A page's header with the sign of the Faster Payments System before the title, which may wrap. */
@Component({
  selector: 'fps-header',
  imports: [NewHeaderComponent],
  template: `
    <new-header>
      <img afterLabel src="/static/defaultImg/fast_payment_system_logo.svg" width="24" alt="" />
      <h1 afterLabel class="title__text"><ng-content /></h1>
    </new-header>
  `,
  styles: `
    fps-header {
      display: contents;

      .title__text {
        padding-block: 4px;
        white-space: normal;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FpsHeaderComponent {}
