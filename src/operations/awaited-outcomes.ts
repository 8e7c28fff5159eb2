import { ComponentRef, effect, inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, map, startWith } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { MessageDialog, ModalService } from '@bank/core/modal/modal.service';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { RequestService } from '@bank/core/requests/request.service';
import { digestOf } from '@bank/core/utils/digest-of';
import { DeviceFacts } from '@bank/device/device-facts';
import { PhonePreferences } from '@bank/device/phone-preferences';
import { isPinPage, onceBack } from './once-back';
import { TabMarks } from './tab-marks';

/** It stays for whoever comes next, who must not read there whose order it was. */
const markOf = (client: string): string => `orderCutOff_${digestOf(client, 2 ** 31 - 1)}`;
/** Said also of an order that still waited for its code, so it does not call the outcome unknown. */
const ReloadedTitle = 'Страница обновилась во время операции';
const EndedTitle = 'Приложение закрылось во время операции';
const CutOffText = 'Проверьте, выполнена ли операция, прежде чем повторить.';

/**
 * Orders whose outcome the client has not read yet. A mark of them outlasts a reload, the tab, and the
 * end of a phone's application, after which a form comes up as if nothing had been sent: the next run
 * tells, whether or not the session has survived.
 */
@Service()
export class AwaitedOutcomes {
  private readonly _modals = inject(ModalService);
  private readonly _router = inject(Router);
  private readonly _requests = inject(RequestService);
  private readonly _ends = inject(SessionEnds);
  private readonly _isPhone = inject(DeviceFacts).isPhone;
  /** A phone ends the application without a word to it, and what its web view stores may be lost. */
  private readonly _preferences = inject(PhonePreferences);
  private readonly _tabs = new TabMarks();
  private readonly _awaited = new Set<object>();

  /** The mark is the client's own: nobody else is told of the order, and she is, whenever she returns. */
  private _mark = markOf('');

  constructor() {
    this._router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        // On the way to a page, that page tells: it may be the one that asks for the PIN.
        startWith(...(this._router.currentNavigation() ? [] : [null])),
        filter(() => !isPinPage(this._router.url)),
        map(() => this._requests.CustomerId),
        distinctUntilChanged(),
        // An order of this run has set its own mark.
        filter((client) => !!client && !this._awaited.size),
      )
      .subscribe((client) => void this._tellOfFormerRun(markOf(client)).catch(log));
  }

  add(...orders: object[]): void {
    for (const order of orders) this._awaited.add(order);
    const { CustomerId } = this._requests;
    if (CustomerId) this._mark = markOf(CustomerId);
    if (this._isPhone) this._preferences.set(this._mark, 'true').catch(log);
    else this._tabs.set(this._mark);
  }

  delete(...orders: object[]): void {
    const hadSome = this._awaited.size > 0;
    for (const order of orders) this._awaited.delete(order);
    if (!hadSome || this._awaited.size) return;
    if (this._isPhone) this._preferences.remove(this._mark).catch(log);
    else this._tabs.remove(this._mark);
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
    // The mark stays for her next sign-in.
    const keep = (): void => void this._awaited.delete(order);
    if (onReturn) onceBack(this._router, this._ends, show, keep);
    else show();
  }

  private async _tellOfFormerRun(mark: string): Promise<void> {
    const tell = (title: string): void => {
      if (!this._awaited.size) this.tell(CutOffText, title, false);
    };
    if (!this._isPhone) await this._tabs.inherit(mark, () => tell(ReloadedTitle));
    else if ((await this._preferences.get(mark)) !== null) tell(EndedTitle);
  }
}
