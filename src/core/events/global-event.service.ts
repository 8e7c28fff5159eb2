import { Service } from '@angular/core';
import { filter, map, Observable, Subject, throttleTime } from 'rxjs';

export enum GlobalEventType {
  /** The client signed out, or there is no session at all. */
  Unauthorization = 1,
  TransactionComplete = 2,
  ResetStorage = 3,
  SetCompany = 4,
  Authorization = 6,
  /** The bank no longer knows the session; the client may resume it by PIN. */
  UnknownSessionEvent = 7,
  RefreshProduct = 8,
  RefreshAccount = 9,
  RefreshBanner = 10,
  RefreshCashbackBalance = 11,
  RefreshCashbackOptions = 12,
  /** The client gave up on a lost connection: loading marks come to rest. */
  ConnectionError = 13,
  RefreshCreditAndDeposit = 14,
  HideBalance = 15,
}

export interface GlobalEvent {
  type: GlobalEventType;
  data?: unknown;
}

/** The caller of a delayed event finishes its own work first. */
const DELAY = 10;
/** Several services notice the end of one session at the same time. */
const REPEATS_DROPPED_FOR = 500;

/** Announces changes that concern the whole application. Past events are not kept. */
@Service()
export class GlobalEventService {
  private readonly _events = new Subject<GlobalEvent>();

  /** Tells every present listener before it returns. */
  triggerEvent(event: GlobalEvent): void {
    this._events.next(event);
  }

  listenEvent<Data = unknown>(type: GlobalEventType): Observable<Data> {
    return this._events.pipe(
      filter((event) => event.type === type),
      map((event) => event.data as Data),
    );
  }

  onUnauthorization(): Observable<unknown> {
    return this._listenThinned(GlobalEventType.Unauthorization);
  }

  onAuthorize(): Observable<unknown> {
    return this._listenThinned(GlobalEventType.Authorization);
  }

  onUnknownSession(): Observable<unknown> {
    return this._listenThinned(GlobalEventType.UnknownSessionEvent);
  }

  onTransactionComplete(): Observable<unknown> {
    return this.listenEvent(GlobalEventType.TransactionComplete);
  }

  onResetStorage(): Observable<unknown> {
    return this.listenEvent(GlobalEventType.ResetStorage);
  }

  /** A datum that counts as true also empties the phone's secure store. */
  unauthorizationEvent(data?: unknown): void {
    this._triggerLater({ type: GlobalEventType.Unauthorization, data });
  }

  unknownSessionEvent(data?: unknown): void {
    this._triggerLater({ type: GlobalEventType.UnknownSessionEvent, data });
  }

  authorizationEvent(): void {
    this._triggerLater({ type: GlobalEventType.Authorization });
  }

  private _listenThinned(type: GlobalEventType): Observable<unknown> {
    return this.listenEvent(type).pipe(throttleTime(REPEATS_DROPPED_FOR));
  }

  private _triggerLater(event: GlobalEvent): void {
    setTimeout(() => this.triggerEvent(event), DELAY);
  }
}
