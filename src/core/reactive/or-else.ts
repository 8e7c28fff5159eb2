import { catchError, defaultIfEmpty, of, OperatorFunction, timeout } from 'rxjs';

/** For so many ms an answer is waited for that the client can go on without. */
const PATIENCE = 10_000;

/**
 * For one of several answers that the others can do without: when it fails, just ends or stays
 * silent, `instead` takes its place.
 */
export function orElse<Value, Instead>(instead: Instead): OperatorFunction<Value, Value | Instead> {
  return (answer$) =>
    answer$.pipe(
      timeout({ first: PATIENCE }),
      catchError(() => of(instead)),
      defaultIfEmpty(instead),
    );
}
