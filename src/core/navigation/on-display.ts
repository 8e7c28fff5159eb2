import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** An address without its query and fragment. */
export const pathOf = (url: string): string => url.split(/[?#]/)[0];

/**
 * Whether the router is at the page that has called it in its constructor, or in that of a part of
 * it: pages live on beneath others and hear the same streams. Unlike `whileShown`, it says no as soon
 * as the client goes elsewhere, and is no signal.
 */
export function onDisplay(): () => boolean {
  const router = inject(Router);
  const own = pathOf(router.url);
  return () => pathOf(router.url) === own;
}
