import { isDevMode } from '@angular/core';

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
