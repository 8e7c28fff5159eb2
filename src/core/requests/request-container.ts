import { InjectionToken } from '@angular/core';
import { defer, finalize, Observable, ReplaySubject, Subject } from 'rxjs';
import { newGuid } from '../utils/values';

/** A value that tells when it changes. */
export class WatchedValue<T> {
  readonly ValueChanges = new Subject<T>();

  constructor(private _value: T) {}

  get Value(): T {
    return this._value;
  }

  update(value: T, force = false): void {
    if (value === this._value && !force) return;
    this._value = value;
    this.ValueChanges.next(value);
  }
}

/** Requests in flight that several callers share, by lock key. */
export class RequestContainer {
  readonly Counter = new WatchedValue(0);
  private readonly _requests = new Map<string, Observable<unknown>>();
  private readonly _readers = new WeakMap<Observable<unknown>, number>();

  get<T>(key: string): Observable<T> | undefined {
    return this._requests.get(key) as Observable<T> | undefined;
  }

  /** Keeps the stream until its first value, its failure or its end; the returned function lets go of it before. */
  add<T>(stream: Observable<T>, key = newGuid()): () => void {
    const remove = (): void => {
      if (this._requests.get(key) === stream) this.remove(key);
    };
    this._requests.set(key, stream);
    this._count();
    stream.subscribe({ next: remove, error: remove, complete: remove });
    return remove;
  }

  /**
   * The stream in flight under the key, or a new one that later callers will share. Once its last
   * reader has given up, it is shared no more: whoever asks again must not wait for the same silence,
   * nor get an answer from before the change that made them ask.
   */
  run<T>(factory: () => Observable<T>, key: string): Observable<T> {
    let running = this.get<T>(key);
    if (!running) {
      const shared = new ReplaySubject<T>(1);
      running = shared;
      this.add(shared, key);
      factory().subscribe(shared);
    }
    const request = running;
    return defer(() => {
      this._readers.set(request, (this._readers.get(request) ?? 0) + 1);
      return request.pipe(finalize(() => this._leave(request, key)));
    });
  }

  remove(key: string): void {
    this._requests.delete(key);
    this._count();
  }

  removeAll(): void {
    this._requests.clear();
    this._count();
  }

  count(): number {
    return this._requests.size;
  }

  private _leave(request: Observable<unknown>, key: string): void {
    const readers = (this._readers.get(request) ?? 1) - 1;
    this._readers.set(request, readers);
    if (!readers && this._requests.get(key) === request) this.remove(key);
  }

  private _count(): void {
    this.Counter.update(this._requests.size);
  }
}

/** The one table of shared requests; the client's calls and the anonymous ones stand in it side by side. */
export const HTTP_REQUEST_CONTAINER = new InjectionToken('HTTP_REQUEST_CONTAINER', {
  factory: () => new RequestContainer(),
});
