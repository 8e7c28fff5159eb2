import type { Page } from '@playwright/test';

interface PhoneSettings {
  network: boolean;
  screenLock: boolean;
  biometrics: 'finger' | 'face' | 'not enrolled' | 'locked out' | 'none';
  contacts: 'ask' | 'allowed' | 'refused';
  notifications: 'ask' | 'allowed' | 'refused';
  files: 'work' | 'no viewer' | 'full';
  installs: boolean;
  installedVersion: string;
  applications: string[];
  download: 'succeeds' | 'stalls' | 'fails' | 'forged';
}

interface WithPhone {
  phone: { settings: PhoneSettings } & Record<string, (...values: readonly unknown[]) => unknown>;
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
