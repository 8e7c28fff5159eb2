import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, Observable, of, switchMap } from 'rxjs';
import { findById } from '@bank/products/model/same-id';
import { ProductLayoutBaseMobileComponent } from '@bank/products/widgets/product-page/product-layout-base';
import { AccountService } from '../account.service';
import { AccountInfoViewModel } from '../model/account-info-view-model';
import { AccountModel } from '../model/account-model';

/**
 * What the pages of an account share: the account of the address, out of the client's list. None
 * waits for the list of cards, or fails with it.
 */
@Directive()
export abstract class AccountPageBase extends ProductLayoutBaseMobileComponent<AccountInfoViewModel> {
  protected readonly accounts = inject(AccountService);

  constructor() {
    super();
    this.accounts.changeAccountEvent
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.initialize(true));
  }

  protected getProduct(id: string): Observable<AccountInfoViewModel | undefined> {
    return this.accounts.getAccountsWithoutCards().pipe(
      switchMap((accounts) => {
        this.productList.set(accounts);
        const account = findById(accounts, id);
        return account ? this.complete(account) : of(undefined);
      }),
      map((account) => account && new AccountInfoViewModel(account)),
    );
  }

  /** Adds what this page needs beyond the list. */
  protected complete(account: AccountModel): Observable<AccountModel> {
    return of(account);
  }
}
