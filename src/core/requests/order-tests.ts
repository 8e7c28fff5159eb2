import { HttpError } from './http-error';
import { OrderTest, refusal } from './judge-order';

/** The fields in which a service gives its reason for a no. */
export interface ReasonFields {
  /** A text, or a list of lines. */
  text?: string;
  code?: string;
}

/**
 * For services that say yes by one field, as `yesBy('Error', '0', { text: 'Message' })` or
 * `yesBy('success', true, { text: 'responseText' })`. A value and its text count alike. Any other
 * value is a refusal; a reply without the field names no outcome.
 */
export function yesBy(
  field: string,
  yes: string | number | boolean,
  reason: ReasonFields = {},
): OrderTest {
  return (reply) => {
    const said = fieldOf(reply, field);
    if (said === undefined) return 'unknown';
    return String(said) === String(yes) ? 'done' : refusalIn(reply, reason);
  };
}

/**
 * For services that say yes by giving something, as the `id` of a new document. A reply without it
 * is a refusal when it gives a reason, and names no outcome otherwise.
 */
export function yesByField(
  field: string,
  reason: ReasonFields = { text: 'errorText', code: 'errorCode' },
): OrderTest {
  return (reply) => {
    if (fieldOf(reply, field) !== undefined) return 'done';
    const hasReason = [reason.text, reason.code].some((name) => fieldOf(reply, name) !== undefined);
    return hasReason ? refusalIn(reply, reason) : 'unknown';
  };
}

/** For services beside the bank that say no by the HTTP status alone: any good reply is a yes. */
export const yesByStatus: OrderTest = () => 'done';

/** For actions of the platform whose yes has no verdict: an answer that holds anything and no refusal. */
export const yesByAnswer: OrderTest = (reply) =>
  Object.keys(reply ?? {}).length ? 'done' : 'unknown';

function refusalIn(reply: unknown, { text, code }: ReasonFields): HttpError {
  const lines = [fieldOf(reply, text) ?? []].flat();
  return refusal(reply, lines.join('\n'), fieldOf(reply, code));
}

/** Nothing for a field that is absent, null or an empty text. */
function fieldOf(reply: unknown, name = ''): unknown {
  const value = (reply as Record<string, unknown> | null | undefined)?.[name];
  return value === null || value === '' ? undefined : value;
}
