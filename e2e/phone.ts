import type { Page } from '@playwright/test';

interface PhoneSettings {
  network: boolean;
  screenLock: boolean;
  biometrics: 'finger' | 'face' | 'not enrolled' | 'locked out' | 'none';
  contacts: 'ask' | 'allowed' | 'refused';
  notifications: 'ask' | 'allowed' | 'refused';
  files: 'work' | 'no viewer' | 'full';
  android: '16' | '12';
  storage: 'ask' | 'allowed' | 'refused' | 'refused for good';
  downloads: 'work' | 'no subfolders' | 'no copies' | 'unreachable';
  installs: boolean;
  installedVersion: string;
  applications: string[];
  download: 'succeeds' | 'stalls' | 'fails' | 'forged';
}

/** A file that has left the application. */
export interface HandedOutFile {
  way: 'saved' | 'opened' | 'shared' | 'texted';
  path: string;
  subject?: string;
  content: Buffer;
}

interface WithFiles {
  phone: {
    cache: Map<string, unknown>;
    handedOut: (Pick<HandedOutFile, 'way' | 'subject'> & {
      message?: string;
      file?: { fullPath: string; nativeURL: string };
    })[];
  };
}

interface WithPhone {
  phone: { settings: PhoneSettings } & Record<string, (...values: readonly unknown[]) => unknown>;
}

/** In the page: says yes to what an emulated phone itself asks, and wipes its notices off the page. */
export function agreeWithPhone(): boolean {
  const roots = [...document.body.children].map(({ shadowRoot }) => shadowRoot);
  for (const root of roots) root?.querySelector('.notices')?.replaceChildren();
  const yes = roots.map((root) => root?.querySelector<HTMLElement>('.sheet button')).find(Boolean);
  yes?.click();
  return !!yes;
}

/**
 * What happens to the emulated phone from outside. What the phone itself asks or shows (fingerprint,
 * permissions, messages) stands on the page and is answered there, as a client does.
 */
export class PhoneDesk {
  private readonly _page: Page;

  constructor(page: Page) {
    this._page = page;
  }

  set(settings: Partial<PhoneSettings>): Promise<void> {
    return this._tell('set', settings);
  }

  async settings(): Promise<PhoneSettings> {
    await this._switchedOn();
    return this._page.evaluate(() => (globalThis as unknown as WithPhone).phone.settings);
  }

  /** What was saved, opened in another application or shared since the start, in order. */
  async files(): Promise<HandedOutFile[]> {
    const files = await this._page.evaluate(async () => {
      const found = [];
      for (const { way, subject, file } of (globalThis as unknown as WithFiles).phone.handedOut) {
        if (!file) continue;
        const bytes = new Uint8Array(await (await fetch(file.nativeURL)).arrayBuffer());
        found.push({ way, subject, path: file.fullPath, bytes });
      }
      return found;
    });
    return files.map(({ bytes, ...file }) => ({ ...file, content: Buffer.from(bytes) }));
  }

  /** The text messages that the client has sent, in order. */
  texts(): Promise<{ to?: string; text?: string }[]> {
    return this._page.evaluate(() =>
      (globalThis as unknown as WithFiles).phone.handedOut
        .filter(({ way }) => way === 'texted')
        .map(({ subject, message }) => ({ to: subject, text: message })),
    );
  }

  /** The names of the files in the application's cache. */
  cache(): Promise<string[]> {
    return this._page.evaluate(() => [...(globalThis as unknown as WithFiles).phone.cache.keys()]);
  }

  back(): Promise<void> {
    return this._tell('back');
  }

  pause(how: { screenOff?: boolean } = {}): Promise<void> {
    return this._tell('pause', how);
  }

  resume(): Promise<void> {
    return this._tell('resume');
  }

  /** Ends the application and starts it again; resolves when the new one has its phone. */
  async restart(byLink?: string): Promise<void> {
    await this._anew('restart', byLink);
  }

  async reinstall(): Promise<void> {
    await this._anew('reinstall');
  }

  openLink(url: string): Promise<void> {
    return this._tell('openLink', url);
  }

  sms(text: string): Promise<void> {
    return this._tell('sms', text);
  }

  push(text: string, message: { title?: string; link?: string } = {}): Promise<void> {
    return this._tell('push', text, message);
  }

  private async _tell(name: string, ...values: unknown[]): Promise<void> {
    await this._switchedOn();
    await this._page.evaluate(
      ([name, values]) => (globalThis as unknown as WithPhone).phone[name](...values),
      [name, values] as const,
    );
  }

  private async _anew(name: string, ...values: unknown[]): Promise<void> {
    const opened = this._page.waitForEvent('load');
    await this._tell(name, ...values);
    await opened;
    await this._switchedOn();
  }

  private async _switchedOn(): Promise<void> {
    await this._page.waitForFunction(() => 'phone' in globalThis);
  }
}
