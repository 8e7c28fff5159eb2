import { HttpError } from '@bank/core/requests/http-error';

/**
 * For the calls that only prepare an order: until the order itself has gone nothing is done, so a
 * lost reply before it is a plain failure. This text tells of it, unless the bank has words of its own.
 */
export function nothingSent(text: string): (failure: unknown) => never {
  return (failure) => {
    const error = HttpError.safeCast(failure);
    const isWordless = failure instanceof Error || error.OutcomeUnknown || error.ShowToast;
    throw isWordless ? HttpError.create(text) : error;
  };
}
