/*
 * Compares the two heights a single time, after the first render, and emits from a timer so that
 * the render is over before the parent reacts.
 */
import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Tells once that its content is higher than the element. */
@Directive({ selector: '[showMore]' })
export class ShowMoreDirective {
  readonly showMoreButton = output<true>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let timer: ReturnType<typeof setTimeout> | undefined;
    afterNextRender(() => {
      if (host.scrollHeight <= host.clientHeight) return;
      timer = setTimeout(() => this.showMoreButton.emit(true));
    });
    // An output throws when it emits after its directive is destroyed, so a pending timer has to
    // go.
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }
}
