/*
 * Binds the device's interfaces to objects built around one EmulatedPhone, so they share its
 * settings, its storage and its event streams. Events flow from the phone's streams to the
 * application, while calls go the other way and end in a question on the phone's screen, a changed
 * setting or an item handed out. Small adapters are written here and the larger ones come from
 * neighbouring modules. For deep links, the one that started the application comes before those
 * opened later.
 */
import { Provider } from '@angular/core';
import { concat, defer, filter } from 'rxjs';
import { AppLife } from '../app-life';
import { AppPackage } from '../app-package';
import { BackgroundMode } from '../background-mode';
import { BiometricIdentification } from '../biometric-identification';
import { BiometricPrompt } from '../biometric-prompt';
import { Contacts, CONTACTS_REFUSED } from '../contacts';
import { DeepLinks } from '../deep-links';
import { DeviceFacts } from '../device-facts';
import { Files } from '../files';
import { IncomingSms } from '../incoming-sms';
import { NativeHttp } from '../native-http';
import { PhonePreferences } from '../phone-preferences';
import { PushMessages } from '../push-messages';
import { QrScanner } from '../qr-scanner';
import { DEVICE_NOT_SECURE, SecureKeys, SecureStore } from '../secure-store';
import { ShareSheet } from '../share-sheet';
import { standIn } from '../stand-in';
import { StatusBar } from '../status-bar';
import { StoragePermission } from '../storage-permission';
import { SystemSettings } from '../system-settings';
import { TextMessages } from '../text-messages';
import { Wallet } from '../wallet';
import { addressBook } from './address-book';
import { emulatedBiometricIdentification } from './emulated-biometric-identification';
import { emulatedBiometrics } from './emulated-biometrics';
import { emulatedFiles, emulatedShareSheet, emulatedStoragePermission } from './emulated-files';
import { EmulatedHttp } from './emulated-http';
import { emulatedPackage } from './emulated-package';
import { EmulatedPhone } from './emulated-phone';
import { emulatedSettings } from './emulated-settings';
import { emulatedWallet } from './emulated-wallet';

/** The emulated phone behind the device's interfaces; what is missing here works as in a browser. */
export function provideEmulatedDevice(phone: EmulatedPhone): Provider[] {
  const isAndroid = phone.kind === 'android';
  return [
    standIn(DeviceFacts, () => ({
      isPhone: true,
      platform: phone.kind,
      id: phone.id,
      model: 'Emulated phone',
      system: isAndroid ? 'Android' : 'iOS',
      // A getter, so that a version chosen later is seen at the next read: after a switch from 16
      // to 12 the same object answers 12.
      get systemVersion() {
        return isAndroid ? phone.settings.android : '26.1';
      },
    })),
    standIn(AppLife, () => ({
      pause$: phone.paused$,
      resume$: phone.resumed$,
      backButton$: phone.backPressed$,
      // On an iPhone the call does nothing.
      exit: () => {
        if (isAndroid) phone.close();
      },
    })),
    standIn(AppPackage, () => emulatedPackage(phone)),
    standIn(BackgroundMode, () => backgroundMode(phone)),
    standIn(BiometricPrompt, () => emulatedBiometrics(phone)),
    standIn(Contacts, () => contacts(phone)),
    standIn(DeepLinks, () => ({
      links$: concat(
        defer(() => phone.takeStartingLink()),
        phone.linkOpened$,
      ),
    })),
    standIn(Files, () => emulatedFiles(phone)),
    standIn(IncomingSms, () => ({ text$: phone.smsArrived$ })),
    standIn(NativeHttp, () => new EmulatedHttp(phone)),
    standIn(PhonePreferences, () => phone.preferences),
    standIn(PushMessages, () => pushMessages(phone)),
    standIn(QrScanner, () => ({
      isAvailable: true,
      // Because the question has a field, the first button answers with the typed text and the
      // second with its own label. A dismissal is already null, so a cancelled scan looks the same
      // either way; an empty field gives an empty string.
      scan: async () => {
        const question = { field: 'Текст кода' };
        const text = await phone.screen.ask('Камера ищет код', ['Считать', 'Отмена'], question);
        return text === 'Отмена' ? null : text;
      },
    })),
    standIn(SecureStore, () => ({ open: () => openSecureStore(phone) })),
    standIn(ShareSheet, () => emulatedShareSheet(phone)),
    standIn(StatusBar, () => ({ setColour: (colour: string) => phone.setStatusBar(colour) })),
    standIn(StoragePermission, () => emulatedStoragePermission(phone)),
    standIn(SystemSettings, () => emulatedSettings(phone)),
    standIn(TextMessages, () => ({
      // The result is true after a cancel too, so it does not tell whether the message was sent.
      // Only a confirmed one is handed out, without the recipient's line that the question shows
      // above it.
      write: async (to: string, message: string) => {
        const text = `${to}\n${message}`;
        const answer = await phone.screen.ask('Новое сообщение', ['Отправить', 'Отмена'], { text });
        if (answer === 'Отправить') phone.handOut({ way: 'texted', message, subject: to });
        return true;
      },
    })),
    standIn(Wallet, () => emulatedWallet(phone)),
    standIn(BiometricIdentification, () => emulatedBiometricIdentification(phone)),
  ];
}

