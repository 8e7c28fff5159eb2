import { Component, input, ViewEncapsulation } from '@angular/core';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { SvgComponent } from '@bank/ui-kit/icon/svg';

/** A card's picture in small, as the content of a button. */
@Component({
  selector: 'button[card-thumbnail]',
  imports: [ImageChangerDirective, SvgComponent],
  template: `
    <img
      class="card-item-img"
      alt=""
      draggable="false"
      imageChanger
      [src]="picture() || fallback()"
      [onErrorSrc]="fallback()"
      [loaderAllow]="true"
    />
    @if (blocked()) {
      <tv-svg class="card-item-lock" iconPath="sprite.svg#lock" />
    } @else if (digits()) {
      <span class="card-item__digits">{{ digits() }}</span>
    }
  `,
  encapsulation: ViewEncapsulation.None,
  host: { type: 'button', class: 'card-item', '[class.card-item--blocked]': 'blocked()' },
})
export class CardThumbnailComponent {
  readonly picture = input<string>();
  readonly fallback = input<string>();
  readonly blocked = input(false);
  /** The end of the card's number. */
  readonly digits = input<string>();
}
