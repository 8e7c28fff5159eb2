import { catchError, defaultIfEmpty, defer, of, OperatorFunction, takeWhile, timeout } from 'rxjs';
import { endedSessions } from './session-end';

/** For so many ms an answer is waited for that the client can go on without. */
const PATIENCE = 10_000;

/**
 * For one of several answers that the others can do without: when it fails, just ends or stays
 * silent, `instead` takes its place. Only in its own session: what the end of that has cut off must
 * lead to no further request. With a `patience` of 0 only what is at hand counts.
 */
export function orElse<Value, Instead>(
  instead: Instead,
  patience = PATIENCE,
): OperatorFunction<Value, Value | Instead> {
  return (answer$) =>
    defer(() => {
      const session = endedSessions();
      return answer$.pipe(
        timeout({ first: patience }),
        catchError(() => of(instead)),
        defaultIfEmpty(instead),
        takeWhile(() => session === endedSessions()),
      );
    });
}
