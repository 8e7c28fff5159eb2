import { DestroyRef, inject, Service, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, defaultIfEmpty, defer, EMPTY, filter, fromEvent, map, merge } from 'rxjs';
import { Observable, of, retry, switchMap, take, takeUntil, tap, throwIfEmpty, timer } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { openModal } from '@bank/core/modal/open-modal';
import { parseAmount } from '@bank/core/money/kopecks';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { loginTimeKey } from '@bank/core/requests/authorized-request.service';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { HttpError } from '@bank/core/requests/http-error';
import { RequestService } from '@bank/core/requests/request.service';
import { readPlainKey, writePlainKey } from '@bank/core/storage/plain-keys';
import { StorageService } from '@bank/core/storage/storage.service';
import { NoInformationText } from './model/sign-in-texts';
import { USER_MODULE_OPTIONS } from './user-module-options';

/** The rest of a session at which the warning is due, in ms. */
const MINIMUM_REST = 60_000;
const LIFETIME = 'SESSION_LIFETIME';
/** A hint, a control's list and the main modal may lie over each other; each closing takes one. */
const MODAL_LEVELS = 3;

/** Mirrors the bank's time-out of a silent session: warns before the end, renews, and announces the end. */
@Service()
export class SessionTimeLifeService {
  readonly SessionStepTime = 10_000;
  /** Whether the lifetime is known and being counted. */
  sessionTimeLifeInit = false;

  private readonly _bank = inject(BankCalls);
  private readonly _requests = inject(RequestService);
  private readonly _events = inject(GlobalEventService);
  private readonly _modals = inject(ModalService);
  private readonly _options = inject(USER_MODULE_OPTIONS);
  private readonly _untilSessionEnds = untilSessionEnds();
  /** What other tabs of the same session note under its key: the time of a reply, or null at its end. */
  private readonly _elsewhere$ = fromEvent<StorageEvent>(window, 'storage').pipe(
    filter(({ key }) => key === this._timeKey),
    map(({ newValue }) => newValue),
  );
  private readonly _storage = new StorageService();
  private _timer?: ReturnType<typeof setInterval>;
  private _timeKey = '';

  constructor() {
    onSessionEnd(() => {
      this._standStill();
      writePlainKey(this._timeKey, null);
      this._timeKey = '';
    });
    inject(DestroyRef).onDestroy(() => this.stopTimer());
    // A duplicated tab would go on showing the client to whoever comes next.
    this._elsewhere$
      .pipe(
        filter((time) => time === null),
        takeUntilDestroyed(),
      )
      .subscribe(() => this._announceEnd());
  }

  /** In ms, as last read from the server. It outlasts a reload, after which that may not answer. */
  get sessionTimeLife(): number {
    return this._storage.getValue<number>(LIFETIME) ?? 0;
  }
  set sessionTimeLife(lifetime: number) {
    this._storage.setValue(LIFETIME, lifetime);
  }

  /** Reads the lifetime and starts counting. An optional read asks the client nothing when the connection is lost. */
  setupTimer(sessionId?: string, isOptional?: boolean): Observable<void> {
    return this.getSessionTimeLife(sessionId, isOptional).pipe(
      map((lifetime) => {
        this.sessionTimeLife = lifetime;
        this.sessionTimeLifeInit = true;
        this.setTimer();
      }),
      this._untilSessionEnds(),
    );
  }

  getSessionTimeLife(sessionId?: string, isOptional?: boolean): Observable<number> {
    const names = { dataType: 'xml', settings: ['__global__', 'settings'] };
    return this._bank
      .resources<{ settings?: string[] } | undefined>(
        ApiModule.SessionContoller,
        { ...names, ...(sessionId && { sessionId }) },
        { isOptional },
      )
      .pipe(map((reply) => readLifetime(reply?.settings?.[0])));
  }

  /** Asks the bank to renew the session, and tells whether it did. */
  clearSessionTimer(): Observable<boolean> {
    const renewal = { module: ApiModule.SessionContoller, action: ApiAction.UpdateSession };
    return this._bank
      .exchange<{ code?: unknown }>(renewal, { isOptional: true })
      .pipe(map(({ Data }) => Data?.code === '1'));
  }

