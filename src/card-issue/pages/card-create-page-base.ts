import { DestroyRef, Directive, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NEVER, Observable, of, switchMap, throwError } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { CardCreateService } from '../card-create.service';
import { CardOrderProduct } from '../model/card-order-product';

/** What the pages of an order share: their product, and the way out of a page that has nothing to show. */
@Directive()
export abstract class CardCreatePageBase {
  protected readonly service = inject(CardCreateService);
  protected readonly modals = inject(ModalService);
  protected readonly router = inject(Router);
  protected readonly destroyed = inject(DestroyRef);
  protected readonly isOnDisplay = onDisplay();
  protected readonly route = inject(ActivatedRoute);
  private readonly _back = inject(GoBackEventService);

  /** The product that the address names. */
  protected readProduct(): Observable<CardOrderProduct> {
    return this.service
      .findProduct(this.route.snapshot.paramMap.get('id') ?? '')
      .pipe(
        switchMap((product) =>
          product ? of(product) : this.stepBack('Информация по карте не найдена'),
        ),
      );
  }

  /** Steps back and says why. An answer that comes once the page has been left is a failure like any other. */
  protected stepBack(text: string): Observable<never> {
    const error = HttpError.create(text, 1);
    if (!this.isOnDisplay()) return throwError(() => error);
    this._back.leave();
    this.modals.showError(error);
    return NEVER;
  }
}
