import { MonoTypeOperatorFunction, Subject, takeUntil } from 'rxjs';
import { onSessionEnd } from './session-end';

/** Gives, in an injection context, an operator that drops answers which outlive their session. */
export function untilSessionEnds(): <T>() => MonoTypeOperatorFunction<T> {
  const ended = new Subject<void>();
  onSessionEnd(() => ended.next());
  return () => takeUntil(ended);
}
