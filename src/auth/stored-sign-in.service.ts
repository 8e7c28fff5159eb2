import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, shareReplay, switchMap, tap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { DeviceFacts } from '@bank/device/device-facts';
import { NativeStorageService } from './native-storage.service';
import { UserStorage } from './user-storage';

/** What the device knows of a sign-in that it can repeat: the part of `SecurityService` that every start needs. */
@Service()
export class StoredSignIn {
  protected readonly storage = inject(UserStorage);
  private readonly _device = inject(DeviceFacts);
  /** An iPhone's secure store outlives the application: what an earlier installation left there goes first. */
  private readonly _storeIsOwn$: Observable<unknown> =
    this._device.platform === 'ios'
      ? inject(NativeStorageService)
          .checkReEnteringApp()
          .pipe(
            tap((wasEntered) => wasEntered || this.clearStore()),
            shareReplay(1),
          )
      : of(true);

  /** Whether a sign-in is stored, on a phone with its PIN; fails when the secure store won't open. */
  checkAuthorized(): Observable<boolean> {
    return this._storeIsOwn$.pipe(
      switchMap(() => this.storage.get()),
      map((record) => (this._device.isPhone ? !!record?.Pin : !!record)),
      switchMap((isStored) =>
        this.storage.isSecurityStorage().pipe(map((isUsable) => isUsable && isStored)),
      ),
    );
  }

  /** Whether the client comes back with a PIN: in no browser, nor where the secure store won't open. */
  asksPin(): Observable<boolean> {
    if (!this._device.isPhone) return of(false);
    return this.checkAuthorized().pipe(catchError(() => of(false)));
  }

  clearStore(): void {
    this.storage.clear().subscribe({ error: log });
  }
}