  /** Renews the session when at most half of it is left, or at any rate when forced; one that has run out ends at once. */
  updateTimer(force = false): void {
    if (force || !this.sessionTimeLifeInit) this._setupAside();
    else if (!this._timer) return;
    const rest = this._rest();
    if (!force && this._timer && rest <= 0) return this._announceEnd();
    if (!force && !(rest > 0 && rest <= this.sessionTimeLife / 2)) return;
    defer(() => this.clearSessionTimer())
      .pipe(
        throwIfEmpty(),
        // No answer is no answer: there is time left to ask again.
        retry({ delay: this.SessionStepTime }),
        takeUntil(timer(Math.max(rest, this.SessionStepTime))),
        defaultIfEmpty(null),
        this._untilSessionEnds(),
      )
      .subscribe((isRenewed) => {
        if (isRenewed) return this._countOn();
        if (isRenewed === false) return this._announceEnd();
        // Since the warning nothing else has watched the time. Other calls may have renewed the session.
        this._startChecks();
        this._check();
      });
  }

  /** Makes sure that the session is being counted; without a timer it is renewed first. */
  checkAndResetSessionTimer(): Observable<void> {
    if (this._timer) return of(undefined);
    return this.clearSessionTimer().pipe(
      map((isRenewed) => {
        if (isRenewed) return this._countOn();
        this._announceEnd();
        throw HttpError.create("Session timer isn't cleared.");
      }),
    );
  }

  /** Counts the silence from now on. */
  setTimer(): void {
    this._timeKey = loginTimeKey(this._requests.SessionId);
    this._countAnew();
    this._startChecks();
  }

  stopTimer(): void {
    clearInterval(this._timer);
    this._timer = undefined;
  }

  onSessionWarning(seconds: number): void {
    this.showSessionWarning(seconds)
      .pipe(
        catchError(() => EMPTY),
        defaultIfEmpty(null),
        this._untilSessionEnds(),
      )
      .subscribe((goesOn) => {
        // A warning that could not be shown, lost its place or was answered in another tab must not
        // leave the session unwatched.
        if (goesOn === null) this._startChecks();
        else if (goesOn) this.updateTimer(true);
        else this._announceEnd();
      });
  }

  /**
   * True: the client goes on; null: in another tab. Ends without an answer when another modal takes
   * the warning's place.
   */
  showSessionWarning(seconds: number): Observable<boolean | null> {
    return defer(this._options.sessionWarningComponent).pipe(
      switchMap((warning) => this._ask(warning, seconds)),
    );
  }

  private _ask(type: Type<ModalComponentBase<void>>, seconds: number): Observable<boolean | null> {
    for (let level = 0; level < MODAL_LEVELS; level++) void this._modals.closeAll();
    const warning = openModal(this._modals, type, [seconds], { outlastsPage: true });
    if (!warning) return EMPTY;
    const { submit, cancel } = warning.content;
    return merge(
      merge(submit, warning.onClose).pipe(map(() => true)),
      cancel.pipe(map(() => false)),
      this._elsewhere$.pipe(map(() => null)),
      // Heard last: a warning that the client has closed is answered.
      warning.end$,
    ).pipe(
      take(1),
      tap(warning.close),
      filter((answer) => answer !== undefined),
    );
  }

  private _startChecks(): void {
    this._timer ??= setInterval(() => this._check(), this.SessionStepTime);
  }

  private _check(): void {
    const rest = this._rest();
    if (rest > MINIMUM_REST + this.SessionStepTime) return;
    if (rest <= 0) return this._announceEnd();
    this._standStill();
    this.onSessionWarning(Math.trunc(rest / 1000));
  }

  private _rest(): number {
    const silence = Date.now() - Number(readPlainKey(this._timeKey));
    if (silence >= 0) return this.sessionTimeLife - silence;
    // The clock has been set back.
    this._countAnew();
    return this.sessionTimeLife;
  }

  private _countAnew(): void {
    writePlainKey(this._timeKey, String(Date.now()));
  }

  /** With the lifetime known, also when it cannot be read again. */
  private _countOn(): void {
    this.setTimer();
    this._setupAside();
  }

  private _setupAside(): void {
    this.setupTimer(undefined, true).subscribe({
      error: () => log("The session's lifetime could not be read"),
    });
  }

  private _announceEnd(): void {
    this._standStill();
    this._events.unknownSessionEvent();
  }

  private _standStill(): void {
    this.stopTimer();
    this.sessionTimeLifeInit = false;
  }
}

/** The server's settings are XML and name the lifetime in seconds. */
function readLifetime(settings = ''): number {
  const xml = new DOMParser().parseFromString(settings, 'text/xml');
  const seconds = xml.querySelector('SessionTimeout')?.textContent;
  if (!seconds) throw HttpError.create(NoInformationText);
  return parseAmount(seconds) * 1000;
}
