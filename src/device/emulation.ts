import { Provider } from '@angular/core';

/** A release has no emulated phone; the demonstration and development builds put their own file in this place. */
export function emulatedPhone(): Promise<Provider[]> | null {
  return null;
}

/** Whether this build is for demonstrations and tests, and may say in the console what went wrong. */
export const isDemonstration = false;
