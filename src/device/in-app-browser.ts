import { Service } from '@angular/core';
import { isOutsideAddress } from './outside-address';

/** Opens addresses that are no pages of the application. */
@Service({ factory: () => new WebInAppBrowser() })
export abstract class InAppBrowser {
  /** "_system" is the client's own browser (or the application that owns the address); any other target opens over the application. */
  abstract open(address: string, target?: string): void;
}

class WebInAppBrowser extends InAppBrowser {
  open(address: string): void {
    if (isOutsideAddress(address)) window.open(address, '_blank', 'noopener');
  }
}
