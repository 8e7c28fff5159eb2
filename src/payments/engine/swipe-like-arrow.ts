import { inject } from '@angular/core';
import { onBack } from '@bank/core/navigation/back-hooks';
import { DeviceFacts } from '@bank/device/device-facts';

/**
 * For the constructor of a page that may lie above a vendor's form or a group of vendors. The step
 * back to those goes by the entries of the history, and the toolkit's own swipe adds one: the next
 * step back would lead to this page again.
 */
export function swipeLikeArrow(): void {
  // A browser hears its own Back as such.
  if (inject(DeviceFacts).isPhone) onBack(() => true);
}
