import { inject } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { catchError, EMPTY, merge, mergeAll, mergeMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { CardService } from '@bank/cards/card.service';
import { ProductCache } from '@bank/products/product-cache';

/**
 * Sends the main page's questions before the page is drawn, so that the bank answers meanwhile.
 * The widgets join them, and tell the client of a failure. It turns nobody away.
 */
export const askAhead: CanActivateFn = () => {
  const cache = inject(ProductCache);
  const balances$ = inject(AccountService)
    .getAccountsWithoutCards()
    .pipe(
      mergeAll(),
      mergeMap(({ Id, Currency }) => cache.getBalanceInfo(Id, Currency)),
    );
  merge(balances$, inject(CardService).getCards())
    .pipe(catchError(() => EMPTY))
    .subscribe();
  return true;
};
