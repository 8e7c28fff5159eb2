import { inject, Service } from '@angular/core';
import { defer, Observable, of, switchMap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { LockQueue } from '@bank/core/storage/lock-queue';
import { SecureStorageService } from '@bank/core/storage/secure-storage.service';
import { UserCredentials } from './model/user-credentials-model';

const CREDENTIALS = 'USER_CREDENTIALS_STORE_KEY';
const BIOMETRICS_MESSAGE = 'IS_SHOWN_BIOMETRICS_MESSAGE';
const UPDATE_MESSAGE = 'IS_SHOWN_UPDATE_MESSAGE';

/**
 * The one owner of the credentials record. Its operations take turns in the order of their start:
 * no update loses another's fields, and none brings a cleared record back.
 */
@Service()
export class UserStorage {
  private readonly _store = inject(SecureStorageService);
  private readonly _platform = inject(PlatformMobileService);
  private readonly _turns = new LockQueue();

  constructor() {
    onSessionEnd(() => this.clear().subscribe({ error: log }), 'client');
  }

  get(): Observable<UserCredentials | null> {
    return this._read(CREDENTIALS);
  }

  /** Replaces the record, whether or not anybody listens. */
  set(record: UserCredentials): Observable<unknown> {
    return this._turns.lock(() => this._write(record));
  }

  /** Lays these fields over the stored ones, once somebody subscribes. */
  update(partial?: UserCredentials | null): Observable<unknown> {
    if (!partial) return of(null);
    const merge = () =>
      this._store
        .get<UserCredentials>(CREDENTIALS)
        .pipe(switchMap((stored) => this._write({ ...stored, ...partial })));
    return defer(() => this._turns.lock(merge));
  }

  /** Empties the whole secure store, the session's identifiers too, whether or not anybody listens. */
  clear(): Observable<unknown> {
    return this._turns.lock(() => this._store.clear());
  }

  isSecurityStorage(): Observable<boolean> {
    return this._store.isSecurityStorage();
  }

  getIsShownBiometricsMessage(): Observable<boolean | null> {
    return this._read(BIOMETRICS_MESSAGE);
  }

  setIsShownBiometricsMessage(): void {
    this._setFlag(BIOMETRICS_MESSAGE, true);
  }

  getIsShownUpdateMessage(): Observable<boolean | null> {
    return this._read(UPDATE_MESSAGE);
  }

  setIsShownUpdateMessage(): void {
    this._setFlag(UPDATE_MESSAGE, true);
  }

  setIsNotShownUpdateMessage(): void {
    this._setFlag(UPDATE_MESSAGE, false);
  }

  private _read<T>(key: string): Observable<T | null> {
    return defer(() => this._turns.lock(() => this._store.get<T>(key)));
  }

  private _write(record: UserCredentials): Observable<unknown> {
    // What stands in for the secure store in a browser can be read by any script of the page.
    const withoutSecrets = { ...record, Password: undefined, Pin: undefined, CodeWord: undefined };
    return this._store.set(CREDENTIALS, this._platform.isMobile() ? record : withoutSecrets);
  }

  private _setFlag(key: string, value: boolean): void {
    this._turns.lock(() => this._store.set(key, value)).subscribe({ error: log });
  }
}
