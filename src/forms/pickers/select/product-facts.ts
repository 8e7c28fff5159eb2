import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { catchError, defer, filter, finalize, Observable, of, share, take, tap } from 'rxjs';
import { onMoneyMoved } from '@bank/core/events/money-moved';
import { onDisplay } from '@bank/core/navigation/on-display';
import { nameAmong } from '@bank/core/products/name-among';
import { ProductBalance } from '@bank/core/products/product-balance';
import { ProductOptions } from '../product-options';
import { SelectOption } from './select-field';

/** A balance: null while it is being fetched, absent when there is none or the lookup failed. */
export type Balance = number | null | undefined;

/** What pickers read of a product, or of a bank. */
export interface ProductOption extends SelectOption {
  Id?: string;
  /** "card", "credit-card", "credit", "account", "deposit" or "bank": chooses picture and row. */
  GroupName?: string;
  Title?: string;
  ProductTypeName?: string;
  ContractNo?: string;
  Number?: string;
  FormattedNumber?: string;
  /** A deposit's account; for a bank, a line to show under its name. */
  AccountNo?: string;
  Currency?: string;
  Balance?: Balance;
  AvailableBalance?: Balance;
  /** An account's; a deposit spells it `LegerBalance`. */
  LedgerBalance?: Balance;
  LegerBalance?: Balance;
  BalanceInfo$?: Observable<ProductBalance>;
  /** The part of the balance that has to stay, and the rest. */
  Limit?: number;
  BalanceWithoutLimit?: number;
  /** A bank's logo. */
  ImageSrc?: string;
}

/** How a list names its products: as the field that opened it does. */
export interface ProductFace {
  getTitle(option: ProductOption): string;
  getBalance(option: ProductOption): Balance;
}

/** The name of a list's row. */
export function titleAmong(
  options: readonly ProductOption[],
  option: ProductOption,
  face: ProductFace | undefined,
): string {
  const titles = options.map((one) => face?.getTitle(one));
  // A deposit's `Number` is the bank's own name for it, which no screen shows.
  return nameAmong(titles, face?.getTitle(option), option.AccountNo || option.Number);
}

/** Title and balance of every kind of product; made in a picker's injection context. */
export class ProductFacts implements ProductFace {
  /** Absent before sign-in, where there are no products to choose from. */
  private readonly _products = inject(ProductOptions, { optional: true });
  private _shown: readonly ProductOption[] = [];
  /** Money has moved since the balances were asked for. */
  private _isOutdated = false;

  constructor() {
    const isOnDisplay = onDisplay();
    onMoneyMoved(() => (this._isOutdated = true));
    this._products?.balancesRenewed$
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.lookUpBalances(this._shown));
    // Not at once: a form that has just been paid must not say that too little is left for it.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd && this._isOutdated && isOnDisplay()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.lookUpBalances(this._shown));
  }

  getTitle(option: ProductOption): string {
    const { ContractNo, Title, ProductTypeName } = option;
    return (this._isDeposit(option) ? ContractNo || Title : Title || ProductTypeName) ?? '';
  }

  /** A deposit that money goes to shows all that is on it, any other what can be taken. */
  getBalance(option: ProductOption, isTarget = false): Balance {
    if (option.GroupName === 'bank') return undefined;
    // A card's money is its account's, and nobody asks for it here: none is on its way.
    if (this._products?.kindOf(option) === 'card') return option.Balance ?? undefined;
    if (!this._isDeposit(option)) return option.Balance;
    return isTarget ? option.LegerBalance : option.AvailableBalance;
  }

  /**
   * Asks for the balances of the accounts and deposits, which then stand in the options themselves.
   * It does so again when the client comes back to the page after money has moved, or to the application.
   */
  lookUpBalances(options: Iterable<ProductOption>): void {
    this._isOutdated = false;
    this._shown = [...options];
    for (const option of this._shown) {
      const kind = this._products?.kindOf(option);
      if (kind === 'account') this._lookUp(option, option.Number, 'LedgerBalance');
      if (kind === 'deposit') this._lookUp(option, option.AccountNo, 'LegerBalance');
    }
  }

  private _lookUp(
    option: ProductOption,
    account: string | undefined,
    ledger: 'LedgerBalance' | 'LegerBalance',
  ): void {
    const products = this._products;
    if (!products || !account) return;
    const Currency = option.Currency ?? '';
    const replace = (from: Balance, to: Balance): void => {
      for (const field of ['Balance', 'AvailableBalance', ledger] as const) {
        if (option[field] === from) option[field] = to;
      }
    };
    option.BalanceInfo$ = defer(() => {
      replace(undefined, null);
      return products.getBalanceInfo(account, Currency);
    }).pipe(
      take(1),
      catchError(() => of<ProductBalance>({ Currency })),
      tap(({ AvailableBalance, LedgerBalance }) => {
        option.Balance = option.AvailableBalance = AvailableBalance;
        option[ledger] = LedgerBalance;
      }),
      // An end without an answer leaves no spinner behind.
      finalize(() => replace(null, undefined)),
      share(),
    );
    option.BalanceInfo$.subscribe();
  }

  private _isDeposit(option: ProductOption): boolean {
    return this._products?.kindOf(option) === 'deposit';
  }
}
