import { Service } from '@angular/core';
import { filter, fromEvent, map, NEVER, Observable } from 'rxjs';

/** The application's life on the phone. Every listener hears each event until it leaves. */
@Service({ factory: () => new BrowserAppLife() })
export abstract class AppLife {
  /** The application left the foreground. */
  abstract readonly pause$: Observable<void>;
  /** The application came back to the foreground. */
  abstract readonly resume$: Observable<void>;
  /** A press of the phone's own back button. It leaves the application only where nobody listens. */
  abstract readonly backButton$: Observable<void>;
  /** Ends the application where the platform allows it (Android); does nothing elsewhere. */
  abstract exit(): void;
}

class BrowserAppLife extends AppLife {
  private readonly _visible$ = fromEvent(document, 'visibilitychange').pipe(
    map(() => document.visibilityState === 'visible'),
  );
  readonly pause$ = this._visible$.pipe(
    filter((visible) => !visible),
    map(() => undefined),
  );
  readonly resume$ = this._visible$.pipe(
    filter((visible) => visible),
    map(() => undefined),
  );
  readonly backButton$ = NEVER;

  exit(): void {}
}
