import { DestroyRef, Directive, inject, output, signal } from '@angular/core';

const HIGHLIGHT_TIME = 300;

/** Highlights a tapped element before the tap is told. A second tap during the highlight is the same one. */
@Directive({
  selector: '[clickAnimation]',
  host: { '[class.anim_bg]': 'isHighlighted()', '(click)': 'highlight($event)' },
})
export class ClickAnimationDirective {
  readonly clickAnimation = output<Event>();
  protected readonly isHighlighted = signal(false);
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  protected highlight(event: Event): void {
    if (this.isHighlighted()) return;
    this.isHighlighted.set(true);
    this._timer = setTimeout(() => {
      this.isHighlighted.set(false);
      this.clickAnimation.emit(event);
    }, HIGHLIGHT_TIME);
  }
}
