import { inject, Service } from '@angular/core';
import {
  debounceTime,
  defer,
  EMPTY,
  merge,
  Observable,
  of,
  ReplaySubject,
  Subject,
  take,
} from 'rxjs';
import { GlobalEventService, GlobalEventType } from '@bank/core/events/global-event.service';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { toArray } from '@bank/core/utils/object-utils';

export enum CacheType {
  None = 0,
  /** The same for every client. */
  Public = 1,
  /** Belongs to the client of the present personal key. */
  Personal = 2,
}

export interface CacheKey {
  type: CacheType;
  key: string;
  tags?: readonly string[];
}

/** What is known of one key. Its first use fixes type and tags. */
interface CacheEntry {
  readonly key: string;
  readonly type: CacheType;
  readonly tags: readonly string[];
  readonly changed: Subject<void>;
  /** Every key under which a value was kept: one a client for personal entries. */
  readonly storageKeys: Set<string>;
}

/** Quiet time after which a burst of changes is told once. */
const QUIET = 100;

/** Keeps answers by key, in memory, and shares a request that is still running. */
@Service()
export class DataService {
  static readonly BALANCE_TAG = 'BALANCE_TAG';
  static readonly DOCUMENT_TAG = 'DOCUMENT_TAG';
  static readonly CERTIFICATES_TAG = 'CERTIFICATES_TAG';

  private readonly _values = new Map<string, unknown>();
  private readonly _tasks = new Map<string, Observable<unknown>>();
  /** How a task's request is dropped, provided that nobody waits for it. */
  private readonly _dropIdle = new WeakMap<Observable<unknown>, () => void>();
  private readonly _askedAt = new WeakMap<Observable<unknown>, number>();
  private readonly _entries = new Map<string, CacheEntry>();
  private _personalKey = '';

  constructor() {
    const forget = (): void => {
      this._values.clear();
      this._tasks.clear();
    };
    onSessionEnd(forget);
    inject(GlobalEventService).listenEvent(GlobalEventType.Unauthorization).subscribe(forget);
  }

  /**
   * The kept answer, the one still on its way, or a new request, which starts at once. One that has
   * been silent for long is joined by nobody any more.
   */
  runCached<T>(cacheKey: CacheKey, request: () => Observable<T>): Observable<T> {
    const key = this._storageKey(this._entry(cacheKey));
    if (this._values.has(key)) return of(this._values.get(key) as T);
    const running = this._tasks.get(key);
    if (running) {
      const waited = Date.now() - (this._askedAt.get(running) ?? 0);
      if (waited < GIVE_UP_AFTER) return running as Observable<T>;
      this._dropIdle.get(running)?.();
    }

    const answer = new ReplaySubject<T>(1);
    const task = answer.asObservable();
    this._tasks.set(key, task);
    this._askedAt.set(task, Date.now());
    // An answer whose task was let go belongs to a former client or to the time before a change:
    // it reaches those who wait for it and is not kept.
    const settle = (keep?: () => void): void => {
      if (this._tasks.get(key) !== task) return;
      this._tasks.delete(key);
      keep?.();
    };
    const sent = defer(request)
      .pipe(take(1))
      .subscribe({
        next: (value) => {
          settle(() => this._values.set(key, value));
          answer.next(value);
        },
        error: (error: unknown) => {
          settle();
          answer.error(error);
        },
        complete: () => {
          settle();
          answer.complete();
        },
      });
    this._dropIdle.set(task, () => {
      if (answer.observed) return;
      sent.unsubscribe();
      answer.complete();
    });
    return task;
  }

  setCached(cacheKey: CacheKey, value: unknown): void {
    this._values.set(this._storageKey(this._entry(cacheKey)), value);
  }

  getCached<T>(type: CacheType, key: string): T | undefined {
    return this._values.get(this._storageKey(this._entry({ type, key }))) as T | undefined;
  }

  /** Keeps each item under the key that `keyOf` gives for it. */
  setCachedFor<Item>(
    type: CacheType,
    items: Item | readonly Item[],
    keyOf: (item: Item) => string,
    tags?: readonly string[],
  ): void {
    for (const item of toArray(items)) this.setCached({ type, key: keyOf(item), tags }, item);
  }

  /** The kept values by item; items without one (or with an empty one, 0 or false) are left out. */
  getCachedFor<Item, Value>(
    type: CacheType,
    items: Item | readonly Item[],
    keyOf: (item: Item) => string,
    tags?: readonly string[],
  ): Map<Item, Value> {
    const found = new Map<Item, Value>();
    for (const item of toArray(items)) {
      const entry = this._entry({ type, key: keyOf(item), tags });
      const value = this._values.get(this._storageKey(entry));
      if (value) found.set(item, value as Value);
    }
    return found;
  }

  /** Lets go of what is kept under the keys and tells their listeners. */
  dataChange(keys: string | readonly string[]): void {
    this.dataChangeReset(keys).forEach((changed) => changed.next());
  }

  /** Lets go of what is kept under the keys; the caller tells the listeners when it is time. */
  dataChangeReset(keys: string | readonly string[]): Subject<void>[] {
    return this._known(keys).map((entry) => {
      const key = this._storageKey(entry);
      const task = this._tasks.get(key);
      this._values.delete(key);
      this._tasks.delete(key);
      // Or the next question would join a request that may never be answered.
      if (task) this._dropIdle.get(task)?.();
      return entry.changed;
    });
  }

  dataChangeTag(tags: string | readonly string[]): void {
    this.dataChange(this._tagged(tags));
  }

  /** Tells, after a quiet moment, that something under the keys changed. Ends at once for unknown keys. */
  onDataChange(keys: string | readonly string[]): Observable<void> {
    const entries = this._known(keys);
    if (!entries.length) return EMPTY;
    return merge(...entries.map((entry) => entry.changed)).pipe(debounceTime(QUIET));
  }

  onDataChangeTag(tags: string | readonly string[]): Observable<void> {
    return this.onDataChange(this._tagged(tags));
  }

  /** Lets go of every value of that type, whoever's it is. */
  removeType(type: CacheType): void {
    for (const entry of this._entries.values()) {
      if (entry.type !== type) continue;
      for (const key of entry.storageKeys) {
        this._values.delete(key);
        this._tasks.delete(key);
      }
    }
  }

  /** Forgets values and keys; requests still running keep their answers. */
  removeAll(): void {
    this._values.clear();
    this._entries.clear();
  }

  changePersonalKey(key: string): void {
    this._personalKey = key;
    for (const entry of this._entries.values()) {
      if (entry.type === CacheType.Personal) entry.changed.next();
    }
  }

  getPersonalKey(): string {
    return this._personalKey;
  }

  private _entry({ key, type, tags = [] }: CacheKey): CacheEntry {
    let entry = this._entries.get(key);
    if (!entry) {
      entry = { key, type, tags, changed: new Subject(), storageKeys: new Set() };
      this._entries.set(key, entry);
    }
    return entry;
  }

  private _storageKey(entry: CacheEntry): string {
    const key = entry.type === CacheType.Personal ? `${entry.key}_${this._personalKey}` : entry.key;
    entry.storageKeys.add(key);
    return key;
  }

  private _known(keys: string | readonly string[]): CacheEntry[] {
    return toArray(keys).flatMap((key) => this._entries.get(key) ?? []);
  }

  private _tagged(tags: string | readonly string[]): string[] {
    const wanted = toArray(tags);
    return [...this._entries.values()]
      .filter((entry) => entry.tags.some((tag) => wanted.includes(tag)))
      .map((entry) => entry.key);
  }
}
