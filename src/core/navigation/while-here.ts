import { computed, inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map } from 'rxjs';
import { onDisplay } from './on-display';
import { whileShown } from './while-shown';

/**
 * Whether the client is at the page that has called it in its constructor. `whileShown` alone says
 * yes until the page's transition has ended, when the client is long elsewhere.
 */
export function whileHere(): Signal<boolean> {
  const isShown = whileShown();
  const isOnDisplay = onDisplay();
  const isAtAddress = toSignal(
    inject(Router).events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(() => isOnDisplay()),
    ),
    { initialValue: true },
  );
  return computed(() => isShown() && isAtAddress());
}
