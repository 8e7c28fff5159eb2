import { computed, inject, Signal } from '@angular/core';
import { Router } from '@angular/router';
import { atAddress } from './at-address';
import { whileShown } from './while-shown';

/**
 * Whether the page, or the part of one, that has called it in its constructor may still lead on: it
 * has not ended, and the client is at it and on the way nowhere, not even to the same page anew.
 */
export function whileHere(): Signal<boolean> {
  const isShown = whileShown();
  const isAtAddress = atAddress();
  const { currentNavigation } = inject(Router);
  // The address is no signal: it changes on the way.
  return computed(() => !currentNavigation() && isShown() && isAtAddress());
}
