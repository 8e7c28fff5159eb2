import { Service } from '@angular/core';

/** What the phone tells about itself. Known from the start of the application on. */
@Service({ factory: () => new BrowserDeviceFacts() })
export abstract class DeviceFacts {
  /** Whether the application runs in the phone's own shell; false in a web browser. */
  abstract readonly isPhone: boolean;
  abstract readonly platform: 'android' | 'ios' | 'web';
  /** Identifies the phone for as long as the application is installed; empty in a browser. */
  abstract readonly id: string;
  abstract readonly model: string;
  /** "Android" or "iOS"; empty in a browser. */
  abstract readonly system: string;
  abstract readonly systemVersion: string;
}

class BrowserDeviceFacts extends DeviceFacts {
  readonly isPhone = false;
  readonly platform = 'web';
  readonly id = '';
  readonly model = '';
  readonly system = '';
  readonly systemVersion = '';
}
