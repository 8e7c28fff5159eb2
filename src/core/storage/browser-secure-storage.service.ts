/*
 * Offers the tab's session storage through observables, so that callers can treat it like a store
 * that answers later. Each method does its work when it is called, not when somebody subscribes,
 * and its stream then gives one value and completes. Only a refused write becomes an error.
 */
import { Service } from '@angular/core';
import { Observable, of, throwError } from 'rxjs';
import { SecureStorageError } from './secure-storage-error';
import { StorageService, StorageType } from './storage.service';

const REFUSED =
  'Браузер не даёт сайту хранить данные, поэтому войти не получится. Освободите место или разрешите хранение в настройках браузера.';

/** In a browser confidential values live as long as the tab: the client signs in afresh afterwards. */
@Service()
export class BrowserSecureStorageService {
  private readonly _storage = new StorageService(StorageType.Session);

  get<T>(key: string): Observable<T | null> {
    return of(this._storage.getValue<T>(key));
  }

  set(key: string, value: unknown): Observable<unknown> {
    // A false result of setValue means that nothing was kept. The caller hears of it as an error
    // with a text fit for the client.
    return this._storage.setValue(key, value)
      ? of(undefined)
      : throwError(() => new SecureStorageError(REFUSED));
  }

  /**
   * Emits the key, whether or not a value stood under it.
   */
  remove(key: string): Observable<unknown> {
    this._storage.reset(key);
    return of(key);
  }

  clear(): Observable<unknown> {
    this._storage.resetAll();
    return of(undefined);
  }

  has(key: string): Observable<boolean> {
    return of(this._storage.keys().includes(key));
  }

  keys(): Observable<string[]> {
    return of(this._storage.keys());
  }

  isSecurityStorage(): Observable<boolean> {
    this._storage.setValue('isLocalStorage', 'rest');
    return of(true);
  }
}
