import { Component, input, output, ViewEncapsulation } from '@angular/core';

/** A slide of two pictures. Its content stands below: `picture-slide__title`, `__subtitle`, `__button`. */
@Component({
  selector: 'picture-slide',
  template: `
    @if (background(); as address) {
      <img
        class="picture-slide__background"
        alt=""
        draggable="false"
        [src]="address"
        (load)="loaded.emit(address)"
        (error)="loaded.emit(address)"
      />
    }
    @if (picture(); as address) {
      <img
        class="picture-slide__picture"
        alt=""
        draggable="false"
        [src]="address"
        (load)="loaded.emit(address)"
        (error)="loaded.emit(address)"
      />
    }
    <div class="picture-slide__texts"><ng-content /></div>
  `,
  styleUrl: './picture-slide.scss',
  encapsulation: ViewEncapsulation.None,
})
export class PictureSlideComponent {
  readonly background = input<string>();
  readonly picture = input<string>();
  /** The address of a picture that has come, or is broken. */
  readonly loaded = output<string>();
}
