import { inject, untracked } from '@angular/core';
import { Router } from '@angular/router';

/** An address without its query and fragment. */
export const pathOf = (url: string): string => url.split(/[?#]/)[0];

/**
 * Whether the router is at the page that has called it in its constructor, or in that of a part of
 * it: pages live on beneath others and hear the same streams. Unlike `whileShown`, it says no as soon
 * as the client sets off for another page, whose code may take its time, and is no signal.
 */
export function onDisplay(): () => boolean {
  const router = inject(Router);
  const own = pathOf(router.url);
  return () => {
    const next = untracked(router.currentNavigation);
    const urls = [router.url, `${next?.finalUrl ?? next?.extractedUrl ?? own}`];
    return urls.every((url) => pathOf(url) === own);
  };
}
