import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRouteSnapshot, NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, fromEvent, map, tap } from 'rxjs';
import { isInCabinet } from '@bank/core/navigation/in-cabinet';
import { Tracker } from '@bank/core/statistics/tracker';

/** Tells the statistics which pages of the cabinet are seen, and which links lead out of them. Never a query or a product's number. */
export function reportPageViews(): void {
  const router = inject(Router);
  const tracker = inject(Tracker);
  const document = inject(DOCUMENT);

  router.events
    .pipe(
      filter((event) => event instanceof NavigationEnd),
      tap(() => (tracker.page = patternOf(router.routerState.snapshot.root))),
      map((event) => event.urlAfterRedirects.split(/[?#;]/)[0]),
      distinctUntilChanged(),
      filter(isInCabinet),
      takeUntilDestroyed(),
    )
    .subscribe(() => tracker.trackPageView(tracker.page, document.title));

  fromEvent(document, 'click', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => {
      const link = target instanceof Element && target.closest('a[href^="http"]');
      if (!(link instanceof HTMLAnchorElement) || link.origin === location.origin) return;
      if (isInCabinet(router.url)) tracker.trackLink(link.origin + link.pathname);
    });
}

/** The address as its routes spell it: "/cabinet/main/account/:id". */
function patternOf({ url, routeConfig, firstChild }: ActivatedRouteSnapshot): string {
  const own = url.length ? `/${routeConfig?.path ?? '**'}` : '';
  return own + (firstChild ? patternOf(firstChild) : '');
}
