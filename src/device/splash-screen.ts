import { Service } from '@angular/core';

/** The picture that covers the application until it has something to show. */
@Service({ factory: () => new BrowserSplashScreen() })
export abstract class SplashScreen {
  abstract show(): void;
  abstract hide(): void;
}

/**
 * The splash that the page itself brings along. It stands from the first paint on, which is when a
 * phone takes its launch picture away.
 */
class BrowserSplashScreen extends SplashScreen {
  show(): void {}

  hide(): void {
    document.getElementById('splash')?.remove();
  }
}
