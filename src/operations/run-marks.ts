import { inject } from '@angular/core';
import { log } from '@bank/core/diagnostics/log';
import { StorageService, StorageType } from '@bank/core/storage/storage.service';
import { newGuid } from '@bank/core/utils/values';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';

/** Marks that outlive the run of the application which leaves them; made in an injection context. */
export const runMarks = (): PhoneMarks | TabMarks =>
  inject(DeviceFacts).isPhone ? new PhoneMarks() : new TabMarks();

/** A phone ends the application without a word to it, and what its web view stores may be lost. */
class PhoneMarks {
  /** Said also of an order that still waited for its code, so it does not call the outcome unknown. */
  readonly title = 'Приложение закрылось во время операции';
  private readonly _preferences = inject(PhonePreferences);

  set(name: string): void {
    this._preferences.set(name, 'true').catch(log);
  }

  remove(name: string): void {
    this._preferences.remove(name).catch(log);
  }

  /** Whether a former run has left the mark. It stays until this one removes it. */
  async inherit(name: string): Promise<boolean> {
    return (await this._preferences.get(name)) !== null;
  }
}

/** Absent where a page has come without https, and in unit tests. Then no mark is left. */
const locks: LockManager | undefined = navigator.locks;

/** Each tab leaves a mark of its own, and holds a lock until it ends: the others know that it will tell by itself. */
class TabMarks {
  readonly title = 'Страница обновилась во время операции';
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

  /** Takes over what tabs that have ended left under this name. Of several tabs, one alone gets it. */
  async inherit(name: string): Promise<boolean> {
    let isLeft = false;
    for (const mark of this._storage.keys().filter((key) => key.startsWith(`${name}_`))) {
      const run = this._storage.getValue<string>(mark);
      if (!run) continue;
      await locks?.request(run, { ifAvailable: true }, (lock) => {
        if (!lock || !this._storage.getValue(mark)) return;
        isLeft = true;
        this._storage.reset(mark);
      });
    }
    return isLeft;
  }

  private _own(name: string): string {
    return `${name}_${this._run}`;
  }
}
