import { HttpError } from '@bank/core/requests/http-error';

/**
 * For the calls that only prepare an order: until the order itself has gone nothing is done, so a
 * lost reply before it is a plain failure, with this text.
 */
export function nothingSent(text: string): (failure: unknown) => never {
  return (failure) => {
    const error = HttpError.safeCast(failure);
    throw failure instanceof Error || error.OutcomeUnknown ? HttpError.create(text) : error;
  };
}
