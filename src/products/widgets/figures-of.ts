import { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, Observable, startWith, switchMap } from 'rxjs';

/**
 * Figures that an item reads for its model, anew for each new model: absent until they have come,
 * and when they cannot be had. Made in an injection context.
 */
export function figuresOf<Model, Figures>(
  model: Signal<Model>,
  read: (model: Model) => Observable<Figures>,
): Signal<Figures | undefined> {
  return toSignal(
    toObservable(model).pipe(
      switchMap((model) =>
        read(model).pipe(
          catchError(() => EMPTY),
          startWith(undefined),
        ),
      ),
    ),
  );
}
