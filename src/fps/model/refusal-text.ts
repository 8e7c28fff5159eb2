import { HttpError } from '@bank/core/requests/http-error';

/** The bank's reason where it is written for people: the service of shops often gives a code word. */
export function refusalText(
  { ErrorText = '' }: HttpError,
  otherwise = 'Произошла ошибка. Попробуйте позже',
): string {
  return /[а-яё]/i.test(ErrorText) ? ErrorText : otherwise;
}
