import { BiometricAuth } from '@aparajita/capacitor-biometric-auth';
import { KeychainAccess, SecureStorage } from '@aparajita/capacitor-secure-storage';
import { DEVICE_NOT_SECURE, SecureKeys, SecureStore } from '../secure-store';

/** The keychain of an iPhone, the keystore of an Android phone. */
export class NativeSecureStore extends SecureStore {
  async open(name: string): Promise<SecureKeys> {
    const { deviceIsSecure } = await BiometricAuth.checkBiometry();
    if (!deviceIsSecure) throw new Error(DEVICE_NOT_SECURE);
    await SecureStorage.setKeyPrefix(`${name}_`);
    // Nothing of it travels to another phone with a backup.
    await SecureStorage.setDefaultKeychainAccess(KeychainAccess.whenUnlockedThisDeviceOnly);
    return {
      get: (key) => SecureStorage.getItem(key),
      set: (key, value) => SecureStorage.setItem(key, value),
      remove: (key) => SecureStorage.removeItem(key),
      keys: () => SecureStorage.keys(),
      clear: () => SecureStorage.clear(),
    };
  }
}
