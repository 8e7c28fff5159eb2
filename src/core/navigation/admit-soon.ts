import { inject, Injector, runInInjectionContext } from '@angular/core';
import { GuardResult, NavigationEnd, Router, UrlTree } from '@angular/router';
import { combineLatest, filter, map, merge, Observable, shareReplay, take } from 'rxjs';
import { timer } from 'rxjs';
import { RoutingState } from './routing-state';
import { wayEnd, whenStillHere } from './when-still-here';

/** For so many ms a tap waits for the bank's word on who may enter. */
const PATIENCE = 300;

/**
 * Gives, in an injection context, what a guard answers that has to ask the bank. When the verdict
 * takes its time, the page opens meanwhile and shows that it loads; the one to which a late refusal
 * leads then takes its place, if the client is still there.
 */
export function admitSoon(): (verdict$: Observable<GuardResult>) => Observable<GuardResult> {
  const router = inject(Router);
  const history = inject(RoutingState);
  const injector = inject(Injector);
  const opened$ = wayEnd(router).pipe(
    filter((event) => event instanceof NavigationEnd),
    map(() => runInInjectionContext(injector, whenStillHere)),
  );
  return (answer$) => {
    const verdict$ = answer$.pipe(take(1), shareReplay(1));
    return merge(verdict$, timer(PATIENCE).pipe(map(() => null))).pipe(
      take(1),
      map((verdict) => {
        if (verdict !== null) return verdict;
        combineLatest([verdict$, opened$]).subscribe(([late, ifStillHere]) => {
          if (late instanceof UrlTree) ifStillHere(() => history.replaceBy(late.toString()));
        });
        return true;
      }),
    );
  };
}
