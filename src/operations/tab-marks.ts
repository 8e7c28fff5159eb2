import { StorageService, StorageType } from '@bank/core/storage/storage.service';
import { newGuid } from '@bank/core/utils/values';

/** Absent where a page has come without https, and in unit tests. Then no mark is left. */
const locks: LockManager | undefined = navigator.locks;

/**
 * Marks that outlive a browser's tab. Each run of the application leaves its own, and holds a lock
 * until it ends, by which the other tabs know that it will tell by itself.
 */
export class TabMarks {
  private readonly _storage = new StorageService(StorageType.Local);
  private readonly _run = newGuid();
  private _isLocked = false;

  set(name: string): void {
    if (!locks) return;
    this._storage.setValue(this._own(name), this._run);
    if (!this._isLocked) void locks.request(this._run, () => new Promise(() => undefined));
    this._isLocked = true;
  }

  remove(name: string): void {
    this._storage.reset(this._own(name));
  }

  /** Hands over what runs that have ended left under this name, each to one tab alone. */
  async inherit(name: string, take: () => void): Promise<void> {
    for (const mark of this._storage.keys().filter((key) => key.startsWith(`${name}_`))) {
      const run = this._storage.getValue<string>(mark);
      if (!run) continue;
      await locks?.request(run, { ifAvailable: true }, (lock) => {
        if (!lock || !this._storage.getValue(mark)) return;
        take();
        this._storage.reset(mark);
      });
    }
  }

  private _own(name: string): string {
    return `${name}_${this._run}`;
  }
}
