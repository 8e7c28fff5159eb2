/**
 * What the emulated phone keeps by itself, out of the page's reach: local and session storage stay
 * as empty of secrets as on a real phone.
 */
export class PhoneMemory {
  /**
   * Stores values by key in one object store of an IndexedDB database that the instances share,
   * one store for each part. The methods hand a single request to _run, which gives it a
   * transaction of its own and settles when that transaction ends.
   */
  constructor(
    private readonly _part: 'settings' | 'secure' | 'preferences',
    private readonly _changed?: () => void,
  ) {}

  async get<T>(key: string): Promise<T | null> {
    const value = (await this._run('readonly', (store) => store.get(key))) as T | undefined;
    // IndexedDB gives undefined for a missing key; callers get null, the same as for a stored
    // null.
    return value ?? null;
  }

  async set(key: string, value: unknown): Promise<void> {
    await this._run('readwrite', (store) => store.put(value, key));
  }

  async remove(key: string): Promise<void> {
    await this._run('readwrite', (store) => store.delete(key));
  }

  async keys(): Promise<string[]> {
    return (await this._run('readonly', (store) => store.getAllKeys())) as string[];
  }

  async clear(): Promise<void> {
    await this._run('readwrite', (store) => store.clear());
  }

  private async _run(
    mode: IDBTransactionMode,
    act: (store: IDBObjectStore) => IDBRequest,
  ): Promise<unknown> {
    const transaction = (await open()).transaction(this._part, mode);
    const request = act(transaction.objectStore(this._part));
    return new Promise((resolve, reject) => {
      // Waits for the commit, not for the request alone, so a write that has resolved is really
      // stored before _changed tells others to read again.
      transaction.oncomplete = () => {
        resolve(request.result);
        if (mode === 'readwrite') this._changed?.();
      };
      transaction.onabort = () => reject(transaction.error);
    });
  }
}

let database: Promise<IDBDatabase> | undefined;

function open(): Promise<IDBDatabase> {
  // Calls that come while the database is still opening share the same promise, so it is opened
  // once.
  return (database ??= new Promise((resolve, reject) => {
    const request = indexedDB.open('emulated-phone', 1);
    // Runs only for a new database or a higher version, so another part needs its name here and a
    // higher number above.
    request.onupgradeneeded = () => {
      for (const part of ['settings', 'secure', 'preferences']) {
        request.result.createObjectStore(part);
      }
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  }));
}
