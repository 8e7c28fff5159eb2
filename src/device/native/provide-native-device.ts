import { Provider } from '@angular/core';
import { AppLife } from '../app-life';
import { AppPackage } from '../app-package';
import { BackgroundMode } from '../background-mode';
import { BiometricIdentification } from '../biometric-identification';
import { BiometricPrompt } from '../biometric-prompt';
import { BrowserView } from '../browser-view';
import { Contacts } from '../contacts';
import { DeepLinks } from '../deep-links';
import { DeviceFacts } from '../device-facts';
import { Files } from '../files';
import { InAppBrowser } from '../in-app-browser';
import { IncomingSms } from '../incoming-sms';
import { Keyboard } from '../keyboard';
import { NativeHttp } from '../native-http';
import { PhonePreferences } from '../phone-preferences';
import { PushMessages } from '../push-messages';
import { QrScanner } from '../qr-scanner';
import { SecureStore } from '../secure-store';
import { ShareSheet } from '../share-sheet';
import { standIn } from '../stand-in';
import { StatusBar } from '../status-bar';
import { StoragePermission } from '../storage-permission';
import { SystemSettings } from '../system-settings';
import { TextMessages } from '../text-messages';
import { TextZoom } from '../text-zoom';
import { Wallet } from '../wallet';
import { NativeAppLife, NativeDeepLinks } from './native-app';
import { NativeAppPackage } from './native-app-package';
import { NativeKeyboard, NativeStatusBar, NativeTextZoom } from './native-appearance';
import { NativeBackgroundMode } from './native-background-mode';
import { NativeBiometricIdentification } from './native-biometric-identification';
import { NativeBiometricPrompt } from './native-biometric-prompt';
import { NativeBrowserView, NativeInAppBrowser } from './native-browsers';
import { NativeContacts } from './native-contacts';
import { readDeviceFacts } from './native-device-facts';
import { NativeFiles, NativeShareSheet, NativeStoragePermission } from './native-files';
import { CapacitorNativeHttp } from './native-http';
import { NativeIncomingSms } from './native-incoming-sms';
import { NativePreferences } from './native-preferences';
import { NativePushMessages } from './native-push-messages';
import { NativeQrScanner } from './native-qr-scanner';
import { NativeSecureStore } from './native-secure-store';
import { NativeSystemSettings } from './native-system-settings';
import { NativeTextMessages } from './native-text-messages';
import { NativeWallet } from './native-wallet';

/** The plugins of the phone's own shell; what is missing here works as in a browser. */
export async function provideNativeDevice(): Promise<Provider[]> {
  // Waited for before the list is built, because Angular calls the factories synchronously and
  // they could not wait themselves. If the reading fails, the whole function rejects and no
  // providers come back at all.
  const facts = await readDeviceFacts();
  // One `facts` object serves as `DeviceFacts` and goes into the constructors for files, HTTP,
  // status bar and system settings, so they all judge the phone by the same reading. The tokens
  // are all different, so the order of the entries carries no meaning. A new implementation needs
  // an entry here to take effect; `standIn` makes the compiler check that it fits its token.
  return [
    standIn(DeviceFacts, () => facts),
    standIn(AppLife, () => new NativeAppLife()),
    standIn(AppPackage, () => new NativeAppPackage()),
    standIn(BackgroundMode, () => new NativeBackgroundMode()),
    standIn(BiometricPrompt, () => new NativeBiometricPrompt()),
    standIn(BrowserView, () => new NativeBrowserView()),
    standIn(Contacts, () => new NativeContacts()),
    standIn(DeepLinks, () => new NativeDeepLinks()),
    standIn(Files, () => new NativeFiles(facts)),
    standIn(InAppBrowser, () => new NativeInAppBrowser()),
    standIn(IncomingSms, () => new NativeIncomingSms()),
    standIn(Keyboard, () => new NativeKeyboard()),
    standIn(NativeHttp, () => new CapacitorNativeHttp(facts)),
    standIn(PhonePreferences, () => new NativePreferences()),
    standIn(PushMessages, () => new NativePushMessages()),
    standIn(QrScanner, () => new NativeQrScanner()),
    standIn(SecureStore, () => new NativeSecureStore()),
    standIn(ShareSheet, () => new NativeShareSheet()),
    standIn(StatusBar, () => new NativeStatusBar(facts)),
    standIn(StoragePermission, () => new NativeStoragePermission()),
    standIn(SystemSettings, () => new NativeSystemSettings(facts)),
    standIn(TextMessages, () => new NativeTextMessages()),
    standIn(Wallet, () => new NativeWallet()),
    standIn(BiometricIdentification, () => new NativeBiometricIdentification()),
    standIn(TextZoom, () => new NativeTextZoom()),
  ];
}
