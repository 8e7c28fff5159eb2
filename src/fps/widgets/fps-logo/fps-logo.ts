import { Component, ViewEncapsulation } from '@angular/core';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';

/** The mark of the Faster Payments System at the end of a screen. */
@Component({
  selector: 'fps-logo',
  template: `<img [src]="logo" alt="Система быстрых платежей" />`,
  host: { class: 'fps-logo' },
  styles: `
    .fps-logo {
      display: flex;
      justify-content: center;
      width: 100%;
      margin-top: var(--gap-2);

      img {
        height: 40px;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FpsLogoComponent {
  protected readonly logo = `${EndpointConfig.ContentPath}defaultImg/fast_payment_system.svg`;
}
