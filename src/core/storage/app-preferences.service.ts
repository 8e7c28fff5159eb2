import { Service } from '@angular/core';
import { defer, from, Observable } from 'rxjs';
import { StorageService, StorageType } from './storage.service';

/** The login last used, with its kind: "phone" or "login". */
export interface LastLogin {
  login: string;
  type: string;
}

const TOUCH_ID_ENABLED = 'application.touch_id_enabled';
const PIN_CODE_TIMEOUT = 'application.pin_code_timeout';
const LAST_LOGIN = 'application.last_login';
const DEVICE_ID = 'application.device_id';

/** What the phone remembers about signing in. It stays when a client signs out. */
@Service()
export class AppPreferencesService {
  private readonly _storage = new StorageService(StorageType.Local);

  /** Whether the client signs in by fingerprint or face. */
  get TouchIdEnabled(): boolean {
    return this._read(TOUCH_ID_ENABLED, false);
  }
  set TouchIdEnabled(enabled: boolean) {
    this._storage.setValue(TOUCH_ID_ENABLED, enabled);
  }

  get PinCodeTimeout(): number {
    return this._read(PIN_CODE_TIMEOUT, 1);
  }
  set PinCodeTimeout(timeout: number) {
    this._storage.setValue(PIN_CODE_TIMEOUT, timeout);
  }

  get lastLogin(): LastLogin | null {
    return this._storage.getValue(LAST_LOGIN);
  }
  set lastLogin(login: LastLogin | null) {
    this._storage.setValue(LAST_LOGIN, login);
  }

  /** The identifier that the bank gave this device for the login; empty when there is none or it can't be read. */
  getDeviceIdByLogin(login: string): Observable<string> {
    return defer(async () => {
      const stored = this._storage.getValue<{ deviceId: string }>(deviceIdKey(login));
      if (!stored?.deviceId) return '';
      const text = await AppPreferencesService.decrypt(stored.deviceId, passphrase(login));
      return text.replaceAll('"', '');
    });
  }

  /** Stores at once; the stream tells when it is done. */
  setDeviceIdByLogin(login: string, deviceId = ''): Observable<void> {
    return from(
      AppPreferencesService.encrypt(deviceId, passphrase(login)).then((text) => {
        this._storage.setValue(deviceIdKey(login), { deviceId: text });
      }),
    );
  }

  removeDeviceIdByLogin(login: string): void {
    this._storage.reset(deviceIdKey(login));
  }

  /** Enciphers the value's JSON text. */
  static async encrypt(value: unknown, passphrase: string): Promise<string> {
    const { encipher } = await import('./salted-cipher');
    return encipher(JSON.stringify(value), passphrase);
  }

  /** The JSON text; empty when it can't be deciphered. */
  static async decrypt(text: string, passphrase: string): Promise<string> {
    const { decipher } = await import('./salted-cipher');
    try {
      return decipher(text, passphrase);
    } catch {
      return '';
    }
  }

  /** A first read writes the default down. */
  private _read<T>(key: string, byDefault: T): T {
    const stored = this._storage.getValue<T>(key);
    if (stored !== null) return stored;
    this._storage.setValue(key, byDefault);
    return byDefault;
  }
}

function deviceIdKey(login: string): string {
  return `${DEVICE_ID}_${login}`;
}

/**
 * Stored identifiers depend on this rule: the login from its end to its beginning. The login stands
 * beside the identifier, so this hides it from a glance and protects nothing.
 */
function passphrase(login: string): string {
  return [...login].reverse().join('');
}
