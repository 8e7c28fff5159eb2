/*
 * Switches a native background mode on and off and mirrors its state in two flags. The switches
 * return at once and drop failures, so `isEnabled` tells what was last asked for, whereas
 * `isActive` follows the plugin's events.
 */
import { PluginListenerHandle, registerPlugin } from '@capacitor/core';
import { catchError, NEVER } from 'rxjs';
import { BackgroundMode } from '../background-mode';
import { pluginEvents } from './plugin-events';

/** No kept-up plugin does this: the native half is the project's own, registered under this name. */
interface BackgroundModePlugin {
  enable(): Promise<void>;
  disable(): Promise<void>;
  setSilent(): Promise<void>;
  disableWebViewOptimizations(): Promise<void>;
  isScreenOff(): Promise<{ value: boolean }>;
  addListener(event: 'activate' | 'deactivate', tell: () => void): Promise<PluginListenerHandle>;
}

const plugin = registerPlugin<BackgroundModePlugin>('BackgroundMode');

export class NativeBackgroundMode extends BackgroundMode {
  isEnabled = false;
  isActive = false;
  /**
   * An error here turns into silence, so subscribers need no error handler.
   */
  readonly activate$ = pluginEvents<void>((tell) => plugin.addListener('activate', tell)).pipe(
    catchError(() => NEVER),
  );

  constructor() {
    super();
    // The handles are dropped: these listeners stay, and a second instance would add its own pair.
    quietly(plugin.addListener('activate', () => (this.isActive = true)));
    quietly(plugin.addListener('deactivate', () => (this.isActive = false)));
  }

  enable(): void {
    this.isEnabled = true;
    quietly(plugin.enable());
  }

  disable(): void {
    this.isEnabled = false;
    // Doesn't wait for "deactivate", which wouldn't come if the plugin failed.
    this.isActive = false;
    quietly(plugin.disable());
  }

  setSilent(): void {
    quietly(plugin.setSilent());
  }

  disableWebViewOptimizations(): void {
    quietly(plugin.disableWebViewOptimizations());
  }

  /**
   * A phone that can't answer counts as one whose screen is on.
   */
  async isScreenOff(): Promise<boolean> {
    return plugin.isScreenOff().then(
      ({ value }) => value,
      () => false,
    );
  }
}

function quietly(call: Promise<unknown>): void {
  call.catch(() => undefined);
}
