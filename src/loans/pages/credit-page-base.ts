import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, map, Observable, of, switchMap } from 'rxjs';
import { AccountService } from '@bank/accounts-deposits/account.service';
import { findById } from '@bank/products/model/same-id';
import { ProductCache } from '@bank/products/product-cache';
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
    return this.credits.getCreditsWithoutCards().pipe(
      switchMap((credits) => {
        const model = findById(credits, id);
        if (!model) return of(undefined);
        return this.credits.getKeptCreditInfo(model.CreditId).pipe(
          filter((detail) => !!detail),
          map((detail) => {
            const credit = new CreditViewModel(model);
            credit.setCreditInfo(detail, true);
            this._linkAccount(credit);
            return credit;
          }),
        );
      }),
    );
  }

  /** For a page, from its constructor, that tells what is to be paid: a purchase or a payment elsewhere changes that. */
  protected followFigures(): void {
    inject(ProductCache)
      .OnReloadStorage$.pipe(takeUntilDestroyed())
      .subscribe(() => this.initialize());
  }

  /** The account only adds a link, and joins what is shown already. */
  private _linkAccount(credit: CreditViewModel): void {
    this._accounts
      .getAccountsWithoutCards()
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe({
        next: (accounts) =>
          credit.setAccount(accounts.find(({ Number }) => Number === credit.Model.Number)),
        error: () => undefined,
      });
  }
}
