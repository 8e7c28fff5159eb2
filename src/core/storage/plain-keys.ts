import { storageBacking, StorageType } from './storage.service';

/** The text under a key of local storage that stands without the application's prefix. */
export function readPlainKey(key: string): string | null {
  return storageBacking(StorageType.Local).getItem(key);
}

/** Null removes the key. Never fails: a full storage must not undo the work that was to be noted. */
export function writePlainKey(key: string, text: string | null): void {
  const storage = storageBacking(StorageType.Local);
  try {
    if (text === null) storage.removeItem(key);
    else storage.setItem(key, text);
  } catch {
    // Readers find the former text.
  }
}
