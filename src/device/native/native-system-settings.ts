import { AppLauncher } from '@capacitor/app-launcher';
import { registerPlugin } from '@capacitor/core';
import { DeviceFacts } from '../device-facts';
import { SettingsPage, SystemSettings } from '../system-settings';

/** The native half, for Android, is the project's own, registered under this name. */
interface SystemSettingsPlugin {
  open(what: { page: SettingsPage }): Promise<void>;
}

const plugin = registerPlugin<SystemSettingsPlugin>('SystemSettings');

export class NativeSystemSettings extends SystemSettings {
  constructor(private readonly _facts: DeviceFacts) {
    super();
  }

  async open(page: SettingsPage): Promise<void> {
    if (this._facts.platform === 'android') return plugin.open({ page });
    // An iPhone lets an application open its own page only.
    const { completed } = await AppLauncher.openUrl({ url: 'app-settings:' });
    if (!completed) throw new Error('The settings did not open');
  }
}
