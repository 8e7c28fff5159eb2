import { Service } from '@angular/core';

/** The on-screen keyboard. */
@Service({ factory: () => new BrowserKeyboard() })
export abstract class Keyboard {
  abstract hide(): void;
}

/** A browser's keyboard follows the focus. */
class BrowserKeyboard extends Keyboard {
  hide(): void {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  }
}
