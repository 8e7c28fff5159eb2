import { Component, ViewEncapsulation } from '@angular/core';

/** A list of captions, each above its value. */
@Component({
  selector: '.self-employed-facts[self-employed-facts-shared-css]',
  template: '<ng-content />',
  styles: `
    .self-employed-facts {
      display: grid;
      gap: var(--gap-3);
      margin: 0;

      dt {
        color: var(--text-soft);
        font: var(--type-note);
      }

      dd {
        margin: 2px 0 0;
        color: var(--title);
        font: var(--type-row);
        overflow-wrap: anywhere;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class FactsCss {}
