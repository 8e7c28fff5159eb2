import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, filter, Observable, of, skip } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { ProductLayoutBaseMobileComponent } from '@bank/products/widgets/product-page/product-layout-base';
import { CardManagerService, CardNotFoundText } from '../card-manager.service';
import { CardInfoViewModel } from '../model/card-info-view-model';

/** What the pages of a card share: the card of the address, read again after it was renamed. */
@Directive()
export abstract class CardPageBase extends ProductLayoutBaseMobileComponent<CardInfoViewModel> {
  protected readonly manager = inject(CardManagerService);
  protected readonly notFound = CardNotFoundText;
  protected readonly failed = 'Не удалось загрузить карту';

  constructor() {
    super();
    this.manager.reinitializeCard
      .pipe(skip(1), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => {
        this.initialize(true).subscribe({
          complete: () => this.manager.reinitializeCard.next(false),
        });
      });
  }

  protected getProduct(id: string, _force: boolean): Observable<CardInfoViewModel | undefined> {
    return this.manager.getProduct(id).pipe(
      catchError((error: HttpError) => {
        if (error.ErrorText === CardNotFoundText) return of(undefined);
        throw error;
      }),
    );
  }
}
