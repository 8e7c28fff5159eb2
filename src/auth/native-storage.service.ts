import { inject, Service } from '@angular/core';
import { defer, Observable } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { PhonePreferences } from '@bank/device/phone-preferences';

const RE_ENTERING = 'isReEnteringApp';

/** Tells the first start after an installation from all later ones. */
@Service()
export class NativeStorageService {
  private readonly _preferences = inject(PhonePreferences);

  /** False at the first check of an installation, true from then on. */
  checkReEnteringApp(): Observable<boolean> {
    return defer(async () => {
      const flag = await this._preferences.get(RE_ENTERING).catch(() => null);
      this.setReEnteringAppFlag();
      return flag === 'true';
    });
  }

  setReEnteringAppFlag(): void {
    this._preferences.set(RE_ENTERING, 'true').catch(log);
  }
}
