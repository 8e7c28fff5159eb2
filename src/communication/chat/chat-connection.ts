import { DestroyRef, inject } from '@angular/core';
import { BehaviorSubject, defer, forkJoin, map, Observable, of, Subscription } from 'rxjs';
import { switchMap, take, throwIfEmpty, timeout, timer } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { tracked } from '@bank/core/reactive/tracked';
import { ChatApiService, chatFailure } from './chat-api.service';
import { ChatConfig, ChatVisitor, IncomingRecord, OutgoingRecord } from './chat-records';
import { ChatSocket } from './chat-socket';

/** The bank's configuration limits only what comes after it. */
const LOG_IN_TIMEOUT = 20_000;
const FIRST_UPDATE_TIMEOUT = 20_000;
const FIRST_PAUSE = 500;
const LONGEST_PAUSE = 30_000;

interface Identity {
  touchPoint: string;
  customerId: string;
  name: string;
}

/** The line to the chat service: one socket at a time, opened anew after a growing pause. */
export abstract class ChatConnection {
  /** The connection has brought its first update, or has failed. */
  readonly isLoaded$ = new BehaviorSubject(false);
  readonly isUnableToConnect$ = new BehaviorSubject(false);
  @tracked accessor config: ChatConfig | undefined;

  protected identity?: Identity;
  /** That of the last log-in. */
  protected visitor?: ChatVisitor;
  /** Between the first update of a connection and its end. */
  protected isReady = false;

  private readonly _api = inject(ChatApiService);
  private readonly _user = inject(UserService);
  private _socket?: ChatSocket;
  /** Whatever belongs to the present attempt: its log-in, its socket and its timers. */
  private _attempt = new Subscription();
  private _timeout?: Subscription;
  private _failures = 0;
  private _connectedAt = Infinity;
  private _isOver = false;

  constructor() {
    const end = (): void => {
      this._isOver = true;
      this.disconnect();
    };
    onSessionEnd(end);
    inject(DestroyRef).onDestroy(end);
  }

  init(): void {
    this.reconnect();
  }

  disconnect(): void {
    this._attempt.unsubscribe();
    this._attempt = new Subscription();
    this._socket = undefined;
    this.isReady = false;
  }

  reconnect(): void {
    this._failures = 0;
    this.isLoaded$.next(false);
    this._connect();
  }

  protected abstract receive(record: IncomingRecord): void;

  /** False when the record has not left. */
  protected transmit(record: OutgoingRecord): boolean {
    return this._socket?.send(record) ?? false;
  }

  /** The first update has come. */
  protected becomeReady(): void {
    this._timeout?.unsubscribe();
    this._connectedAt = Date.now();
    this.isReady = true;
    this.isUnableToConnect$.next(false);
    this.isLoaded$.next(true);
  }

  private _connect(): void {
    this.disconnect();
    if (this._isOver) return;
    this._attempt.add(
      defer(() => this._identify())
        .pipe(
          switchMap(({ touchPoint, customerId }) => this._api.logIn(touchPoint, customerId)),
          timeout({ first: LOG_IN_TIMEOUT }),
          throwIfEmpty(),
          map((visitor) => this._open(visitor)),
        )
        .subscribe({ error: () => this._fail(true) }),
    );
  }

  private _identify(): Observable<Identity> {
    if (this.identity) return of(this.identity);
    return forkJoin([this._api.getConfig(), this._user.getUserInfo().pipe(take(1))]).pipe(
      map(([config, { CustomerId, Name }]) => {
        if (!config?.TouchPoint || !CustomerId) throw chatFailure();
        this.config = config;
        const touchPoint = config.TouchPoint;
        return (this.identity = { touchPoint, customerId: CustomerId, name: Name ?? '' });
      }),
    );
  }

  private _open(visitor: ChatVisitor): void {
    this.visitor = visitor;
    const socket = (this._socket = new ChatSocket(visitor.endpoints.ws, {
      opened: () => this._limitWait(false),
      received: (record) => this.receive(record),
      ended: (how) => {
        // A line that drops before it has brought anything is no better than one that fails.
        if (how !== 'dropped' || !this.isReady) return this._fail(how !== 'closed');
        this.disconnect();
        this.isLoaded$.next(false);
        this._connectLater();
      },
    }));
    this._attempt.add(() => socket.close());
    // On a bad network a socket may neither open nor fail for minutes.
    this._limitWait(true);
  }

  private _limitWait(triesAgain: boolean): void {
    const limit = this.config?.Time_until_timeout_error || FIRST_UPDATE_TIMEOUT;
    this._timeout?.unsubscribe();
    this._attempt.add((this._timeout = timer(limit).subscribe(() => this._fail(triesAgain))));
  }

  private _fail(triesAgain: boolean): void {
    this.disconnect();
    this.isUnableToConnect$.next(true);
    this._attempt.add(timer(0).subscribe(() => this.isLoaded$.next(true)));
    if (triesAgain) this._connectLater();
  }

  private _connectLater(): void {
    // Only a connection that has lasted makes the pause short again.
    if (Date.now() - this._connectedAt > LONGEST_PAUSE) this._failures = 0;
    this._connectedAt = Infinity;
    const pause = Math.min(FIRST_PAUSE * 2 ** this._failures++, LONGEST_PAUSE);
    this._attempt.add(timer(pause).subscribe(() => this._connect()));
  }
}
