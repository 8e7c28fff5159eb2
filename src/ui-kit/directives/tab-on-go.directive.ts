import { Directive, ElementRef, inject } from '@angular/core';
import { Keyboard } from '@bank/device/keyboard';

/** The keyboard's "go" key ends the input and puts the keyboard away. */
@Directive({ selector: '[tabOnGo]', host: { '(keydown.enter)': 'leave($event)' } })
export class TabOnGoDirective {
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _keyboard = inject(Keyboard);

  protected leave(event: Event): void {
    event.preventDefault();
    this._host.blur();
    this._keyboard.hide();
  }
}
