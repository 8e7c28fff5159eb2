import { Component, ViewEncapsulation } from '@angular/core';

/** The white card that groups entries or facts. */
@Component({
  selector: '[serviceCard]',
  template: '<ng-content />',
  styles: `
    .service-card {
      overflow: hidden;
      margin: 0;
      padding-block: var(--gap-1);
      border-radius: var(--radius-card);
      background: var(--surface);
      box-shadow: var(--shadow-card);
    }
  `,
  host: { class: 'service-card' },
  encapsulation: ViewEncapsulation.None,
})
export class ServiceCardComponent {}
