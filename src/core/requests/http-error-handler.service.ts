import { HttpResponse } from '@angular/common/http';
import { catchError, defaultIfEmpty, finalize, forkJoin, map, Observable, of } from 'rxjs';
import { ReplaySubject, take, throwError, timeout } from 'rxjs';
import { onSessionEnd } from '../reactive/session-end';
import { HttpError } from './http-error';
import { responseToErrorModel } from './request-content';
import { GenericResponse } from './request-types';

/** Sends a request (again). */
export type RequestFactory = () => Observable<GenericResponse>;

/** An entry of the server's dictionary of errors. */
export interface ErrorDictionaryEntry {
  '@Code'?: string;
  '@Title'?: string;
}

interface ParkedRequest {
  send: RequestFactory;
  /** Brings the outcome to the caller who still waits. */
  relay: ReplaySubject<GenericResponse>;
  /** Of a call that the client can do without. */
  failure?: HttpError;
}

/** The phone's client could not make a secure connection, find the server, or had no network. */
const CONNECTION_FAILURES = [-2, -3, -6, 3];
/** For so many ms the dialog waits for the answers that a retry brings; then their callers do. */
const REPLAY_PATIENCE = 5000;

/**
 * Decides about failed requests. Those that failed for lack of a connection are parked: a burst of
 * them leads to one dialog, one retry sends them all, and each caller gets its own answer. Those
 * that the client can do without open no dialog by themselves, but just fail. Whoever still waits
 * when the dialog or the session ends gets a bare end, and nothing is sent later.
 */
export abstract class HttpErrorHandlerService {
  errorDictionary = new Map<string, ErrorDictionaryEntry>();
  /** Whether the dialog is open. */
  httpHandlerRunning = false;
  /** Milliseconds between the last failure of a burst and the dialog. */
  readonly delay = 100;

  private _parked: ParkedRequest[] = [];
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    onSessionEnd(() => this._cancel());
  }

  /**
   * Shows the retry dialog. `replay` sends every parked request and delivers once all have their
   * outcome, or after some seconds, or fails with the first of them; `cancel` lets go of them. The
   * dialog counts as finished with the first value of the returned stream, or its end.
   */
  protected abstract onHttpError(
    replay: () => Observable<unknown>,
    cancel: () => void,
  ): Observable<unknown>;

  /** Stands in for a failed request: delivers its later answer, raises an error, or just ends. */
  handleError(
    error: unknown,
    send: RequestFactory,
    isOptional?: boolean,
  ): Observable<GenericResponse> {
    const failure = error instanceof HttpResponse ? responseToErrorModel(error) : error;
    return this.isHttpConnectionError(failure)
      ? this.handleConnectionError(send, isOptional ? (failure as HttpError) : undefined)
      : throwError(() => failure);
  }

  /** Gives the error the bank's own text for its code, or one text for whatever has none. */
  explain(_error: HttpError): void {}

  isHttpConnectionError(error: unknown): boolean {
    const status = (error as HttpError | undefined)?.StatusCode;
    return status !== undefined && CONNECTION_FAILURES.includes(status);
  }

  /** `failure` is given for a call that the client can do without. */
  handleConnectionError(send: RequestFactory, failure?: HttpError): Observable<GenericResponse> {
    const relay = new ReplaySubject<GenericResponse>(1);
    // Its caller may still tell the client, who must not read the server's own words.
    if (failure) this.explain(failure);
    this._parked.push({ send, relay, failure });
    if (!this.httpHandlerRunning) this._startTimer();
    return relay.pipe(
      catchError((error: unknown) => {
        if (error === failure) throw error;
        return this.handleError(error, send, !!failure);
      }),
    );
  }

  stopTimer(): void {
    clearTimeout(this._timer);
  }

  /** Whether requests wait for a retry. */
  protected get hasParked(): boolean {
    return this._parked.length > 0;
  }

  private _startTimer(): void {
    this.stopTimer();
    this._timer = setTimeout(() => this._openDialog(), this.delay);
  }

  private _openDialog(): void {
    if (this._parked.every(({ failure }) => failure)) {
      for (const { relay, failure } of this._take()) relay.error(failure);
      return;
    }
    this.httpHandlerRunning = true;
    this.onHttpError(
      () => this._replay(),
      () => this._cancel(),
    )
      .pipe(
        take(1),
        finalize(() => {
          this.httpHandlerRunning = false;
          // Failed while the others were being sent again: the client is asked once more.
          if (this.hasParked) this._startTimer();
        }),
      )
      .subscribe();
  }

  private _replay(): Observable<unknown> {
    // Nobody waits any more for a request that was cut.
    const waiting = this._take().filter(({ relay }) => relay.observed);
    if (!waiting.length) return of([]);
    const outcomes = waiting.map(({ send, relay }) => {
      send().subscribe(relay);
      return relay.pipe(take(1), defaultIfEmpty(null));
    });
    return forkJoin(outcomes).pipe(
      map(() => []),
      // The connection is back, or one that fails again opens the next dialog.
      timeout({ first: REPLAY_PATIENCE, with: () => of([]) }),
    );
  }

  private _cancel(): void {
    this.stopTimer();
    for (const { relay } of this._take()) relay.complete();
  }

  private _take(): ParkedRequest[] {
    const parked = this._parked;
    this._parked = [];
    return parked;
  }
}