/**
 * The screen lock is checked at each opening, so switching it off makes the next open reject with
 * DEVICE_NOT_SECURE.
 */
async function openSecureStore(phone: EmulatedPhone): Promise<SecureKeys> {
  if (!phone.settings.screenLock) throw new Error(DEVICE_NOT_SECURE);
  return phone.secure;
}

/**
 * Registration is the phone's stored pushRegistered setting, not a variable here. The bank's
 * pushes are let through only while it is set, notifications are allowed and the token matches.
 */
function pushMessages(phone: EmulatedPhone): PushMessages {
  return {
    message$: phone.pushArrived$,
    isAllowed: async () => phone.settings.notifications === 'allowed',
    register: async () => {
      if (await phone.permits('notifications', 'Разрешить приложению отправлять уведомления?')) {
        // The setting is stored before the token is given out, so whoever holds the token finds
        // the phone already registered.
        await phone.set({ pushRegistered: true });
        return phone.pushToken;
      }
      throw new Error('The client allows no notifications');
    },
    // An Android phone without network keeps its registration, yet the call resolves as usual; an
    // iPhone drops it in either case.
    unregister: async () => {
      // Android has to tell its push service, and says yes whether or not that has heard of it.
      if (phone.kind === 'ios' || phone.settings.network)
        await phone.set({ pushRegistered: false });
    },
    // A copy, so that the caller's list does not change when messages are shown or removed later.
    shown: async () => [...phone.shownMessages],
    removeShown: async (ids) => ids.forEach((id) => phone.shownMessages.delete(id)),
  };
}

/**
 * The mode is on or off only in this closure and starts off. Being enabled is not being active:
 * that also needs the phone to be in the background, and activate$ lets a pause through only while
 * the mode is enabled.
 */
function backgroundMode(phone: EmulatedPhone): BackgroundMode {
  let isEnabled = false;
  return {
    // A getter, since a plain property would keep the false it was created with.
    get isEnabled() {
      return isEnabled;
    },
    get isActive() {
      return isEnabled && phone.isInBackground;
    },
    activate$: phone.paused$.pipe(filter(() => isEnabled)),
    enable: () => void (isEnabled = true),
    disable: () => void (isEnabled = false),
    setSilent: () => undefined,
    disableWebViewOptimizations: () => undefined,
    isScreenOff: async () => phone.isScreenOff,
  };
}

/**
 * Searching and requesting permission share this question, so both follow the same contacts
 * setting.
 */
function contacts(phone: EmulatedPhone): Contacts {
  const ask = () => phone.permits('contacts', 'Разрешить приложению доступ к контактам?');
  return {
    find: async () => {
      // A deep copy: callers may change the contacts they get without touching the shared address
      // book.
      if (await ask()) return structuredClone([...addressBook]);
      // A plain object with a code, not an Error, so callers have to compare the code.
      throw { code: CONTACTS_REFUSED };
    },
    isPermitted: async () => phone.settings.contacts === 'allowed',
    requestPermission: async () => {
      // A refusal that already stands gives 'denied' without a question; a refusal given in answer
      // to this question gives 'declined'.
      if (phone.settings.contacts === 'refused') return 'denied';
      return (await ask()) ? 'granted' : 'declined';
    },
  };
}
