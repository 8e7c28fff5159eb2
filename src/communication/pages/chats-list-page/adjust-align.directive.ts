import { afterNextRender, Directive, ElementRef, inject, input } from '@angular/core';

/** Puts the items of `neighbor` at its top when the host's text takes two lines or more. */
@Directive({ selector: '[adjustAlign]' })
export class AdjustAlignDirective {
  readonly neighbor = input.required<HTMLElement>();

  constructor() {
    const text = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() =>
      setTimeout(() => {
        const lines = text.offsetHeight / parseFloat(getComputedStyle(text).lineHeight);
        if (lines >= 2) this.neighbor().style.alignItems = 'flex-start';
      }),
    );
  }
}
