import { ComponentRef, DestroyRef, effect, inject, Service } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { distinctUntilChanged, filter, map, startWith, take, tap } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { MessageDialog, ModalService } from '@bank/core/modal/modal.service';
import { OpenedModal } from '@bank/core/modal/open-modal';
import { endedSessions, onSessionEnd } from '@bank/core/reactive/session-end';
import { RequestService } from '@bank/core/requests/request.service';
import { digestOf } from '@bank/core/utils/digest-of';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { runMarks } from './run-marks';

/** What a client has to know of her operation, in words that name nobody. */
export interface Reminder {
  readonly title: string;
  readonly text: string;
  /** Its `endedSessions()`: until it has ended, too, she may read this on the screen. Then she is told. */
  readonly session: number;
  /** Says it when something else covers its message; else the title does. */
  readonly toast?: string;
  /** Of an operation that must not simply be repeated: the next run of the application tells, too. */
  readonly outlastsRun?: boolean;
}

const isDue = ({ session }: Reminder): boolean => session !== endedSessions();

/** It stays for whoever comes next, who must not read there whose order it was. */
const markOf = (client: string): string => `orderCutOff_${digestOf(client, 2 ** 31 - 1)}`;

/** What the client may not have read yet: the README says under "Told later" when each reminder goes. */
@Service()
export class Reminders {
  private readonly _modals = inject(ModalService);
  private readonly _toasts = inject(ToastsService);
  private readonly _requests = inject(RequestService);
  private readonly _router = inject(Router);
  private readonly _marks = runMarks();
  private readonly _unread = new Set<Reminder>();
  /** The client's own: nobody else is told, and she is, whenever she returns. */
  private _mark = '';

  constructor() {
    onSessionEnd(() => this._forgetClient(), 'client');
    this._router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        // On the way to a page, that page tells.
        startWith(...(this._router.currentNavigation() ? [] : [null])),
        // The question for the PIN clears the screen: the page after it tells.
        filter(() => !this._router.url.startsWith('/pincode')),
        tap(() => [...this._unread].filter(isDue).forEach((reminder) => this._tell(reminder))),
        map(() => this._requests.CustomerId),
        distinctUntilChanged(),
        // An order of this run has set its own mark.
        filter((client) => !!client && !this._lasting.length),
      )
      .subscribe((client) => void this._tellOfFormerRun(client).catch(log));
  }

  add(reminder: Reminder): void {
    this._unread.add(reminder);
    const { CustomerId } = this._requests;
    if (!reminder.outlastsRun || !CustomerId) return;
    this._mark = markOf(CustomerId);
    this._marks.set(this._mark);
  }

  /** The client has read it, or need not any more. */
  delete(reminder: Reminder): void {
    this._unread.delete(reminder);
    if (reminder.outlastsRun && !this._lasting.length) this._marks.remove(this._mark);
  }

  /** The client reads that the bank has refused. Of several orders, others may still be under way. */
  refused(): void {
    const [order, another] = this._lasting;
    if (order && !another && !isDue(order)) this._marks.remove(this._mark);
  }

  /** This message says it: once the client has closed that, she has read it. */
  untilRead(reminder: Reminder, message: ComponentRef<MessageDialog>): void {
    this.add(reminder);
    // At once: a phone may end the application right after the tap, and the next run would tell again.
    effect(() => message.instance.opened || this.delete(reminder), { injector: message.injector });
    message.onDestroy(() => this._unread.has(reminder) && this.covered(reminder));
  }

  /** Something else has taken the place of what said it, perhaps before the client could read that. */
  covered(reminder: Reminder): void {
    this.add(reminder);
    if (isDue(reminder)) return;
    this._toasts.showOutcomeToast(reminder.toast ?? reminder.title);
    this._router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        take(1),
      )
      .subscribe(() => isDue(reminder) || this.delete(reminder));
  }

  private _tell(reminder: Reminder): void {
    this._unread.delete(reminder);
    const message = this._modals.showInfo(reminder.text, reminder.title);
    if (message) this.untilRead({ ...reminder, session: endedSessions() }, message);
  }

  private async _tellOfFormerRun(client: string): Promise<void> {
    if (!(await this._marks.inherit(markOf(client)))) return;
    const text = 'Проверьте, выполнена ли операция, прежде чем повторить.';
    const session = endedSessions();
    this._tell({ title: this._marks.title, text, session, outlastsRun: true });
  }

  /** Whoever signs in, or out, at the door may be somebody else. The mark stays for the client. */
  private _forgetClient(): void {
    if (!/^\/(account|pincode)/.test(this._router.url)) return;
    this._unread.clear();
    this._mark = '';
    this._toasts.closeAll();
  }

  private get _lasting(): Reminder[] {
    return [...this._unread].filter(({ outlastsRun }) => outlastsRun);
  }
}

/**
 * Names an operation's result again when the end of a session, or the warning before it, has closed
 * its window: it may have come up while the client was away. A title that may still change is a function.
 */
export function remindOfResult(
  { injector, onClose }: Pick<OpenedModal<unknown>, 'injector' | 'onClose'>,
  title: string | (() => string),
  text = 'Подробности есть в истории операций.',
): void {
  const reminders = injector.get(Reminders);
  const window = injector.get(DestroyRef);
  const session = endedSessions();
  onClose.subscribe(() => {
    // What the client closes is still there, and fades. The warning takes its place at once.
    if (session === endedSessions() && !window.destroyed) return;
    reminders.covered({ title: typeof title === 'string' ? title : title(), text, session });
  });
}
