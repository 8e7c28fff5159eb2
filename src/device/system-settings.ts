import { Service } from '@angular/core';

/** The application's own page, its notifications, fingerprint and passcode, the first page. */
export type SettingsPage = 'application_details' | 'notification_id' | 'touch' | 'settings';

/** The phone's own settings. The client's return is heard on `resume$` of `AppLife`. */
@Service({ factory: () => new BrowserSystemSettings() })
export abstract class SystemSettings {
  /** Fails when the page cannot be opened: no return is to be expected then. */
  abstract open(page: SettingsPage): Promise<void>;
}

class BrowserSystemSettings extends SystemSettings {
  open(): Promise<void> {
    return Promise.reject(new Error('A page cannot open the settings of its browser'));
  }
}
