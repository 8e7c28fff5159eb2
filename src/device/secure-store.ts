import { Service } from '@angular/core';

/** A store whose values the phone keeps encrypted, under keys of the application's choice. */
export interface SecureKeys {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<string[]>;
  clear(): Promise<void>;
}

/** The message with which a phone without a screen lock refuses its secure store. */
export const DEVICE_NOT_SECURE = 'Device is not secure';

/** The phone's store for secrets. */
@Service({ factory: () => new MemorySecureStore() })
export abstract class SecureStore {
  /** Opens the store of that name; fails with an error whose message is the phone's own. */
  abstract open(name: string): Promise<SecureKeys>;
}

/** A browser has no such store: what is put here is gone with the page. */
class MemorySecureStore extends SecureStore {
  open(): Promise<SecureKeys> {
    const values = new Map<string, string>();
    return Promise.resolve({
      get: async (key) => values.get(key) ?? null,
      set: async (key, value) => void values.set(key, value),
      remove: async (key) => void values.delete(key),
      keys: async () => [...values.keys()],
      clear: async () => values.clear(),
    });
  }
}
