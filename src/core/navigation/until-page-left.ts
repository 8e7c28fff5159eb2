import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, MonoTypeOperatorFunction, takeUntil } from 'rxjs';
import { pathOf } from './on-display';

/**
 * Gives, in an injection context, an operator that drops answers once the client goes to another
 * page: what they bring must not open there, and this page outlives the step that leaves it.
 */
export function untilPageLeft(): <T>() => MonoTypeOperatorFunction<T> {
  const router = inject(Router);
  const left$ = router.events.pipe(
    filter((event) => event instanceof NavigationStart && pathOf(event.url) !== pathOf(router.url)),
  );
  return () => takeUntil(left$);
}
