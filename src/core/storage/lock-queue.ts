import { defer, EMPTY, Observable, ReplaySubject, take } from 'rxjs';

/** Runs asynchronous tasks one after another; how a task ends doesn't matter to the next one. */
export class LockQueue {
  private _last: Observable<unknown> = EMPTY;

  lock<T>(task: () => Observable<T>): Observable<T> {
    const result = new ReplaySubject<T>(1);
    const start = (): void => {
      defer(task).pipe(take(1)).subscribe(result);
    };
    this._last.subscribe({ error: start, complete: start });
    this._last = result;
    return result.asObservable();
  }
}
