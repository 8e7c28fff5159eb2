import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { catchError, defer, EMPTY, filter, Observable, throwError } from 'rxjs';
import { pathOf } from '@bank/core/navigation/on-display';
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
    const router = inject(Router);
    router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationStart && pathOf(event.url) !== pathOf(router.url)) {
        this._departures++;
      }
    });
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
