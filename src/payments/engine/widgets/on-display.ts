import { inject } from '@angular/core';
import { Router } from '@angular/router';

export const pathOf = (url: string): string => url.split(/[?#]/)[0];

/** Pages live on beneath others and hear the same streams. Called in the constructor of a page or a part of it. */
export function onDisplay(): () => boolean {
  const router = inject(Router);
  const own = pathOf(router.url);
  return () => pathOf(router.url) === own;
}
