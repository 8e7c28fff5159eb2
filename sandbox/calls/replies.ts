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

/** Reply of one of the bank's own services: `ActionResult.Value`. */
export const serviceValue = (value: object): Reply =>
  actionResult({ Value: { ERRORCODE: 0, ERRORMESSAGE: '', ...value } });

/** One record: `ReadRs.Properties`. */
export const readResult = (Properties: object): Reply => mcp({ ReadRs: { Properties } });

/** A list: `SelectRs`. */
export const selectResult = (lists: Record<string, unknown[]>): Reply => mcp({ SelectRs: lists });

/** The bank says no. Thrown by handlers; services and actions each have their own form for it. */
export class Refusal extends Error {
  readonly code: string | number;
  readonly status: number;

  constructor(code: string | number, text: string, status = 500) {
    super(text);
    this.code = code;
    this.status = status;
  }

  /** Inside a good reply, as the bank's own services do it. */
  asServiceValue(): Reply {
    return serviceValue({ ERRORCODE: this.code, ERRORMESSAGE: this.message });
  }

  asError(): Reply {
    return json({ code: String(this.code), detail: this.message }, this.status);
  }
}

/** The session that a call names is unknown or has run out. */
export class SessionGone extends Error {
  constructor() {
    super('Unknown session');
  }

  asError(): Reply {
    return json({ errorText: this.message, detail: this.message }, 400);
  }
}
