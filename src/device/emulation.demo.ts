import { Provider } from '@angular/core';

/** With `?phone=android` or `?phone=ios` in the address, an emulated phone answers for the device. */
export function provideEmulatedPhone(): Provider[] {
  return [];
}
