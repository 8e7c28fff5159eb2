import { inject, Service } from '@angular/core';
import { CanActivateFn } from '@angular/router';
import { AsyncSubject, catchError, EMPTY, endWith, merge, mergeAll, mergeMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { CardService } from '@bank/cards/card.service';
import { ProductCache } from '@bank/products/product-cache';

/** The main page's questions about the client's money. */
@Service()
export class MoneyQuestions {
  private readonly _cache = inject(ProductCache);
  private readonly _accounts = inject(AccountService);
  private readonly _cards = inject(CardService);

  /** Tells once that the latest questions have come to an end, well or not. */
  ended$ = new AsyncSubject<unknown>();
  /** The same for the list of accounts, whose balances may be later. */
  accounts$ = new AsyncSubject<unknown>();

  ask(): void {
    this.accounts$ = new AsyncSubject();
    const accounts$ = this._accounts.getAccountsWithoutCards();
    accounts$
      .pipe(
        catchError(() => EMPTY),
        endWith(null),
      )
      .subscribe(this.accounts$);
    const balances$ = accounts$.pipe(
      mergeAll(),
      mergeMap(({ Id, Currency }) => this._cache.getBalanceInfo(Id, Currency)),
    );
    this.ended$ = new AsyncSubject();
    merge(balances$, this._cards.getCards())
      .pipe(
        catchError(() => EMPTY),
        endWith(null),
      )
      .subscribe(this.ended$);
  }
}

/**
 * Sends the main page's questions before the page is drawn, so that the bank answers meanwhile.
 * The widgets join them, and tell the client of a failure. It turns nobody away.
 */
export const askAhead: CanActivateFn = () => {
  inject(MoneyQuestions).ask();
  return true;
};
