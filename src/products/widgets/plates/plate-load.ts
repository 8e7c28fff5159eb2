import { computed, DOCUMENT, effect, ElementRef, inject, Signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, map, merge, Observable, skipUntil } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { ProductModel } from '@bank/core/products/product-model';
import { HttpError } from '@bank/core/requests/http-error';
import { Load } from '@bank/ui-kit/load/load';
import { BalanceInfo } from '../../model/balance-info';
import { ProductCache } from '../../product-cache';

/**
 * What a plate reads for its product: again whenever products have changed or the client comes back
 * to its page, and behind the spinner for another product. Made in an injection context.
 */
export function plateLoad<Model extends ProductModel, Figures>(
  model: Signal<Model>,
  read: (model: Model) => Observable<Figures>,
): Load<Figures> {
  const load = new Load(() => read(model()));
  let shown: Model | undefined;
  effect(() => {
    const before = shown;
    shown = model();
    if (shown.Id === before?.Id) load.load();
    else load.loadAnew();
  });
  merge(
    inject(ProductCache).OnReloadStorage$,
    inject(GlobalEventService).onResetStorage(),
    returnsToPage(),
  )
    .pipe(takeUntilDestroyed())
    .subscribe(() => shown && load.load());
  return load;
}

/** The view model of a plate's product, built anew for each model given. */
export function viewOf<Model, View>(
  model: Signal<Model>,
  ViewModel: new (model: Model) => View,
): Signal<View> {
  return computed(() => {
    const given = model();
    return untracked(() => new ViewModel(given));
  });
}

/** A balance without amounts is a failure here. */
export function readBalance(
  cache: ProductCache,
  account: string,
  currency: string,
): Observable<BalanceInfo> {
  return cache.getBalanceInfo(account, currency).pipe(
    map((answer) => {
      if (typeof answer === 'object') return answer;
      throw HttpError.create(answer);
    }),
  );
}

/** The toolkit tells a page's own element of its comings and goings; these events don't bubble. */
function returnsToPage(): Observable<Event> {
  const [document, plate] = [inject(DOCUMENT), inject<ElementRef<Node>>(ElementRef).nativeElement];
  const ofOwnPage = (name: string): Observable<Event> =>
    fromEvent(document, name, { capture: true }).pipe(
      filter(({ target }) => (target as Node).contains(plate)),
    );
  return ofOwnPage('ionViewWillEnter').pipe(skipUntil(ofOwnPage('ionViewWillLeave')));
}
