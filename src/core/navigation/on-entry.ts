import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { pathOf } from './on-display';

/**
 * Calls back at once with what the page was opened with, and again whenever the living page is
 * entered with a navigation state or another query. A step back brings neither: the page keeps what
 * it had. For a page's constructor.
 */
export function onEntry<State extends object>(
  enter: (state: Partial<State>, route: ActivatedRoute) => void,
): void {
  const router = inject(Router);
  const route = inject(ActivatedRoute);
  const first = router.currentNavigation() ?? router.lastSuccessfulNavigation();
  const path = pathOf(first?.finalUrl ? router.serializeUrl(first.finalUrl) : router.url);
  let query = JSON.stringify(route.snapshot.queryParams);
  enter((first?.extras.state ?? {}) as Partial<State>, route);

  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      filter(({ id, urlAfterRedirects }) => id !== first?.id && pathOf(urlAfterRedirects) === path),
      takeUntilDestroyed(),
    )
    .subscribe(() => {
      const { extras, trigger } =
        router.currentNavigation() ?? router.lastSuccessfulNavigation() ?? {};
      let shown = router.routerState.root;
      while (shown.firstChild) shown = shown.firstChild;
      const newQuery = JSON.stringify(shown.snapshot.queryParams);
      const hasState = !!Object.keys(extras?.state ?? {}).length;
      if (trigger === 'popstate' || !(hasState || (newQuery !== query && newQuery !== '{}')))
        return;
      query = newQuery;
      enter((extras?.state ?? {}) as Partial<State>, shown);
    });
}
