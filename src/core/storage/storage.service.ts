import { StorageHolder } from './storage-holder';

export enum StorageType {
  /** Survives restarts of the application. */
  Local = 0,
  /** Lives as long as the running application. */
  Session = 1,
  /** Lives as long as its one `StorageService`. */
  Memory = 2,
}

const PREFIX = 'myApp_storage';
const KEY_START = `${PREFIX}__`;

/** The part of the web view's storage that is used here; a map stands in where there is none. */
type Backing = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'key' | 'length'>;

/**
 * A store for preferences and markers. Keys stand behind the application's prefix, which callers
 * never see; values are kept as JSON text. Each user makes a `StorageService` of their own.
 */
export class StorageService {
  readonly Holder = new StorageHolder<unknown>([]);
  private readonly _backing: Backing;

  constructor(type: StorageType = StorageType.Session) {
    this._backing = storageBacking(type);
  }

  /** False when the value has no JSON text or no room; nothing is stored then. */
  setValue(key: string, value: unknown): boolean {
    const stored = storedKey(key);
    try {
      const text = JSON.stringify(value) as string | undefined;
      if (text === undefined) return false;
      this._backing.setItem(stored, text);
      return true;
    } catch {
      // A value with a cycle, or a storage that is full.
      return false;
    }
  }

  /** The stored value; null when there is none or its text is no JSON. */
  getValue<T>(key: string): T | null {
    const text = this._backing.getItem(storedKey(key));
    if (text === null) return null;
    try {
      return JSON.parse(text) as T;
    } catch {
      return null;
    }
  }

  reset(key: string): void {
    this._backing.removeItem(storedKey(key));
  }

  /** Removes everything behind the application's prefix; other keys stay. */
  resetAll(): void {
    for (const key of this._allKeys()) {
      if (key.startsWith(PREFIX)) this._backing.removeItem(key);
    }
  }

  keys(): string[] {
    return this._allKeys()
      .filter((key) => key.startsWith(KEY_START))
      .map((key) => key.slice(KEY_START.length));
  }

  private _allKeys(): string[] {
    return Array.from(
      { length: this._backing.length },
      (_, index) => this._backing.key(index) ?? '',
    );
  }
}

function storedKey(key: string): string {
  if (!key) throw new Error('Key param is required');
  return KEY_START + key;
}

/** The web view's storage itself, for keys that stand without the application's prefix. */
export function storageBacking(type: StorageType): Backing {
  if (type === StorageType.Memory) return new MemoryStorage();
  const name = type === StorageType.Local ? 'localStorage' : 'sessionStorage';
  try {
    if (window[name]) return window[name];
  } catch {
    // A browser that blocks storage throws on the mere access; a web view without any gives null.
  }
  const value = new MemoryStorage();
  // From now on also whoever names the storage finds what takes its place.
  Object.defineProperty(window, name, { value, configurable: true });
  return value;
}

class MemoryStorage implements Backing {
  private readonly _values = new Map<string, string>();

  get length(): number {
    return this._values.size;
  }

  key(index: number): string | null {
    return [...this._values.keys()][index] ?? null;
  }

  getItem(key: string): string | null {
    return this._values.get(key) ?? null;
  }

  setItem(key: string, value: string): void {
    this._values.set(key, value);
  }

  removeItem(key: string): void {
    this._values.delete(key);
  }

  clear(): void {
    this._values.clear();
  }
}
