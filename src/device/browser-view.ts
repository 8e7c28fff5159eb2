import { Service } from '@angular/core';

/** The system's browser view that opens over the application and closes back to it. */
@Service({ factory: () => new WebBrowserView() })
export abstract class BrowserView {
  abstract isAvailable(): Promise<boolean>;
  abstract show(address: string): void;
}

class WebBrowserView extends BrowserView {
  async isAvailable(): Promise<boolean> {
    return false;
  }
  show(): void {}
}
