import { HttpError } from './http-error';

export const UnknownOutcomeLead = 'Связь прервалась, результат операции неизвестен.';

/** What an order with a lost answer tells the client. */
export const UnknownOutcomeText = `${UnknownOutcomeLead} Проверьте историю операций, прежде чем повторить.`;

export const UnknownOutcomeTitle = 'Результат операции неизвестен';

/** No secure connection, no such server, no network: the bank has received nothing. */
const NOTHING_SENT = [-2, -3, -6];
/** A server in between got no answer from the bank. */
const LOST_BEHIND_GATEWAY = [502, 504];

/**
 * The bank's words to an order that it has had before. A browser whose connection breaks sends a
 * request again by itself, and the first one may have been carried out.
 */
const HAD_BEFORE = 'Операция уже завершена или отменена';

/** Whether the bank may have carried the order out though no answer to that came back. */
export function wasAnswerLost(error: HttpError): boolean {
  const { StatusCode, ErrorCode, ErrorCodeText, ErrorText } = error;
  if (ErrorText === HAD_BEFORE) return true;
  if (StatusCode === undefined || NOTHING_SENT.includes(StatusCode)) return false;
  // Below 100 the connection broke; a failure with a good status is a reply that can't be read.
  if (StatusCode < 300) return true;
  // The platform may have failed after the work as well as before it.
  if (ErrorCodeText === 'PLATFORM_INTERNAL_ERROR') return true;
  if (ErrorCode || error.NeedsConfirmation) return false;
  // A server that fails without a word may have done so after the work.
  if (StatusCode === 500) return !ErrorText && !ErrorCodeText;
  return LOST_BEHIND_GATEWAY.includes(StatusCode);
}

/** Whether a read has got no word from the bank, good or bad. */
export function isUnanswered({ StatusCode = 200 }: HttpError): boolean {
  return StatusCode < 100 || [502, 503, 504].includes(StatusCode);
}

/** For an unknown outcome that the history of operations won't clear up: tells what will. */
export function adviseOn(error: HttpError, advice?: string): void {
  if (error.OutcomeUnknown && advice) error.ErrorText = `${UnknownOutcomeLead} ${advice}`;
}

export function unknownOutcome(): HttpError {
  const error = HttpError.create(UnknownOutcomeText);
  error.OutcomeUnknown = true;
  return error;
}
