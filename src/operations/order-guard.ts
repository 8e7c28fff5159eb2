import { inject, signal } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  delay,
  EMPTY,
  forkJoin,
  map,
  mergeMap,
  Observable,
  of,
  ReplaySubject,
  Subject,
  take,
  takeUntil,
  throwError,
} from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { ORDERS_UNDER_WAY } from '@bank/core/events/orders-under-way';
import { ModalService } from '@bank/core/modal/modal.service';
import { endedSessions, SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { adviseOn, unknownOutcome, UnknownOutcomeTitle } from '@bank/core/requests/lost-answer';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { Reminder, Reminders } from './reminders';

/** Said of an order on its way, of one that still waited for its code, and of a lost answer to that. */
const CutTitle = 'Сессия закончилась во время операции';
const CutText = 'Проверьте историю операций, прежде чем повторить.';

/**
 * Makes one order, with whatever dialogs lead to it. Its first value says that the order is done;
 * an end without one, that it was not sent or not confirmed. It is a function because a call to the
 * bank leaves as soon as it is made.
 */
export type Order<Value> = () => Observable<Value>;

export type OrderOutcome<Value> =
  | { kind: 'done'; value: Value }
  | { kind: 'refused' | 'unknown'; error: HttpError }
  | { kind: 'abandoned' };

export interface GuardOptions {
  /** Drops the area's own lists when an order is done or may be, before the caller hears of it. */
  stale?: () => void;
  /** False for an order that changes no balance. Else everything under `onMoneyMoved` is dropped too. */
  movesMoney?: boolean;
  /** Its `Loading` follows the guard. */
  form?: { Loading: boolean } | null;
  /** False where the caller's own screen says that an outcome is unknown. */
  tellsUnknown?: boolean;
  /** What to do after an unknown outcome, for an order that the history of operations does not show. */
  unknownAdvice?: string;
}

/**
 * Stands between a tap and its order. The order starts at once and is followed to its end whether
 * or not anybody listens; only the end of the session cuts it. Until then a second start sends
 * nothing and just ends.
 */
export class OrderGuard {
  private readonly _events = inject(GlobalEventService);
  private readonly _modals = inject(ModalService);
  private readonly _toasts = inject(ToastsService);
  private readonly _ordersUnderWay = inject(ORDERS_UNDER_WAY);
  private readonly _reminders = inject(Reminders);
  private readonly _sessionEnds = inject(SessionEnds);
  /** Heard for as long as an order lasts, which may be longer than the page that owns the guard. */
  private readonly _sessionEnd$ = new Observable<void>((listener) =>
    this._sessionEnds.register('session', () => listener.next()),
  );
  private readonly _isBusy = signal(false);
  private readonly _ended = new Subject<void>();

  /** From the tap to every end. It has fallen when the caller hears, who may start the next order then. */
  readonly isBusy = this._isBusy.asReadonly();
  /** Delivers once no order is under way: what a page reads before may be out of date at once. */
  readonly idle$: Observable<unknown> = defer(() =>
    this._isBusy()
      ? this._ended.pipe(take(1), delay(0), takeUntil(this._sessionEnd$))
      : of(undefined),
  );

  /**
   * Delivers the order's value, fails with its refusal, or just ends. An unknown outcome is told to
   * the client and fails too, with an error that `showError` won't show a second time.
   */
  send<Value>(order: Order<Value>, options?: GuardOptions): Observable<Value> {
    return this.sendEach([order], options).pipe(
      mergeMap(([outcome]) => {
        if (outcome.kind === 'done') return of(outcome.value);
        return outcome.kind === 'abandoned' ? EMPTY : throwError(() => outcome.error);
      }),
    );
  }

  /** Sends orders side by side, and delivers their outcomes in the same order once all have one. Never fails. */
  sendEach<Value>(
    orders: readonly Order<Value>[],
    options: GuardOptions = {},
  ): Observable<OrderOutcome<Value>[]> {
    if (this._isBusy()) return EMPTY;
    this._setBusy(true, options);
    this._ordersUnderWay.next(this._ordersUnderWay.value + 1);
    // What one still says of an earlier order would be read as the outcome of this one.
    this._toasts.closeAll();
    // Cut by the end of the session, an order must not pass for one that was never begun.
    const cut = reminderOf(options, CutTitle);
    if (cut.outlastsRun) this._reminders.add(cut);
    const result = new ReplaySubject<OrderOutcome<Value>[]>(1);
    let outcomes: OrderOutcome<Value>[] | undefined;
    forkJoin(orders.map(outcomeOf))
      .pipe(defaultIfEmpty([]), takeUntil(this._sessionEnd$))
      .subscribe({
        next: (all) => (outcomes = all),
        complete: () => {
          this._setBusy(false, options);
          try {
            if (outcomes) this._settle(outcomes, options);
          } finally {
            // Once the former balances have been dropped: a paid form must not hear of the new ones.
            this._ordersUnderWay.next(this._ordersUnderWay.value - 1);
            // Asked also with outcomes: a signing by code hears of the session's end first, and just ends.
            if (cut.session === endedSessions()) this._reminders.delete(cut);
            // Whatever fails in the tidying up, the client must learn what became of the money.
            if (outcomes) result.next(outcomes);
            result.complete();
          }
        },
      });
    return result.asObservable();
  }

  private _settle(outcomes: OrderOutcome<unknown>[], options: GuardOptions): void {
    const { stale, movesMoney = true, tellsUnknown = true, unknownAdvice } = options;
    const unknown = outcomes.flatMap((one) => (one.kind === 'unknown' ? [one.error] : []));
    if (tellsUnknown && unknown.length) {
      adviseOn(unknown[0], unknownAdvice);
      const message = this._modals.showError(unknown[0]);
      const toast = unknown[0].ErrorText;
      const told = { ...reminderOf(options, UnknownOutcomeTitle), toast };
      if (message) this._reminders.untilRead(told, message);
      for (const error of unknown) error.IsTold = true;
    }
    if (!unknown.length && !outcomes.some(({ kind }) => kind === 'done')) return;
    if (movesMoney) this._events.triggerEvent({ type: GlobalEventType.TransactionComplete });
    stale?.();
  }

  private _setBusy(isBusy: boolean, { form }: GuardOptions): void {
    this._isBusy.set(isBusy);
    if (form) form.Loading = isBusy;
    if (!isBusy) this._ended.next();
  }
}

const reminderOf = (
  { movesMoney = true, unknownAdvice }: GuardOptions,
  title: string,
): Reminder => ({
  title,
  text: unknownAdvice ?? CutText,
  session: endedSessions(),
  // The client has to look what became of the order before ordering it again.
  outlastsRun: movesMoney || !!unknownAdvice,
});

/** A guard for the orders of one service or page; made in an injection context. */
export function orderGuard(): OrderGuard {
  return new OrderGuard();
}

function outcomeOf<Value>(order: Order<Value>): Observable<OrderOutcome<Value>> {
  return defer(order).pipe(
    take(1),
    map((value): OrderOutcome<Value> => ({ kind: 'done', value })),
    defaultIfEmpty<OrderOutcome<Value>, OrderOutcome<Value>>({ kind: 'abandoned' }),
    catchError((failure: unknown) => of(failed(failure))),
  );
}

function failed(failure: unknown): OrderOutcome<never> {
  // Our own code has tripped, perhaps over the reply to an order that is done.
  if (failure instanceof Error) {
    log(failure);
    return { kind: 'unknown', error: unknownOutcome() };
  }
  const error = HttpError.safeCast(failure);
  return { kind: error.OutcomeUnknown ? 'unknown' : 'refused', error };
}
