import { exhaustMap, Observable } from 'rxjs';

/** Keeps a user-interface event from its default action and from outer elements; other values are ignored. */
export function stopEvent(event: unknown): void {
  if (!(event instanceof Event)) return;
  event.preventDefault();
  event.stopPropagation();
}

/**
 * Whether a key, a screen reader or a script has pressed. A finger's click has no detail either in
 * some browsers, inside a slider that has taken its touch.
 */
export function isWithoutPointer(click: MouseEvent): boolean {
  return !click.detail && !(click as PointerEvent).pointerType;
}

/** Hands the values of a stream to a callback, one after the other; what comes while it runs is not seen. */
export function toThenable<T>(source: Observable<T>): { then(callback: (value: T) => void): void } {
  return {
    then: (callback) => {
      source.pipe(exhaustMap((value) => Promise.resolve(value).then(callback))).subscribe();
    },
  };
}
