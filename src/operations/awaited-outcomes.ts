import { ComponentRef, effect, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { log } from '@bank/core/diagnostics/log';
import { MessageDialog, ModalService } from '@bank/core/modal/modal.service';
import { StorageService } from '@bank/core/storage/storage.service';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { onceBack } from './once-back';

const CUT_OFF = 'orderCutOff';
/** Said also of an order that still waited for its code, so it does not call the outcome unknown. */
const ReloadedTitle = 'Страница обновилась во время операции';
const EndedTitle = 'Приложение закрылось во время операции';
const CutOffText = 'Проверьте, выполнена ли операция, прежде чем повторить.';

/**
 * Orders whose outcome the client has not read yet. A mark of them outlasts a reload, and the end of
 * a phone's application, after which a form comes up as if nothing had been sent: the next run tells.
 */
@Service()
export class AwaitedOutcomes {
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  /** A phone ends the application without a word to it, and its session storage goes, too. */
  private readonly _preferences = inject(PhonePreferences);
  private readonly _session = new StorageService();
  private readonly _awaited = new Set<object>();

  constructor() {
    // Both are asked before the first order of this run sets its own mark.
    const wasReloaded = !!this._session.getValue(CUT_OFF);
    this._preferences
      .get(CUT_OFF)
      .then((mark) => {
        if (!wasReloaded && mark === null) return;
        const title = this._isPhone ? EndedTitle : ReloadedTitle;
        this.tell(CutOffText, title, this._router.url.startsWith('/pincode'));
      })
      .catch(log);
  }

  add(...orders: object[]): void {
    for (const order of orders) this._awaited.add(order);
    this._session.setValue(CUT_OFF, true);
    this._preferences.set(CUT_OFF, 'true').catch(log);
  }

  delete(...orders: object[]): void {
    const hadSome = this._awaited.size > 0;
    for (const order of orders) this._awaited.delete(order);
    if (!hadSome || this._awaited.size) return;
    this._session.reset(CUT_OFF);
    this._preferences.remove(CUT_OFF).catch(log);
  }

  /** The client reads that the bank has refused. Of several orders, others may still be under way. */
  refused(): void {
    if (this._awaited.size === 1) this.delete(...this._awaited);
  }

  /** Keeps the mark until the client closes this message, or another one takes its place. */
  untilRead(message: ComponentRef<MessageDialog>): void {
    this.add(message);
    // At once: a phone may end the application right after the tap, and the next run would tell again.
    effect(() => message.instance.opened || this.delete(message), { injector: message.injector });
    message.onDestroy(() => this.delete(message));
  }

  /** Tells of an order at once, or when the client is back after the end of the session. */
  tell(text: string, title: string, onReturn = true): void {
    const order = {};
    this.add(order);
    const show = (): void => {
      const message = this._modals.showInfo(text, title);
      if (message) this.untilRead(message);
      this.delete(order);
    };
    if (onReturn) onceBack(this._router, show);
    else show();
  }
}
