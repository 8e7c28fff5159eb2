import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * For a page whose steps replace each other in place: the result is called with each new step. What
 * had the focus has gone with the former one, so a screen reader goes on at the page's heading.
 */
export function stepFocus(): () => void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const injector = inject(Injector);
  const toHeading = (): void => {
    const { activeElement, body } = document;
    if (activeElement && activeElement !== body) return;
    const heading = host.closest('.ion-page')?.querySelector('h1');
    heading?.setAttribute('tabindex', '-1');
    heading?.focus({ preventScroll: true });
  };
  return () => afterNextRender(toHeading, { injector });
}
