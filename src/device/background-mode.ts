import { Service } from '@angular/core';
import { NEVER, Observable } from 'rxjs';

/** Lets the application go on working for a while after the client has left it. */
@Service({ factory: () => new BrowserBackgroundMode() })
export abstract class BackgroundMode {
  /** Whether the application may go on working once it is in the background. */
  abstract readonly isEnabled: boolean;
  /** Whether it is in the background now and still working. */
  abstract readonly isActive: boolean;
  /** The application went to the background with the mode enabled. */
  abstract readonly activate$: Observable<void>;
  abstract enable(): void;
  abstract disable(): void;
  /** Android: no notice while the application works in the background. */
  abstract setSilent(): void;
  /** Android: timers and requests of the page keep their pace in the background. */
  abstract disableWebViewOptimizations(): void;
  abstract isScreenOff(): Promise<boolean>;
}

/** A browser decides by itself how long a page goes on. */
class BrowserBackgroundMode extends BackgroundMode {
  readonly isEnabled = false;
  readonly isActive = false;
  readonly activate$ = NEVER;

  enable(): void {}
  disable(): void {}
  setSilent(): void {}
  disableWebViewOptimizations(): void {}
  async isScreenOff(): Promise<boolean> {
    return false;
  }
}
