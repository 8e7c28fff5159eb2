import type { Refusal } from '../refusals.ts';

/** What goes back over the wire: JSON, or bytes and text with their media type. */
export class Reply {
  readonly status: number;
  readonly body: unknown;
  readonly type: string | undefined;

  constructor(status: number, body: unknown, type?: string) {
    this.status = status;
    this.body = body;
    this.type = type;
  }
}

let transactions = 0;
/** Transaction numbers run on for the whole process, so that no two operations share one. */
export const newTransaction = () => `${Date.now()}${String(++transactions).padStart(4, '0')}`;

export const json = (body: unknown, status = 200) => new Reply(status, body);

const response = (body: Record<string, unknown>, thisTranId = newTransaction()): Reply =>
  json({ code: '1', data: { response: { thisTranId, ...body } } });

/** Fields that stand in `data.response` itself. */
export const plainResponse = (fields: Record<string, unknown>): Reply => response(fields);

const mcp = (Body: Record<string, unknown>): Reply =>
  response({ mcp: { Header: { RequestId: newTransaction() }, Body } });

/** Reply of a platform action: `ActionRs.ActionResult`. */
export const actionResult = (fields: Record<string, unknown> = {}): Reply =>
  mcp({ ActionRs: { ActionResult: { Result: 'Approved', ...fields } } });

/** The action result of a reply that has one. */
export function resultOf(reply: Reply): Record<string, unknown> | undefined {
  const path = ['data', 'response', 'mcp', 'Body', 'ActionRs', 'ActionResult'];
  return path.reduce(
    (record, name) => record?.[name] as Record<string, unknown> | undefined,
    reply.body as Record<string, unknown> | undefined,
  );
}

/** Reply of one of the bank's own services: `ActionResult.Value`. */
export const serviceValue = (value: object): Reply =>
  actionResult({ Value: { ERRORCODE: 0, ERRORMESSAGE: '', ...value } });

/** One record: `ReadRs.Properties`. */
export const readResult = (Properties: object): Reply => mcp({ ReadRs: { Properties } });

/** A list: `SelectRs`. */
export const selectResult = (lists: Record<string, unknown[]>): Reply => mcp({ SelectRs: lists });

/** The bank's own services refuse inside a good reply, everything else with an error status. */
export function refusalReply({ code, message }: Refusal): Reply {
  return typeof code === 'number'
    ? serviceValue({ ERRORCODE: code, ERRORMESSAGE: message })
    : json({ code, detail: message }, 400);
}

/** Sends the application back to the sign-in. */
export const sessionGoneReply = () => json({ errorText: 'Unknown session' }, 400);
