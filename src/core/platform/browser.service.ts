/*
 * Tells browsers apart by globals on the window first and by the user agent where those don't
 * settle it. One method runs the tests in a fixed order and the others compare its result with a
 * single kind, so at most one of them is true for a given browser. Nothing is cached: each call
 * looks again.
 */
import { DOCUMENT, inject, Service } from '@angular/core';

export enum BrowserKind {
  chrome = 'chrome',
  yandex = 'yandex',
  opera = 'opera',
  IE = 'IE',
  firefox = 'firefox',
  safari = 'safari',
  undefinedBrowser = 'undefinedBrowser',
}

/** Globals by which some browsers give themselves away. */
interface BrowserGlobals {
  opr?: { addons?: unknown };
  opera?: unknown;
  InstallTrigger?: unknown;
  chrome?: { webstore?: unknown; runtime?: unknown };
}

/** Which browser runs the application, for the few places that must work around one. */
@Service()
export class BrowserService {
  private readonly _window = inject(DOCUMENT).defaultView as (Window & BrowserGlobals) | null;

  /** The first that fits, in this order. */
  getBrowser(): BrowserKind {
    const agent = this._window?.navigator.userAgent ?? '';
    // Without a window all four globals are undefined and the agent is empty, so every test fails
    // and the result is `undefinedBrowser`.
    const { opr, opera, InstallTrigger, chrome } = this._window ?? {};
    // Opera goes first because its agent also carries the Chrome and Safari tokens.
    if (opr?.addons || opera || agent.includes(' OPR/')) return BrowserKind.opera;
    if (InstallTrigger !== undefined) return BrowserKind.firefox;
    // Chromium browsers put "Safari" in their agent too, hence the exclusions; `CriOS` is Chrome
    // on iOS.
    if (agent.includes('Safari') && !/Chrome|OPT|YaBrowser|CriOS/.test(agent)) {
      return BrowserKind.safari;
    }
    if (chrome?.webstore || chrome?.runtime) return BrowserKind.chrome;
    if (agent.indexOf('YaBrowser') > 0) return BrowserKind.yandex;
    return BrowserKind.undefinedBrowser;
  }

  isOpera(): boolean {
    return this.getBrowser() === BrowserKind.opera;
  }

  isFirefox(): boolean {
    return this.getBrowser() === BrowserKind.firefox;
  }

  isSafari(): boolean {
    return this.getBrowser() === BrowserKind.safari;
  }

  isChrome(): boolean {
    return this.getBrowser() === BrowserKind.chrome;
  }

  isYandex(): boolean {
    return this.getBrowser() === BrowserKind.yandex;
  }
}
