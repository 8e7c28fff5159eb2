import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';

/**
 * A page's main buttons, held at its bottom edge. Put at the end of the content, it takes as much
 * room there as it covers, so that everything can be scrolled out from under it.
 */
@Component({
  selector: 'lyv-footer',
  template: `
    <div class="footer-spacer" [style.height.px]="height()"></div>
    <div #block class="footer"><ng-content /></div>
  `,
  styleUrl: './footer.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FooterComponent {
  protected readonly height = signal(0);
  private readonly _block = viewChild.required<ElementRef<HTMLElement>>('block');

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      const block = this._block().nativeElement;
      // A hidden page measures nothing; giving up the room would shift its scroll position.
      const sizes = new ResizeObserver(() => {
        if (block.getClientRects().length) this.height.set(block.offsetHeight);
      });
      sizes.observe(block, { box: 'border-box' });
      destroyed.onDestroy(() => sizes.disconnect());
    });
  }
}
