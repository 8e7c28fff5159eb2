import {
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  OnInit,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { PdfPage } from './pdf-reader';

/** One sheet. It keeps its place always, and its picture only while it is near the screen. */
@Component({
  selector: 'pdf-page',
  template: `
    <div #picture aria-hidden="true"></div>
    <p class="pdf-pages__text">{{ text() }}</p>
  `,
  host: { class: 'pdf-pages__page', '[style.aspect-ratio]': 'page().ratio' },
  encapsulation: ViewEncapsulation.None,
})
export class PdfPageComponent implements OnInit {
  readonly page = input.required<PdfPage>();
  /** What scrolls the pages. */
  readonly scroller = input.required<HTMLElement>();
  /** The width at which it is to be sharp, in pixels of the screen. */
  readonly pixels = input.required<number>();
  readonly drawn = output();
  readonly failed = output();

  protected readonly text = signal('');
  private readonly _picture = viewChild.required<ElementRef<HTMLElement>>('picture');
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _destroyed = inject(DestroyRef);
  private readonly _isNear = signal(false);

  constructor() {
    effect((onCleanup) => {
      const place = this._picture().nativeElement;
      if (!this._isNear()) return place.replaceChildren();
      const wanted = new AbortController();
      onCleanup(() => wanted.abort());
      if (this.pixels()) void this._draw(this.page(), this.pixels(), place, wanted.signal);
    });
  }

  ngOnInit(): void {
    const watch = new IntersectionObserver(
      (changes) => this._isNear.set(changes[changes.length - 1].isIntersecting),
      { root: this.scroller(), rootMargin: '100%' },
    );
    watch.observe(this._host);
    this._destroyed.onDestroy(() => watch.disconnect());
  }

  /** The former picture stays, stretched, until the new one is ready. */
  private async _draw(
    page: PdfPage,
    pixels: number,
    place: HTMLElement,
    wanted: AbortSignal,
  ): Promise<void> {
    const canvas = await page.draw(pixels).catch(() => null);
    if (wanted.aborted) return;
    if (!canvas) return this.failed.emit();
    place.replaceChildren(canvas);
    this.drawn.emit();
    if (!this.text()) this.text.set(await page.text().catch(() => ''));
  }
}
