import {
  afterRenderEffect,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  Signal,
  untracked,
} from '@angular/core';

/** Makes a text area as high as its text, within a number of rows, after every change of text, width or visibility. */
@Directive({ host: { '(input)': 'fit()' } })
export abstract class TextAreaFitting {
  /** A change of it asks for a new fit. */
  protected abstract readonly trigger: Signal<unknown>;
  private readonly _host = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  constructor() {
    afterRenderEffect(() => {
      this.trigger();
      untracked(() => this.fit());
    });
    let width = 0;
    const changes = new ResizeObserver(() => {
      if (this._host.offsetWidth === width) return;
      width = this._host.offsetWidth;
      // In the next frame: a new height within this one would be a change to observe again.
      requestAnimationFrame(() => this.fit());
    });
    changes.observe(this._host);
    inject(DestroyRef).onDestroy(() => changes.disconnect());
  }

  protected rows(): { least: number; most?: number } {
    return { least: 1 };
  }

  protected fit(): void {
    if (!this._host.offsetHeight) return;
    const { least, most } = this.rows();
    const lines = (count: number): string => '\n'.repeat(count - 1);
    const [text, low, high] = this._heightsOf(this._host.value, lines(least), lines(most ?? 1));
    const isCut = !!most && text > high;
    this._host.style.height = `${Math.max(low, isCut ? high : text)}px`;
    this._host.style.overflow = isCut ? 'auto' : 'hidden';
  }

  /** Measured in a hidden copy, so that the page around the field doesn't move. */
  private _heightsOf(...texts: string[]): number[] {
    const copy = this._host.cloneNode() as HTMLTextAreaElement;
    copy.removeAttribute('id');
    copy.rows = 1;
    copy.style.cssText +=
      `; width: ${this._host.offsetWidth}px; height: 0; min-height: 0; max-height: none;` +
      'position: absolute; visibility: hidden; overflow: hidden; transition: none';
    this._host.after(copy);
    const heights = texts.map((text) => {
      copy.value = text;
      return copy.scrollHeight + copy.offsetHeight - copy.clientHeight;
    });
    copy.remove();
    return heights;
  }
}
