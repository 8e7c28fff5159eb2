import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
} from '@angular/core';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';

/** A screen that the bank has written as markup, shut into a box of its own. */
@Component({
  selector: 'markup-slide',
  template: '',
  styles: `
    markup-slide {
      position: absolute;
      inset: 0;
      font: 400 17px/24px var(--font);
      contain: strict;

      :is(h1, h2, h3) {
        margin-bottom: var(--gap-3);
        color: inherit;
      }

      h1 {
        font: 700 28px/34px var(--font);
      }
    }
  `,
  host: { '[innerHTML]': 'cleaned()' },
  encapsulation: ViewEncapsulation.None,
})
export class MarkupSlideComponent {
  readonly markup = input.required<string>();
  /** Becomes the background of the element "image-background". */
  readonly picture = input<Blob>();

  private readonly _cleaner = inject(MarkupCleaner);
  protected readonly cleaned = computed(() => this._cleaner.trustedScreen(this.markup()));

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The cleaner lets no address through, so the picture is set after it.
    afterRenderEffect((onCleanup) => {
      this.cleaned();
      const picture = this.picture();
      const place = host.querySelector<HTMLElement>('#image-background');
      if (!picture || !place) return;
      const address = URL.createObjectURL(picture);
      place.style.backgroundImage = `url("${address}")`;
      onCleanup(() => URL.revokeObjectURL(address));
    });
  }
}
