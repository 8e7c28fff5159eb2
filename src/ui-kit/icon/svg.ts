import { Component, input, ViewEncapsulation } from '@angular/core';

/**
 * An icon of the sprite, 24 px large. `svg_s`, `svg_m`, `svg_xm`, `svg_l`, `svg_new-xl` and `svg_xl`
 * on the element choose 16 to 48 px, `pointer` makes it answer to the pointer.
 */
@Component({
  selector: 'tv-svg',
  template: `
    <svg class="svg" aria-hidden="true" focusable="false">
      <use [attr.xlink:href]="iconPath()" />
    </svg>
  `,
  styleUrl: './svg.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SvgComponent {
  /** "sprite.svg#" and the icon's name in `icons/icons.json`. */
  readonly iconPath = input.required<string>();
}
