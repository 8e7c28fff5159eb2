import { inject } from '@angular/core';
import { BrowserService } from '@bank/core/platform/browser.service';
import { PlatformMobileService } from '@bank/core/platform/platform-mobile.service';
import { ContactPicker } from '@bank/device/contact-picker';

/** Whether there is an address book to choose from. Two browsers name a picker that doesn't work. */
export function offersContacts(): boolean {
  if (inject(PlatformMobileService).isMobile()) return true;
  const browser = inject(BrowserService);
  return inject(ContactPicker).isOffered && !browser.isOpera() && !browser.isYandex();
}
