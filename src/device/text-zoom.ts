import { Service } from '@angular/core';

/** The text size that the client chose for all of the phone's applications. */
@Service({ factory: () => new BrowserTextZoom() })
export abstract class TextZoom {
  /** Texts keep the size that the page gives them. */
  abstract switchOff(): void;
}

class BrowserTextZoom extends TextZoom {
  switchOff(): void {}
}
