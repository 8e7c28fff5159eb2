import { Service } from '@angular/core';

/** Small values that leave the phone together with the application, unlike those of an iPhone's secure store. */
@Service({ factory: () => new BrowserPhonePreferences() })
export abstract class PhonePreferences {
  abstract get(key: string): Promise<string | null>;
  abstract set(key: string, value: string): Promise<void>;
  abstract remove(key: string): Promise<void>;
}

/** A browser keeps nothing here; its own storages serve. */
class BrowserPhonePreferences extends PhonePreferences {
  async get(): Promise<null> {
    return null;
  }
  async set(): Promise<void> {}
  async remove(): Promise<void> {}
}
