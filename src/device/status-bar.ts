import { Service } from '@angular/core';

/** The phone's bar with clock and battery. */
@Service({ factory: () => new BrowserStatusBar() })
export abstract class StatusBar {
  /** Stands above the page, not over it, in this colour ("#rrggbb"). */
  abstract setColour(colour: string): void;
}

/** A browser's bars follow the page's own theme colour. */
class BrowserStatusBar extends StatusBar {
  setColour(): void {}
}
