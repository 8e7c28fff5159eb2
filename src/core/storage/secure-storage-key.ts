import { InjectionToken } from '@angular/core';

/** The name of the phone's secure store. */
export const SECURE_STORAGE_KEY = new InjectionToken('SECURE_STORAGE_KEY', {
  factory: () => 'secure_store',
});
