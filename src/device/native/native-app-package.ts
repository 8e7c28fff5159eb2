/*
 * Fetches, checks and installs a package of the application through a native plugin, and asks two
 * published plugins about what is installed. Nearly every method passes its call straight on and
 * unwraps the answer, so a failure in the plugin reaches the caller as a rejected promise. The
 * class keeps no state: `isGenuine`, `install` and `discard` name no package and concern whatever
 * the native side holds.
 */
import { App } from '@capacitor/app';
import { AppLauncher } from '@capacitor/app-launcher';
import { PluginListenerHandle, registerPlugin } from '@capacitor/core';
import { AppPackage, DownloadedPackage } from '../app-package';

/** No kept-up plugin does this: the native half is the project's own, registered under this name. */
interface AppPackagePlugin {
  downloaded(): Promise<{ versionName: string | null }>;
  download(from: { url: string }): Promise<DownloadedPackage>;
  stopDownload(): Promise<void>;
  discard(): Promise<void>;
  /** Compares package name and signing certificate with those of the installed application. */
  isGenuine(): Promise<{ value: boolean }>;
  install(): Promise<void>;
  mayInstall(): Promise<{ value: boolean }>;
  openInstallSetting(): Promise<{ value: boolean }>;
  addListener(
    event: 'progress',
    tell: (progress: { percent: number }) => void,
  ): Promise<PluginListenerHandle>;
}

const plugin = registerPlugin<AppPackagePlugin>('AppPackage');

export class NativeAppPackage extends AppPackage {
  async installedVersion(): Promise<string> {
    return (await App.getInfo()).version;
  }

  /**
   * On Android the launcher takes a package name in the place of an address.
   */
  async isInstalled(packageName: string): Promise<boolean> {
    return (await AppLauncher.canOpenUrl({ url: packageName })).value;
  }

  async downloaded(): Promise<DownloadedPackage | null> {
    const { versionName } = await plugin.downloaded();
    // The plugin answers with an object in any case; a null name in it stands for no package.
    return versionName === null ? null : { versionName };
  }

  async download(address: string, progress: (percent: number) => void): Promise<DownloadedPackage> {
    // Thrown before the listener is added, so a refused address leaves nothing to remove.
    if (!address.startsWith('https://')) throw new Error('Packages are taken over https only');
    // Listens before the download starts, so that no early progress is lost.
    const listening = await plugin.addListener('progress', ({ percent }) => progress(percent));
    try {
      return await plugin.download({ url: address });
    } finally {
      // Runs after success and failure alike. Without it, a second download would still report to
      // the callback of the first.
      await listening.remove();
    }
  }

  stopDownload(): Promise<void> {
    return plugin.stopDownload();
  }

  discard(): Promise<void> {
    return plugin.discard();
  }

  async isGenuine(): Promise<boolean> {
    return (await plugin.isGenuine()).value;
  }

  install(): Promise<void> {
    return plugin.install();
  }

  async mayInstall(): Promise<boolean> {
    return (await plugin.mayInstall()).value;
  }

  async openInstallSetting(): Promise<boolean> {
    return (await plugin.openInstallSetting()).value;
  }
}
