import { Provider } from '@angular/core';
import { emulatedPhone } from './emulation';

/**
 * What stands behind the device's interfaces: the plugins of the phone's shell, or an emulated
 * phone. In a browser there is nothing to provide, since every interface brings its web equivalent.
 */
export async function provideDevice(): Promise<Provider[]> {
  const emulated = emulatedPhone();
  if (emulated) return emulated;
  if (!isInShell()) return [];
  const { provideNativeDevice } = await import('./native/provide-native-device');
  return provideNativeDevice();
}

/** The shell announces itself before any script of the page runs. */
function isInShell(): boolean {
  const { Capacitor } = window as { Capacitor?: { isNativePlatform?(): boolean } };
  return Capacitor?.isNativePlatform?.() ?? false;
}
