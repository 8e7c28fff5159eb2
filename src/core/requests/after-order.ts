import { Observable, take } from 'rxjs';
import { HttpError } from './http-error';

/**
 * For a service that keeps what its own order makes stale: lets go of it before the caller hears of
 * the end, and also when nobody listens any more. `order` comes straight from `BankCalls`.
 * It hears nothing of a confirmation: an order that the bank may ask about takes the guard's `stale`.
 */
export function afterOrder<Value>(
  order: Observable<Value>,
  forgetStale: () => void,
): Observable<Value> {
  order.pipe(take(1)).subscribe({
    complete: forgetStale,
    error: (error: unknown) => {
      // Only a refusal shows that nothing has changed; a lost answer doesn't.
      if (HttpError.safeCast(error).OutcomeUnknown) forgetStale();
    },
  });
  return order;
}
