import { isDevMode } from '@angular/core';
import { isDemonstration } from '@bank/device/emulation';

/**
 * Writes to the console in development only. Never hand it bodies, codes, identifiers or the
 * queries of addresses: a phone's log can be read by others.
 */
export function log(...facts: unknown[]): void {
  if (isDevMode()) {
    // The one place that speaks to the console.
    // eslint-disable-next-line no-console
    console.warn(...facts);
  }
}

/** Reports a fault of the application itself; demonstration builds tell it too, so that no journey passes over one. */
export function logFault(fault: unknown): void {
  // eslint-disable-next-line no-console
  if (isDevMode() || isDemonstration) console.error(fault);
}
