import { isDevMode } from '@angular/core';

export interface AppOptionsRecord {
  defaultLogin?: string | null;
  defaultPassword?: string | null;
  /** Sign-in page of the tax service for the self-employed. */
  linkFns?: string | null;
  /** The bank's own member number in the Faster Payments System, and a partner bank's. */
  lyvFpsId?: string | null;
  sberFpsId?: string | null;
  /** Nine digits that orders of statements carry, the same for every client. */
  tbCustomerPan?: string | null;
  countryPhoneInfo?: unknown;
  /** The accounts of the statement that covers several at once. */
  statementAccounts?: string[];
}

export class AppOptions {
  static readonly Instance = new AppOptions();
  private _options: AppOptionsRecord = {};

  static setOptions(options?: AppOptionsRecord | null): void {
    AppOptions.Instance.setOptions(options);
  }

  setOptions(options?: AppOptionsRecord | null): void {
    this._options = { ...this._options, ...options };
  }

  /** Anybody can fetch the settings file, so a built-in client counts in development only. */
  get DefaultLogin(): string | null | undefined {
    return isDevMode() ? this._options.defaultLogin : undefined;
  }
  get DefaultPassword(): string | null | undefined {
    return isDevMode() ? this._options.defaultPassword : undefined;
  }
  get linkFns(): string | null | undefined {
    return this._options.linkFns;
  }
  get lyvFpsId(): string | null | undefined {
    return this._options.lyvFpsId;
  }
  get sberFpsId(): string | null | undefined {
    return this._options.sberFpsId;
  }
  get statementAccounts(): string[] {
    return this._options.statementAccounts ?? [];
  }
  get tbCustomerPan(): string | null | undefined {
    return this._options.tbCustomerPan;
  }
  get countryPhoneInfo(): unknown {
    return this._options.countryPhoneInfo;
  }
}
