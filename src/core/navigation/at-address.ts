import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { pathOf } from './on-display';

/**
 * Like `onDisplay`, but it also says yes while the client is still on the way elsewhere: that way may
 * fail, or another tap take its place.
 */
export function atAddress(): () => boolean {
  const router = inject(Router);
  const own = pathOf(router.url);
  return () => pathOf(router.url) === own;
}
