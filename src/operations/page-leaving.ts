import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, defer, EMPTY, filter, Observable, throwError } from 'rxjs';
import { pageLeft } from '@bank/core/navigation/until-page-left';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';

/**
 * A code dialog names no sum and no payee. Over another page it would have the client confirm what
 * they have walked away from, and take it for what they see.
 */
@Service()
export class PageLeaving {
  private readonly _toasts = inject(ToastsService);
  private _departures = 0;

  constructor() {
    pageLeft()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._departures++);
  }

  /**
   * Called as an order starts. The function that it gives is asked when the dialog is due: it says
   * whether the page has been left since, and tells the client then that the order is off, or what
   * else has become of it.
   */
  watch(text = 'Операция не выполнена: она не подтверждена'): () => boolean {
    const before = this._departures;
    return () => {
      if (this._departures === before) return false;
      this._toasts.showOutcomeToast(text);
      return true;
    };
  }

  /** For the read that comes before an order's own dialog: once the page has been left, it just ends. */
  unlessLeft<Answer>(read: Observable<Answer>): Observable<Answer> {
    return defer(() => {
      const isCalledOff = this.watch();
      return read.pipe(
        filter(() => !isCalledOff()),
        catchError((error: unknown) => (isCalledOff() ? EMPTY : throwError(() => error))),
      );
    });
  }
}
