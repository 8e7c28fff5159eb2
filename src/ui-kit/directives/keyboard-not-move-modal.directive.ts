import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';

/** Keeps its element as high as it was drawn first, so that the on-screen keyboard doesn't press it together. */
@Directive({ selector: '[keyboardNotMoveModal]' })
export class KeyboardNotMoveModalDirective {
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      host.style.minHeight = `${host.offsetHeight}px`;
    });
  }
}
