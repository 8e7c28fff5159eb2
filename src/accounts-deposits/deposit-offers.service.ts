import { inject, Service } from '@angular/core';
import { filter, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { orElse } from '@bank/core/reactive/or-else';
import { balanceOf } from '@bank/products/model/balance-info';
import { findById } from '@bank/products/model/same-id';
import { ProductCache } from '@bank/products/product-cache';
import { AccountService } from './account.service';
import { DepositService } from './deposit.service';
import { AccountModel } from './model/account-model';
import { DepositProductModel } from './model/deposit-product-model';

/** The deposits that the client may open, as the catalogue and the opening form need them. */
@Service()
export class DepositOffersService {
  private readonly _deposits = inject(DepositService);
  private readonly _accounts = inject(AccountService);
  private readonly _cache = inject(ProductCache);

  /** Ends without a value when the bank gives no list. */
  getOffers(): Observable<DepositProductModel[]> {
    return this._deposits.getDepositProducts().pipe(
      filter((descriptions) => !!descriptions),
      map((descriptions) => DepositProductModel.prepareData(descriptions)),
    );
  }

  /** Nothing when no product has this code. */
  getOffer(code: string | null): Observable<DepositProductModel | undefined> {
    return this.getOffers().pipe(map((products) => findById(products, code)));
  }

  /** Where new money earns more, the product learns how much of the client's money is old. */
  withClientMoney(product: DepositProductModel): Observable<DepositProductModel> {
    if (!product.hasOldMoney()) return of(product);
    return this._deposits.getDepositAllMoney(product.Id).pipe(
      map((money) => {
        product.setClientMoney(money);
        product.DescriptionIncome = money.DESCRIPTION ?? product.DescriptionIncome;
        return product;
      }),
    );
  }

  /** The accounts that money may leave, those that can pay for the product with their balances. */
  getSourceAccounts(product: DepositProductModel): Observable<AccountModel[]> {
    const withBalance = (account: AccountModel): Observable<AccountModel> =>
      this._cache.getBalanceInfo(account.Id, account.Currency).pipe(
        // One that stays silent holds up no other, and one that can't pay holds up nothing.
        orElse(undefined, product.isInCurrencyOf(account) ? undefined : 0),
        map((answer) => {
          account.Balance = account.AvailableBalance = balanceOf(answer).AvailableBalance;
          return account;
        }),
      );
    return this._accounts.getAccountsWithoutCards().pipe(
      map((accounts) => accounts.filter((account) => account.TransactonType.Outgoing)),
      switchMap((accounts) => (accounts.length ? forkJoin(accounts.map(withBalance)) : of([]))),
    );
  }
}
