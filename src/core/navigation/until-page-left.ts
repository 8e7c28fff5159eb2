import { inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, MonoTypeOperatorFunction, Observable, takeUntil } from 'rxjs';
import { pathOf } from './on-display';

/** Tells, in an injection context, each time that the client sets off for another page. */
export function pageLeft(): Observable<unknown> {
  const router = inject(Router);
  return router.events.pipe(
    filter((event) => event instanceof NavigationStart && pathOf(event.url) !== pathOf(router.url)),
  );
}

/**
 * Gives, in an injection context, an operator that drops answers once the client goes to another
 * page: what they bring must not open there, and this page outlives the step that leaves it.
 */
export function untilPageLeft(): <T>() => MonoTypeOperatorFunction<T> {
  const left$ = pageLeft();
  return () => takeUntil(left$);
}
