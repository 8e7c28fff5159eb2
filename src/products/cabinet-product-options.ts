/*
 * Answers the pickers' questions about products: the kind of an option, the name behind an account
 * number and the balance. Names come from the account and deposit services, while balances and the
 * signal of their renewal come from the product cache.
 */
import { inject, Service } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { DepositService } from '@bank/accounts-deposits/deposit.service';
import { AccountModel } from '@bank/accounts-deposits/model/account-model';
import { DepositModel } from '@bank/accounts-deposits/model/deposit-model';
import { CardModel } from '@bank/cards/model/card-model';
import { ProductBalance } from '@bank/core/products/product-balance';
import { orElse } from '@bank/core/reactive/or-else';
import { ProductKind, ProductOptions } from '@bank/forms/pickers/product-options';
import { CreditModel } from '@bank/loans/model/credit-model';
import { balanceOf } from './model/balance-info';
import { ProductCache } from './product-cache';

/** Tells the pickers what the client's products are and hold. */
@Service()
export class CabinetProductOptions extends ProductOptions {
  private readonly _accounts = inject(AccountService);
  private readonly _deposits = inject(DepositService);
  private readonly _cache = inject(ProductCache);
  /**
   * Reads the cache while the fields are being set up, so it must stay below the injected cache.
   */
  readonly balancesRenewed$ = this._cache.balancesRenewed$;

  /**
   * The kind is told by class, so a plain object with the same fields gives null.
   */
  kindOf(option: object): ProductKind | null {
    if (option instanceof AccountModel) return 'account';
    if (option instanceof DepositModel) return 'deposit';
    if (option instanceof CardModel) return 'card';
    return option instanceof CreditModel ? 'loan' : null;
  }

  nameOf(accountNumber: string): Observable<string | undefined> {
    const account$ = this._accounts
      .getAccountsWithoutCards()
      .pipe(map((accounts) => accounts.find(({ Number }) => Number === accountNumber)?.Title));
    // A deposit is found by either of its two numbers, and its contract number is preferred to its
    // title.
    const deposit$ = this._deposits.getDeposits().pipe(
      map((deposits) =>
        deposits.find(({ AccountNo, Number }) => [AccountNo, Number].includes(accountNumber)),
      ),
      map((deposit) => deposit && (deposit.ContractNo || deposit.Title)),
    );
    // Accounts go first. The deposits are subscribed to only when no account matched or the
    // matching one has an empty title.
    return account$.pipe(
      orElse(undefined),
      switchMap((name) => (name ? of(name) : deposit$.pipe(orElse(undefined)))),
    );
  }

  /**
   * A failed answer has no amounts, so the three sums are undefined while the currency is still
   * the one asked for. The main balance is the available one.
   */
  getBalanceInfo(accountNumber: string, currency: string): Observable<ProductBalance> {
    return this._cache.getBalanceInfo(accountNumber, currency).pipe(
      map(balanceOf),
      map(({ AvailableBalance, LedgerBalance }) => ({
        Currency: currency,
        Balance: AvailableBalance,
        AvailableBalance,
        LedgerBalance,
      })),
    );
  }
}
