import { computed, DestroyRef, inject, Signal, signal, untracked } from '@angular/core';
import { defer, Observable, Subscription, take, throwIfEmpty, timeout, timer } from 'rxjs';
import { log } from '@bank/core/diagnostics/log';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { HttpError } from '@bank/core/requests/http-error';

/** For so long the blocks of a page may wait for each other, so that they appear together. */
export const WAIT_TOGETHER = 2500;

/** `late`: still awaited, but no longer worth holding back the other blocks for. */
export type LoadState = 'loading' | 'late' | 'ready' | 'failed';

type ListOf<Value> = Value extends readonly unknown[] ? Value : never;
type Outcome<Value> = { value: Value } | { error: HttpError };

const NO_ITEMS: readonly never[] = Object.freeze([]);

/**
 * What a page or a block reads, one value or a list: it comes, is late or fails on its own.
 * A field of a component; it asks nothing before `load()`. `<tv-load>` is its view.
 */
export class Load<Value> {
  private readonly _state = signal<LoadState>('loading');
  /** How the last load that came to an end did so. */
  private readonly _outcome = signal<Outcome<Value> | null>(null);
  private _running = new Subscription();
  private _isDestroyed = false;

  readonly state = this._state.asReadonly();
  /** The last answer, also while the next one is awaited; none after a failure. */
  readonly value = computed(() => {
    const outcome = this._outcome();
    return outcome && 'value' in outcome ? outcome.value : undefined;
  });
  /** The value of a list; an empty one while there is none. */
  readonly items = computed(() => this.value() ?? NO_ITEMS) as Signal<ListOf<Value>>;
  /** Why the load has failed, for a page that tells one reason from another. */
  readonly error = computed(() => {
    const outcome = this._outcome();
    return this.hasFailed && outcome && 'error' in outcome ? outcome.error : undefined;
  });

  /** `_isEmpty` says which answers have nothing to show; by default an empty list, null and undefined. */
  constructor(
    private readonly _read: (isRefresh: boolean) => Observable<Value>,
    private readonly _isEmpty: (value: Value) => boolean = isNothing,
  ) {
    inject(DestroyRef).onDestroy(() => {
      this._isDestroyed = true;
      this._running.unsubscribe();
    });
  }

  get isAwaited(): boolean {
    return this.state() === 'loading' || this.state() === 'late';
  }

  get hasFailed(): boolean {
    return this.state() === 'failed';
  }

  /** Whether any load has come to an end. */
  get hasEnded(): boolean {
    return this._outcome() !== null;
  }

  /** The last answer was that there is nothing. */
  get isEmpty(): boolean {
    const outcome = this._outcome();
    return !!outcome && 'value' in outcome && this._isEmpty(outcome.value);
  }

  /** Awaited, with no earlier answer to show meanwhile. */
  get needsPlaceholder(): boolean {
    const outcome = this._outcome();
    return this.isAwaited && !(outcome && 'value' in outcome);
  }

  /**
   * Reads, and leaves the last answer on the screen meanwhile; the answer to an earlier load counts
   * no more. `onEnd` is called however this load ends, which is what pull-to-refresh waits for. A
   * refresh tells what reads to ask the bank, whatever is kept.
   */
  load(onEnd?: () => void, isRefresh = false): void {
    if (this._isDestroyed) return;
    // An effect that loads must not follow whatever the services read.
    untracked(() => {
      const running = this._replaceRunning(onEnd);
      this._state.set('loading');
      running.add(timer(WAIT_TOGETHER).subscribe(() => this._state.set('late')));
      running.add(
        defer(() => this._read(isRefresh))
          // An end without an answer must not read as "you have none".
          .pipe(take(1), timeout(GIVE_UP_AFTER), throwIfEmpty())
          .subscribe({
            next: (value) => running.closed || this.set(value),
            error: (error: unknown) => running.closed || this._fail(error),
          }),
      );
    });
  }

  /** Reads behind the placeholder: for another period, product or query, which the last answer is not about. */
  loadAnew(onEnd?: () => void, isRefresh = false): void {
    this._outcome.set(null);
    this.load(onEnd, isRefresh);
  }

  /** Shows a value that is at hand, such as the list without a deleted row; a load under way counts no more. */
  set(value: Value): void {
    this._end('ready', { value });
  }

  private _fail(error: unknown): void {
    if (error instanceof Error) log(error);
    this._end('failed', { error: HttpError.safeCast(error) });
  }

  private _end(state: LoadState, outcome: Outcome<Value>): void {
    this._outcome.set(outcome);
    this._state.set(state);
    this._running.unsubscribe();
  }

  private _replaceRunning(onEnd?: () => void): Subscription {
    this._running.unsubscribe();
    return (this._running = new Subscription(() => this._isDestroyed || onEnd?.()));
  }
}

function isNothing(value: unknown): boolean {
  return value === null || value === undefined || (Array.isArray(value) && !value.length);
}
