import {
  afterNextRender,
  booleanAttribute,
  Directive,
  ElementRef,
  inject,
  input,
} from '@angular/core';

/** Focuses its element when the view is ready. */
@Directive({ selector: '[tvAutoFocus]' })
export class TvAutoFocusDirective {
  readonly tvAutoFocus = input(true, { transform: booleanAttribute });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // On the next turn: whoever opened the view may still take the focus back.
    afterNextRender(() => this.tvAutoFocus() && setTimeout(() => host.focus()));
  }
}
