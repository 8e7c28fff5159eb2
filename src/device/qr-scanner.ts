import { Service } from '@angular/core';

/** How the phone tells that it has found a code. */
export type ScanSign = 'vibration' | 'tone';

/** The phone's camera, reading QR and Aztec codes. */
@Service({ factory: () => new BrowserQrScanner() })
export abstract class QrScanner {
  abstract readonly isAvailable: boolean;
  /** The text of the code; null when the client gave up or the camera failed. */
  abstract scan(sign: ScanSign): Promise<string | null>;
}

class BrowserQrScanner extends QrScanner {
  readonly isAvailable = false;

  async scan(): Promise<null> {
    return null;
  }
}
