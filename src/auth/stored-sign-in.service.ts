import { inject, Service } from '@angular/core';
import { map, Observable, switchMap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { UserStorage } from './user-storage';

/** What the device knows of a sign-in that it can repeat: the part of `SecurityService` that every start needs. */
@Service()
export class StoredSignIn {
  protected readonly storage = inject(UserStorage);
  private readonly _platform = inject(PlatformMobileService);

  /** Whether a sign-in is stored, on a phone with its PIN; fails when the secure store won't open. */
  checkAuthorized(): Observable<boolean> {
    return this.storage.get().pipe(
      map((record) => (this._platform.isMobile() ? !!record?.Pin : !!record)),
      switchMap((isStored) =>
        this.storage.isSecurityStorage().pipe(map((isUsable) => isUsable && isStored)),
      ),
    );
  }

  clearStore(): void {
    this.storage.clear().subscribe({ error: log });
  }
}
