/*
 * Keeps small string values under keys through Capacitor's Preferences plugin, unwrapping its
 * answer so that a key never set reads as null.
 */
import { Preferences } from '@capacitor/preferences';
import { PhonePreferences } from '../phone-preferences';

export class NativePreferences extends PhonePreferences {
  async get(key: string): Promise<string | null> {
    return (await Preferences.get({ key })).value;
  }

  set(key: string, value: string): Promise<void> {
    return Preferences.set({ key, value });
  }

  remove(key: string): Promise<void> {
    return Preferences.remove({ key });
  }
}
