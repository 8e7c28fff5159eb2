/*
 * After a render in which the input has changed, focuses or blurs a visible element at once; for a
 * hidden one that should get the focus it looks every 100 ms, at most ten times. Undefined leaves
 * the focus alone.
 */
import {
  afterRenderEffect,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  untracked,
} from '@angular/core';

const CHECK_EVERY = 100;
const CHECKS = 10;

/** Gives its element the focus or takes it away; an element that is still hidden gets it when it appears, within a second. */
@Directive({ selector: '[setFocus]', exportAs: 'setFocus' })
export class SetFocusDirective {
  readonly setFocus = input<boolean>();
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _waiting?: ReturnType<typeof setInterval>;

  constructor() {
    afterRenderEffect(() => {
      const isFocused = this.setFocus();
      // Focusing runs the page's focus handlers synchronously, and signals that they read must not
      // become triggers of this effect.
      untracked(() => this._follow(isFocused));
    });
    inject(DestroyRef).onDestroy(() => clearInterval(this._waiting));
  }

  private _follow(isFocused: boolean | undefined): void {
    if (isFocused === undefined) return;
    if (this._isVisible()) {
      if (isFocused) this._host.focus();
      else this._host.blur();
    } else if (isFocused) {
      this._waitAndFocus();
    }
  }

  private _waitAndFocus(): void {
    // A repeated request starts the ten checks anew and leaves no second timer running.
    clearInterval(this._waiting);
    let left = CHECKS;
    this._waiting = setInterval(() => {
      const isVisible = this._isVisible();
      if (isVisible) this._host.focus();
      if (isVisible || --left === 0) clearInterval(this._waiting);
    }, CHECK_EVERY);
  }

  private _isVisible(): boolean {
    return this._host.offsetHeight > 0;
  }
}
