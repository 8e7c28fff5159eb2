import { computed, Signal, untracked } from '@angular/core';
import { map, Observable } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { BalanceInfo } from '../../model/balance-info';
import { ProductCache } from '../../product-cache';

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
