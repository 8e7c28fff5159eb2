import { Provider } from '@angular/core';

/** A release has no emulated phone; the demonstration and development builds put their own file in this place. */
export function emulatedPhone(): Promise<Provider[]> | null {
  return null;
}
