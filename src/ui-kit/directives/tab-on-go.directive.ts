import { Directive, inject } from '@angular/core';
import { Keyboard } from '@bank/device/keyboard';

/** The keyboard's "go" key ends the input and puts the keyboard away. For a field, or a control around one. */
@Directive({ selector: '[tabOnGo]', host: { '(keydown.enter)': 'leave($event)' } })
export class TabOnGoDirective {
  private readonly _keyboard = inject(Keyboard);

  protected leave(event: Event): void {
    event.preventDefault();
    (event.target as HTMLElement).blur();
    this._keyboard.hide();
  }
}
