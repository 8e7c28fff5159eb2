import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';

/** In session storage: the page was left while an order was under way. */
const CUT_OFF = 'orderCutOff';
/** Said also of an order that still waited for its code, so it does not call the outcome unknown. */
const CutOffTitle = 'Страница обновилась во время операции';
const CutOffText = 'Проверьте, выполнена ли операция, прежде чем повторить.';

/**
 * Tells of an order whose answer a reload has cut off: the form comes up again as if nothing had
 * been sent. Called in an injection context by whoever sends the orders of forms that move money.
 */
export function tellOfCutOffOrder(isSending: () => boolean): void {
  const modals = inject(ModalService);
  fromEvent(window, 'pagehide')
    .pipe(
      filter(() => isSending()),
      takeUntilDestroyed(),
    )
    .subscribe(() => sessionStorage.setItem(CUT_OFF, 'true'));
  // A page that the browser brings back alive hears the answer itself.
  fromEvent(window, 'pageshow')
    .pipe(takeUntilDestroyed())
    .subscribe(() => sessionStorage.removeItem(CUT_OFF));
  if (!sessionStorage.getItem(CUT_OFF)) return;
  sessionStorage.removeItem(CUT_OFF);
  // A turn later: the form that asks for its manager is still being drawn.
  setTimeout(() => modals.showInfo(CutOffText, CutOffTitle));
}
