import { Service } from '@angular/core';

/** The phone's camera, reading QR and Aztec codes. */
@Service({ factory: () => new BrowserQrScanner() })
export abstract class QrScanner {
  abstract readonly isAvailable: boolean;
  /** The text of the code; null when the client gave up or the camera failed. */
  abstract scan(): Promise<string | null>;
}

class BrowserQrScanner extends QrScanner {
  readonly isAvailable = false;

  async scan(): Promise<null> {
    return null;
  }
}
