/*
 * Passes wallet calls on to a native plugin and takes the strings out of its `value` wrappers. A
 * failure of the plugin reaches the caller as a rejected promise.
 */
import { Capacitor, registerPlugin } from '@capacitor/core';
import { Wallet } from '../wallet';

/** The native half is the bank's own, registered under this name. */
interface WalletPlugin {
  checkGooglePayAvailability(): Promise<void>;
  getActiveWalletID(): Promise<{ value: string }>;
  getHardwareId(): Promise<{ value: string }>;
  tokenize(): Promise<{ value: string }>;
}

const NAME = 'LyvGooglePay';
const plugin = registerPlugin<WalletPlugin>(NAME);

export class NativeWallet extends Wallet {
  /**
   * `registerPlugin` gives an object even where no native half exists, so presence is asked
   * separately, under the same name.
   */
  readonly isPresent = Capacitor.isPluginAvailable(NAME);

  checkAvailability(): Promise<void> {
    return plugin.checkGooglePayAvailability();
  }

  async activeWalletId(): Promise<string> {
    return (await plugin.getActiveWalletID()).value;
  }

  async hardwareId(): Promise<string> {
    return (await plugin.getHardwareId()).value;
  }

  async tokenize(): Promise<string> {
    return (await plugin.tokenize()).value;
  }
}
