import { DestroyRef, effect, inject, Injector, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';

/** In session storage, on a phone among its preferences: an order was under way as the page went. */
export const CUT_OFF = 'orderCutOff';
/** Said also of an order that still waited for its code, so it does not call the outcome unknown. */
const CutOffTitle = 'Страница обновилась во время операции';
const EndedTitle = 'Приложение закрылось во время операции';
const CutOffText = 'Проверьте, выполнена ли операция, прежде чем повторить.';

/**
 * Tells of an order whose answer a reload, or the end of a phone's application, has cut off: the form
 * comes up again as if nothing had been sent. Called in an injection context by whoever sends the
 * orders of forms that move money.
 */
export function tellOfCutOffOrder(isSending: () => boolean): void {
  if (inject(DeviceFacts).isPhone) return inject(OrdersOnPhone).follow(isSending);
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

/**
 * A phone, or its owner, ends the application without a word to it, and session storage goes too. So
 * the mark stands for as long as an order is under way, and the next run finds it.
 */
@Service()
class OrdersOnPhone {
  private readonly _preferences = inject(PhonePreferences);
  private readonly _injector = inject(Injector);

  constructor() {
    const modals = inject(ModalService);
    // Asked for before the first order of this run sets its own.
    this._preferences
      .get(CUT_OFF)
      .then((mark) => {
        if (mark === null) return;
        this._remove();
        modals.showInfo(CutOffText, EndedTitle);
      })
      .catch(log);
  }

  /** To be called in an injection context. */
  follow(isSending: () => boolean): void {
    const marking = effect(
      (onCleanup) => {
        if (!isSending()) return;
        this._preferences.set(CUT_OFF, 'true').catch(log);
        onCleanup(() => this._remove());
      },
      // Not the caller's: an effect of a page rests while another page is shown.
      { injector: this._injector, manualCleanup: true },
    );
    inject(DestroyRef).onDestroy(() => marking.destroy());
  }

  private _remove(): void {
    this._preferences.remove(CUT_OFF).catch(log);
  }
}
