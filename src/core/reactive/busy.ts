import { computed, Signal, signal } from '@angular/core';
import { defer, finalize, MonoTypeOperatorFunction, Observable } from 'rxjs';

export interface Busy extends Signal<boolean> {
  /** Raises the mark while the stream is subscribed to; it falls on a value's end, an error, a bare end and a dropped subscription. */
  during<T>(): MonoTypeOperatorFunction<T>;
}

/** A mark that tells a view that something is under way. Overlapping streams keep it raised until the last one ends. */
export function busy(): Busy {
  const running = signal(0);
  const mark = computed(() => running() > 0);
  return Object.assign(mark, {
    during:
      <T>(): MonoTypeOperatorFunction<T> =>
      (source: Observable<T>) =>
        defer(() => {
          running.update((count) => count + 1);
          return source.pipe(finalize(() => running.update((count) => count - 1)));
        }),
  });
}
