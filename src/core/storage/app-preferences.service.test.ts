/*
 * Checks the cipher against texts in OpenSSL's form, then the preferences service against the
 * browser's local storage. The cipher cases run in both directions with a fixed salt. The service
 * cases write and read through its streams and properties, and also look at the raw keys to see
 * what was really stored. Local storage is emptied before each service case, so missing values and
 * defaults start from nothing.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { AppPreferencesService } from './app-preferences.service';
import { decipher, encipher } from './salted-cipher';

/**
 * The storage prefix, the preference's name, an underscore and the login "demo" together.
 */
const KEY = 'myApp_storage__application.device_id_demo';

describe('the cipher of device identifiers', () => {
  // Written by: openssl enc -aes-256-cbc -md md5 -a -A -pass pass:...
  it.each([
    [
      '"d24cd75b-1735-248e-8c2c-ae696f4b1415"',
      '79161234567',
      'U2FsdGVkX18YQnoILpdJQPSxWtUalVyS9u1LR7FRnKsfTRRymfZYTpEAafFZmaptulY/uik9OJC+moX4fMU1IA==',
    ],
    [
      '"Устройство №5"',
      'клиент',
      'U2FsdGVkX19NMKiKX98VAU2a42gZLIc18uNnepaTIKF2sJUho6/bH/UphZRbqG9C',
    ],
    ['""', '', 'U2FsdGVkX1+qUfWte5TQO0Z7zH1zQUTHcP2gGFscQBg='],
  ])('writes and reads %s as OpenSSL does', (text, passphrase, enciphered) => {
    // The salt is bytes 8 to 15 of the decoded text, right after the eight of the marker. Without
    // it encipher would draw a random salt and no two results would be equal.
    const salt = Uint8Array.from(atob(enciphered), (c) => c.charCodeAt(0)).slice(8, 16);
    expect(encipher(text, passphrase, salt)).toBe(enciphered);
    expect(decipher(enciphered, passphrase)).toBe(text);
  });
});

describe('AppPreferencesService', () => {
  let preferences: AppPreferencesService;

  beforeEach(() => {
    localStorage.clear();
    preferences = TestBed.inject(AppPreferencesService);
  });

  const deviceId = (login: string): Promise<string> =>
    firstValueFrom(preferences.getDeviceIdByLogin(login));

  it('keeps a device identifier for each login, unreadable at a glance', async () => {
    await firstValueFrom(preferences.setDeviceIdByLogin('demo', 'device-17'));
    expect(await deviceId('demo')).toBe('device-17');
    expect(await deviceId('second')).toBe('');

    const stored = JSON.parse(localStorage.getItem(KEY) ?? '') as { deviceId: string };
    expect(atob(stored.deviceId)).toMatch(/^Salted__/);

    preferences.removeDeviceIdByLogin('demo');
    expect(await deviceId('demo')).toBe('');
  });

  it('reads a damaged identifier as none', async () => {
    // The marker is right, so decipher passes its first check. Of the 25 bytes, 16 are marker and
    // salt; the 9 left are no whole AES block of 16, so decryption throws and decrypt turns that
    // into an empty text.
    localStorage.setItem(KEY, JSON.stringify({ deviceId: btoa('Salted__ and nothing else') }));
    expect(await deviceId('demo')).toBe('');
  });

  it('writes its defaults down', () => {
    // These reads must come first: it is the getters that put the defaults into storage.
    expect([preferences.TouchIdEnabled, preferences.PinCodeTimeout]).toEqual([false, 1]);
    expect(localStorage.getItem('myApp_storage__application.touch_id_enabled')).toBe('false');
    expect(localStorage.getItem('myApp_storage__application.pin_code_timeout')).toBe('1');
  });
});
