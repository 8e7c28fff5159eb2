import { Directive, ElementRef, inject } from '@angular/core';
import { Subject } from 'rxjs';

/** Tells when a tap chooses its element and when the next one elsewhere leaves it. */
@Directive({ selector: '[focusable]', host: { '(document:click)': 'follow($event)' } })
export class FocusableDirective {
  readonly focused = new Subject<boolean>();
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _isFocused = false;

  protected follow(event: Event): void {
    const isInside = event.composedPath().includes(this._host);
    if (isInside === this._isFocused) return;
    this._isFocused = isInside;
    this.focused.next(isInside);
  }
}
