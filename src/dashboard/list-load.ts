import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, Subscription, take, throwIfEmpty, timeout, timer } from 'rxjs';

/** For so long the lists of a page wait for each other, so that they appear together. */
export const WAIT_TOGETHER = 2500;
/** After so long a list that has not come counts as failed, and the client may ask again. */
export const GIVE_UP_AFTER = 30_000;

/** `late`: still awaited, but no longer worth holding back the other lists for. */
export type ListState = 'loading' | 'late' | 'ready' | 'failed';

/** One list of a screen, which comes, is late or fails on its own. Made in an injection context. */
export class ListLoad<Item> {
  private readonly _items = signal<readonly Item[]>([]);
  private readonly _state = signal<ListState>('loading');
  private readonly _outcome = signal<'ready' | 'failed' | null>(null);
  private _running = new Subscription();

  /** Those of the last answer, also while the next one is awaited; none after a failure. */
  readonly items = this._items.asReadonly();
  readonly state = this._state.asReadonly();

  constructor(private readonly _read: () => Observable<readonly Item[]>) {
    inject(DestroyRef).onDestroy(() => this._running.unsubscribe());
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

  /** The bank's last word was that the client has none. */
  get isNone(): boolean {
    return this._outcome() === 'ready' && !this.items().length;
  }

  /** Awaited, with no earlier answer to show meanwhile. */
  get needsPlaceholder(): boolean {
    return this.isAwaited && this._outcome() !== 'ready';
  }

  /** Reads the list; the answer to an earlier load counts no more. */
  load(onItems?: (items: readonly Item[]) => void): void {
    this._running.unsubscribe();
    const running = (this._running = new Subscription());
    this._state.set('loading');
    running.add(timer(WAIT_TOGETHER).subscribe(() => this._state.set('late')));
    const end = (state: 'ready' | 'failed', items: readonly Item[]): void => {
      running.unsubscribe();
      this._items.set(items);
      this._state.set(state);
      this._outcome.set(state);
    };
    running.add(
      this._read()
        // An end without an answer must not read as "you have none".
        .pipe(take(1), timeout(GIVE_UP_AFTER), throwIfEmpty())
        .subscribe({
          next: (items) => {
            end('ready', items);
            onItems?.(items);
          },
          error: () => end('failed', []),
        }),
    );
  }
}
