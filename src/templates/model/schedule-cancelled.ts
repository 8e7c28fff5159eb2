import { catchError, MonoTypeOperatorFunction, pipe, throwIfEmpty } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';

const CANCELLED = 'Расписание шаблона отменено, но изменения не сохранены.';

/**
 * For a save that follows the cancellation of the template's schedule: when it fails or is given up,
 * the client learns that the schedule has gone all the same.
 */
export function tellingOfCancelledSchedule<Value>(): MonoTypeOperatorFunction<Value> {
  return pipe(
    catchError((failure: unknown) => {
      const error = HttpError.safeCast(failure);
      if (!error.IsTold) error.ErrorText = `${CANCELLED} ${error.ErrorText}`.trim();
      // The usual toast about a fault of the server would leave that out.
      error.ShowToast = false;
      throw error;
    }),
    throwIfEmpty(() => HttpError.create(CANCELLED)),
  );
}
