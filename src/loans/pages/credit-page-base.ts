import { Directive, inject } from '@angular/core';
import { filter, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { orElse } from '@bank/core/reactive/or-else';
import { findById } from '@bank/products/model/same-id';
import { ProductLayoutBaseMobileComponent } from '@bank/products/widgets/product-page/product-layout-base';
import { CreditService } from '../credit.service';
import { CreditViewModel } from '../model/credit-view-model';

/** A page of one loan or credit card: it comes with its details and the account that repays it. */
@Directive()
export abstract class CreditPageBase extends ProductLayoutBaseMobileComponent<CreditViewModel> {
  protected readonly credits = inject(CreditService);
  private readonly _accounts = inject(AccountService);

  /** A loan is shown without its cards, and must not wait for them or fail with them. */
  protected getProduct(id: string): Observable<CreditViewModel | undefined> {
    // The account only adds a link: what is owed is shown without it, too.
    const accounts$ = this._accounts.getAccountsWithoutCards().pipe(orElse([]));
    return forkJoin([this.credits.getCreditsWithoutCards(), accounts$]).pipe(
      switchMap(([credits, accounts]) => {
        const model = findById(credits, id);
        if (!model) return of(undefined);
        model.setAccount(accounts.find(({ Number }) => Number === model.Number));
        return this.credits.getKeptCreditInfo(model.CreditId).pipe(
          filter((detail) => !!detail),
          map((detail) => {
            const credit = new CreditViewModel(model);
            credit.setCreditInfo(detail, true);
            return credit;
          }),
        );
      }),
    );
  }
}
