import {
  computed,
  DestroyRef,
  effect,
  EnvironmentInjector,
  inject,
  Injector,
  Service,
  signal,
} from '@angular/core';
import {
  ActivatedRoute,
  ActivatedRouteSnapshot,
  Router,
  RouteReuseStrategy,
} from '@angular/router';
import { isObservable, Observable, of, Subscription, take, takeUntil } from 'rxjs';
import { log } from '../diagnostics/log';
import { BrowserBack } from './browser-back';
import { GoBackEventService } from './go-back-event.service';

/** Decides about a step back: true lets it happen; false, or no answer, keeps the client on the page. */
export type BackHook = () => boolean | Observable<boolean>;

interface HookedPage {
  route: ActivatedRoute;
  hook: BackHook;
  /** What the page's arrow does. */
  goBack(): void;
}

/** The pages that decide about steps back by themselves. */
@Service()
export class BackHooks {
  private readonly _router = inject(Router);
  private readonly _strategy = inject(RouteReuseStrategy);
  private readonly _pages = signal<readonly HookedPage[]>([]);
  private _question?: Subscription;

  /** Of the page that the client sees, the innermost. */
  private readonly _shown = computed(() => {
    // The router's state is no signal; it changes with this one.
    this._router.lastSuccessfulNavigation();
    const pages = this._pages();
    let route: ActivatedRouteSnapshot | null = this._router.routerState.snapshot.root;
    while (route?.firstChild) route = route.firstChild;
    for (; route; route = route.parent) {
      const shown = route;
      const found = pages.findLast((page) =>
        this._strategy.shouldReuseRoute(shown, page.route.snapshot),
      );
      if (found) return found;
    }
    return undefined;
  });

  constructor() {
    const browser = inject(BrowserBack);
    const injector = inject(EnvironmentInjector);
    // The swipe's code is fetched for the first page that needs it.
    let wasHooked = false;
    effect(() => {
      const page = this._shown();
      const goBack = page && (() => page.goBack());
      browser.handOverTo(goBack);
      wasHooked ||= !!page;
      if (!wasHooked) return;
      import('./swipe-back').then(({ SwipeBack }) => {
        if (!injector.destroyed) injector.get(SwipeBack).handOverTo(goBack);
      }, log);
    });
  }

  current(): BackHook | undefined {
    return this._shown()?.hook;
  }

  /** Leaves, unless the page that the client sees says no, or has been left before it answers. */
  ask(leave: () => void): void {
    this._question?.unsubscribe();
    const answer = this.current()?.() ?? true;
    this._question = (isObservable(answer) ? answer : of(answer))
      .pipe(take(1), takeUntil(this._router.events))
      .subscribe((mayLeave) => mayLeave && leave());
  }

  add(page: HookedPage): () => void {
    this._pages.update((pages) => [...pages, page]);
    return () => this._pages.update((pages) => pages.filter((other) => other !== page));
  }
}

/**
 * Lets a page, or a part of it, decide about each step back: by the arrow, the phone's button, the
 * browser's Back or the swipe. Called in its constructor. A navigation by the page itself is not asked about.
 */
export function onBack(hook: BackHook): void {
  const injector = inject(Injector);
  const goBack = () => injector.get(GoBackEventService).goBack();
  inject(DestroyRef).onDestroy(
    inject(BackHooks).add({ route: inject(ActivatedRoute), hook, goBack }),
  );
}
