import { Component, ViewEncapsulation } from '@angular/core';

/** The cross of a modal. It is not taken from the sprite: the way out must show without a connection, too. */
@Component({
  selector: 'svg[tv-cross]',
  template: '<svg:path d="m6 6 12 12M18 6 6 18" />',
  encapsulation: ViewEncapsulation.None,
  host: {
    viewBox: '0 0 24 24',
    width: '24',
    height: '24',
    stroke: 'currentcolor',
    'stroke-width': '1.5',
    'stroke-linecap': 'round',
    'aria-hidden': 'true',
  },
})
export class CrossComponent {}
