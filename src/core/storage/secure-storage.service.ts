import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { DeviceFacts } from '@bank/device/device-facts';
import { BrowserSecureStorageService } from './browser-secure-storage.service';
import { NativeSecureStorageService } from './native-secure-storage.service';

/**
 * The one way in which confidential values are read and written: the phone's secure store, in a
 * browser the tab's session storage. Each stream delivers one value.
 */
@Service({
  factory: (): SecureStorageService =>
    inject(DeviceFacts).isPhone
      ? inject(NativeSecureStorageService)
      : inject(BrowserSecureStorageService),
})
export abstract class SecureStorageService {
  /** The stored value, or null when there is none or it can't be read. */
  abstract get<T>(key: string): Observable<T | null>;
  /** Writes at once, whether or not anybody listens. A write that the phone refuses answers null. */
  abstract set(key: string, value: unknown): Observable<unknown>;
  abstract remove(key: string): Observable<unknown>;
  /** Removes every key of the store. */
  abstract clear(): Observable<unknown>;
  abstract has(key: string): Observable<boolean>;
  abstract keys(): Observable<string[]>;
  /** Whether the store can be written; fails when the phone won't open it. */
  abstract isSecurityStorage(): Observable<boolean>;
}
