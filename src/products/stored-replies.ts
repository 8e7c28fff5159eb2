import { inject, Service } from '@angular/core';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { storageBacking, StorageType } from '@bank/core/storage/storage.service';
import { DeviceFacts } from '@bank/device/device-facts';

export const ListKeys = {
  cards: 'CARDS_RESPONSE',
  accounts: 'ACCOUNTS_RESPONSE',
  deposits: 'DEBITS_RESPONSE',
  credits: 'CREDITS_RESPONSE',
} as const;

export const ShortcutsMarker = 'SHORTCUTS_MODEL_INIT';

/** Followed by an account's number, a contract's identifier or the currencies of a rate. No other key of session storage may contain them. */
export const KeyMarks = {
  balance: 'b_',
  credit: 'c_',
  deposit: 'depositVolatileInfo_',
  rates: 'RATE_CURRENCY_',
} as const;

/**
 * The bank's replies about the client's products and its rates, in session storage. That outlives a reload of the
 * page, so this service starts with the application: it has to hear every end of a session, also
 * one that comes before any product is shown.
 */
@Service()
export class StoredReplies {
  private readonly _storage = storageBacking(StorageType.Session);

  constructor() {
    onSessionEnd(() => this.clear());
    // A phone begins a new session. A browser resumes its own, with the rates: whoever reloads the
    // page wants to see what has become of her money, which she may also move on another device.
    this.clear(!inject(DeviceFacts).isPhone);
  }

  /** Null when nothing is stored, or nothing that can be read. */
  get<Value>(key: string): Value | null {
    try {
      return JSON.parse(this._storage.getItem(key) ?? 'null') as Value | null;
    } catch {
      return null;
    }
  }

  set(key: string, value: unknown): void {
    try {
      this._storage.setItem(key, JSON.stringify(value ?? null));
    } catch {
      // The storage is full: an older reply must not pass for this one.
      this.remove(key);
    }
  }

  remove(key: string): void {
    this._storage.removeItem(key);
  }

  keys(): string[] {
    return Array.from({ length: this._storage.length }, (_, at) => this._storage.key(at) ?? '');
  }

  clear(keepRates = false): void {
    const marks = Object.values(KeyMarks).filter((mark) => !keepRates || mark !== KeyMarks.rates);
    const marked = this.keys().filter((key) => marks.some((mark) => key.includes(mark)));
    for (const key of [...Object.values(ListKeys), ShortcutsMarker, ...marked]) this.remove(key);
  }
}
