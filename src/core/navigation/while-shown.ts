import { DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';

/**
 * Whether the page is the one on the screen: it lives on unseen beneath others, and an order's answer
 * may come after it has gone. Made in the page's constructor; for a service the answer is always yes.
 * A page counts as shown until its transition has ended, so that what it shows may be forgotten then.
 */
export function whileShown(): Signal<boolean> {
  const page = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  const isShown = signal(true);
  page?.addEventListener('ionViewWillEnter', () => isShown.set(true));
  page?.addEventListener('ionViewDidLeave', () => isShown.set(false));
  inject(DestroyRef).onDestroy(() => isShown.set(false));
  return isShown.asReadonly();
}
