import { computed, inject, Signal } from '@angular/core';
import { Router } from '@angular/router';
import { onDisplay } from './on-display';
import { whileShown } from './while-shown';

/**
 * Whether the client is at the page that has called it in its constructor. `whileShown` alone says
 * yes until the page's transition has ended, when the client is long elsewhere.
 */
export function whileHere(): Signal<boolean> {
  const isShown = whileShown();
  const isOnDisplay = onDisplay();
  const { currentNavigation } = inject(Router);
  return computed(() => {
    // It changes with every beginning and end of a navigation, well or not.
    currentNavigation();
    return isShown() && isOnDisplay();
  });
}
