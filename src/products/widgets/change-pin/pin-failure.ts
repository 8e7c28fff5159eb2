import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';

/** What the client is shown when a PIN was not changed: the bank's words, where it has any. */
export function pinFailure(error: HttpError): HttpError | string {
  const saysWhy = error.OutcomeUnknown || (error.ErrorText && error.ErrorText !== EmptyErrorText);
  return saysWhy ? error : 'Произошла ошибка. Попробуйте позже';
}
