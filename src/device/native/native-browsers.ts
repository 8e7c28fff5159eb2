/*
 * Opens addresses outside the application or in a browser that lies over it. Both ways return at
 * once and drop a failure, so callers never learn whether a page has appeared.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { Browser } from '@capacitor/browser';
import { BrowserView } from '../browser-view';
import { InAppBrowser } from '../in-app-browser';
import { isOutsideAddress } from '../outside-address';

export class NativeInAppBrowser extends InAppBrowser {
  open(address: string, target = '_system'): void {
    if (!isOutsideAddress(address)) return;
    // As a browser asks for it: older iPhones take no address with Russian letters.
    const url = new URL(address).href;
    // Only "_system", which is also the default, goes to the launcher; "_blank" or any other
    // target opens the browser on top.
    const opened: Promise<unknown> =
      target === '_system' ? AppLauncher.openUrl({ url }) : Browser.open({ url });
    opened.catch(() => undefined);
  }
}

export class NativeBrowserView extends BrowserView {
  async isAvailable(): Promise<boolean> {
    return true;
  }

  show(address: string): void {
    Browser.open({ url: address }).catch(() => undefined);
  }
}
