import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';

const defBlockHeight = 48;

/** Marks an item whose text is so long that pages may want its radio mark at the first line. */
@Directive({ selector: '[tallItem]', host: { '[class.radio-button__radio-icon]': 'isTall()' } })
export class TallItem {
  protected readonly isTall = signal(false);

  constructor() {
    const block = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const changes = new ResizeObserver(() => this.isTall.set(block.offsetHeight > defBlockHeight));
    changes.observe(block);
    inject(DestroyRef).onDestroy(() => changes.disconnect());
  }
}
