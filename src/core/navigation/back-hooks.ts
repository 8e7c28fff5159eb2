import { DestroyRef, inject, Service } from '@angular/core';
import {
  ActivatedRoute,
  ActivatedRouteSnapshot,
  Router,
  RouteReuseStrategy,
} from '@angular/router';
import { Observable } from 'rxjs';

/** Decides about a step back: true lets it happen, false keeps the client on the page. */
export type BackHook = () => Observable<boolean>;

/** The pages that decide about steps back by themselves. */
@Service()
export class BackHooks {
  private readonly _router = inject(Router);
  private readonly _strategy = inject(RouteReuseStrategy);
  private readonly _hooks = new Map<BackHook, ActivatedRoute>();

  /** The hook of the page that the client sees, the innermost first. */
  current(): BackHook | undefined {
    const hooks = [...this._hooks].reverse();
    let route: ActivatedRouteSnapshot | null = this._router.routerState.snapshot.root;
    while (route?.firstChild) route = route.firstChild;
    for (; route; route = route.parent) {
      const shown = route;
      const found = hooks.find(([, page]) => this._strategy.shouldReuseRoute(shown, page.snapshot));
      if (found) return found[0];
    }
    return undefined;
  }

  add(page: ActivatedRoute, hook: BackHook): () => void {
    this._hooks.set(hook, page);
    return () => this._hooks.delete(hook);
  }
}

/** Lets a page decide about each step back from it, called in its constructor. */
export function onBack(hook: BackHook): void {
  inject(DestroyRef).onDestroy(inject(BackHooks).add(inject(ActivatedRoute), hook));
}
