import { Provider } from '@angular/core';

/** The emulated phone is no part of a release; the demonstration build puts its own file in this place. */
export function provideEmulatedPhone(): Provider[] {
  return [];
}
