import { inject, Service } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { AsyncSubject, catchError, EMPTY, endWith, merge, mergeMap, Observable } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { CardService } from '@bank/cards/card.service';
import { ProductCache } from '@bank/products/product-cache';

/** The main page's questions about the client's money. */
@Service()
export class MoneyQuestions {
  private readonly _cache = inject(ProductCache);
  private readonly _accounts = inject(AccountService);
  private readonly _cards = inject(CardService);

  /** Tells once that the list of accounts has come, or will not. */
  accounts$: Observable<unknown> = new AsyncSubject();
  /** The same for everything: the list, each account's balance, and the cards. */
  ended$: Observable<unknown> = new AsyncSubject();

  ask(): void {
    const accounts$ = this._accounts.getAccountsWithoutCards();
    const balances$ = accounts$.pipe(
      mergeMap((accounts) =>
        merge(...accounts.map(({ Id, Currency }) => this._cache.getBalanceInfo(Id, Currency))),
      ),
    );
    this.accounts$ = endOf(accounts$);
    this.ended$ = endOf(merge(balances$, this._cards.getCards()));
  }
}

/** Asks at once. Tells whoever listens, also later, when the answer has come or failed. */
function endOf(question$: Observable<unknown>): Observable<unknown> {
  const end = new AsyncSubject<unknown>();
  question$
    .pipe(
      catchError(() => EMPTY),
      endWith(null),
    )
    .subscribe(end);
  return end;
}

/**
 * Sends the main page's questions before the page is drawn, so that the bank answers meanwhile.
 * The widgets join them, and tell the client of a failure. It turns nobody away.
 */
export const askAhead: CanActivateFn = () => {
  inject(MoneyQuestions).ask();
  return true;
};
