import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';

/** For the order guard. No screen shows a PIN, so only saving it again makes it certain. */
export const PinOrder = { movesMoney: false, unknownAdvice: 'Сохраните ПИН-код еще раз.' };

/** What the client is shown when a PIN was not changed: the bank's words, where it has any. */
export function pinFailure(error: HttpError): HttpError | string {
  const saysWhy = error.OutcomeUnknown || (error.ErrorText && error.ErrorText !== EmptyErrorText);
  return saysWhy ? error : 'Произошла ошибка. Попробуйте позже';
}
