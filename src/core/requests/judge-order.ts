import { findObjectWithKey } from '../utils/object-utils';
import { EmptyErrorText, HttpError } from './http-error';
import { unknownOutcome, wasAnswerLost } from './lost-answer';

/** Reads a reply to an order: a yes, a refusal, or neither. `order-tests.ts` has the usual ones. */
export type OrderTest<Reply = unknown> = (reply: Reply) => 'done' | 'unknown' | HttpError;

/** What a caller may say about how its order is judged. */
export interface OrderJudgement<Reply> {
  /**
   * For replies that say yes otherwise than by `Result`. It gets what the caller would get, and is
   * asked only when no `Result` or `ERRORCODE` has said no.
   */
  test?: OrderTest<Reply>;
  /** `ERRORCODE` 1 has a meaning for this service, and the caller reads it. */
  acceptsCodeOne?: boolean;
}

/** The request layer turns every code but 0 and 1 into an error; only 0 says that the service did its work. */
export interface ServiceValue {
  ERRORCODE?: number;
  ERRORMESSAGE?: string;
}

/** How the platform answers an action; a service of the bank puts its own reply into `Value`. */
export interface ServiceResult<Value> {
  Result?: string;
  Value?: Value;
}

const NotApprovedText = 'Банк не подтвердил операцию';

/** The bank's no, in its own words. It always has a code: an error without one is a question. */
export function refusal(reply: unknown, text?: unknown, code?: unknown): HttpError {
  const words = text || findObjectWithKey(reply, 'ERRORMESSAGE')?.['ERRORMESSAGE'];
  const error = HttpError.create(String(words || NotApprovedText), String(code || 0));
  error.OriginError = reply;
  return wasAnswerLost(error) ? unknownOutcome() : error;
}

/** A read that the platform has declined holds no answer, whatever its value looks like. */
export function unlessDeclined<Result extends ServiceResult<unknown> | undefined>(
  result: Result,
): Result {
  if (!result?.Result || result.Result === 'Approved') return result;
  const { ERRORCODE, ERRORMESSAGE }: ServiceValue = result.Value ?? {};
  throw refusal(result.Value, ERRORMESSAGE || EmptyErrorText, ERRORCODE);
}

/** For reads that need their service to have done its work: any other value becomes an error. */
export function succeeded<Value extends ServiceValue>(value: Value | undefined): Value {
  if (value?.ERRORCODE === 0) return value;
  throw refusal(value, value?.ERRORMESSAGE || EmptyErrorText, value?.ERRORCODE);
}

/** For reads whose value may come without a code: a declined or an empty reply must not pass for "none" or "free". */
export function approvedValue<Value>(result: ServiceResult<Value> | undefined): Value {
  const { Result = 'Approved', Value: value } = result ?? {};
  const { ERRORCODE, ERRORMESSAGE }: ServiceValue = value ?? {};
  if (value && Result === 'Approved' && !Number(ERRORCODE)) return value;
  throw refusal(value, ERRORMESSAGE || EmptyErrorText, ERRORCODE);
}

/**
 * Gives `reply` back when the bank has said yes, and throws its refusal or an unknown outcome
 * otherwise. `result` is the platform's `ActionResult` around or inside the reply, if there is one.
 */
export function judgeOrder<Reply>(
  reply: Reply,
  result: ServiceResult<unknown> | undefined,
  { test, acceptsCodeOne }: OrderJudgement<Reply>,
): Reply {
  const found = (name: string): unknown => findObjectWithKey(result ?? reply, name)?.[name];
  const [code, text] = [found('ERRORCODE'), found('ERRORMESSAGE')];
  const isGoodCode = String(code) === '0' || (acceptsCodeOne && String(code) === '1');
  if (code !== undefined && !isGoodCode) throw refusal(reply, text, code);
  if (result?.Result && result.Result !== 'Approved') throw refusal(reply, text);

  const isYes = result?.Result || isGoodCode || result?.Value !== undefined;
  const verdict = test ? test(reply) : isYes ? 'done' : 'unknown';
  if (verdict === 'done') return reply;
  throw verdict === 'unknown' ? unknownOutcome() : verdict;
}
