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
 * leads then takes its place, if the client is still there, or on another page of the `section`
 * that the guard stands before.
 */
export function admitSoon(
  section?: string,
): (verdict$: Observable<GuardResult>) => Observable<GuardResult> {
  const router = inject(Router);
  const history = inject(RoutingState);
  const injector = inject(Injector);
  const isInSection = (url = '') => !!section && url.startsWith(section);
  const isHere = section ? () => isInSection(router.url) : undefined;
  const opened$ = wayEnd(router).pipe(
    filter((event) => event instanceof NavigationEnd),
    map(() => runInInjectionContext(injector, () => whenStillHere(isHere))),
  );
  const giveWayTo = (page: UrlTree): void => {
    let way: 'Forward' | 'Root' = 'Forward';
    // No step back may lead to the pages below, which would only ask the guard again.
    while (isInSection(history.getHistory().at(-2))) {
      history.popHistory();
      way = 'Root';
    }
    history.replaceBy(page.toString(), { way });
  };
  return (answer$) => {
    const verdict$ = answer$.pipe(take(1), shareReplay(1));
    return merge(verdict$, timer(PATIENCE).pipe(map(() => null))).pipe(
      take(1),
      map((verdict) => {
        if (verdict !== null) return verdict;
        combineLatest([verdict$, opened$]).subscribe(([late, ifStillHere]) => {
          if (late instanceof UrlTree) ifStillHere(() => giveWayTo(late));
        });
        return true;
      }),
    );
  };
}
