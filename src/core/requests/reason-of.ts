import { EmptyErrorText, HttpError } from './http-error';

/**
 * The bank's words for a failure. None where its answer was lost or said nothing, or our own code
 * has tripped over it: the page then has better words of its own.
 */
export function reasonOf(error: HttpError | undefined): string | undefined {
  const { ErrorText, OriginError } = error ?? {};
  return ErrorText === EmptyErrorText || OriginError instanceof Error ? undefined : ErrorText;
}
