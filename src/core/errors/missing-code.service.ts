import { inject, Service } from '@angular/core';
import { catchError, defer, Observable } from 'rxjs';
import { ORDERS_UNDER_WAY } from '../events/orders-under-way';
import { ModalService } from '../modal/modal.service';
import { HttpError } from '../requests/http-error';

/** How the browsers word a script that `import()` could not fetch. */
export function isMissingCode(error: unknown): boolean {
  const origin = error instanceof HttpError ? error.OriginError : error;
  return (
    origin instanceof TypeError &&
    /dynamically imported|module script|MIME type/.test(origin.message)
  );
}

const MissingText = 'Проверьте подключение к интернету и попробуйте ещё раз.';

/**
 * Fetches a dialog that leads to an order. Without it nothing has been ordered: a raw error would
 * read as an unknown outcome.
 */
export const loadBeforeOrder = <Code>(load: () => Promise<Code>): Observable<Code> =>
  defer(load).pipe(
    catchError((origin: unknown) => {
      throw Object.assign(HttpError.create(MissingText), { OriginError: origin });
    }),
  );

/** Answers a tap whose code, loaded on first use, has not arrived. */
@Service()
export class MissingCode {
  private readonly _modals = inject(ModalService);
  private readonly _ordersUnderWay = inject(ORDERS_UNDER_WAY);
  private _wasTold = false;

  /**
   * Some browsers never ask again for a script that they once failed to get: the next try opens `url`
   * anew. True when there was only a message.
   */
  tell(url?: string): boolean {
    if (this._wasTold && this._openAnew(url)) return false;
    const message = this._modals.showError(MissingText);
    // There, the next try would cost a password that has been typed again.
    if (location.pathname === '/account/login') {
      message?.instance.close.subscribe(() => this._openAnew(url));
    }
    return (this._wasTold = true);
  }

  private _openAnew(url?: string): boolean {
    // A page that is opened anew would never learn an order's outcome.
    if (!navigator.onLine || this._ordersUnderWay.value) return false;
    if (url) location.assign(url);
    else location.reload();
    return true;
  }
}
