/** The JSON text that every call of the bank's own server carries in its form field `data`. */
export interface Envelope {
  module: string;
  action: string;
  sessionId?: string;
  language?: string;
  dataType?: string;
  data?: Record<string, unknown>;
  [more: string]: unknown;
}

/** A file sent with a call. */
export interface Upload {
  /** The form's field that carried it. */
  field: string;
  name: string;
  type: string;
  bytes: Buffer;
}

/** One call as it came in, whatever service of the bank it is for. */
export interface Incoming {
  method: string;
  /** Path without the query, as `/api/resources/RequestManagement.json`. */
  path: string;
  query: Record<string, string>;
  /** Absent for resources and REST paths. */
  envelope?: Envelope;
  /** Service code of the bank's own services, as `CB_GETCLIENTCARDLIST_V2`. */
  service?: string;
  /** What the caller sent: the service's fields, the action's `data`, the JSON body, the form or the query. */
  fields: Record<string, unknown>;
  headers: Headers;
  /** The files of a multipart form. */
  uploads: Upload[];
  sessionId?: string;
  /** Origin by which the application reached the bank. */
  origin: string;
}

export const serviceModule = 'models/lyvUserModule';
const serviceAction = 'server/lyvDoUserDefinedAction';

/** REST calls carry no envelope: they name their session by this cookie, as the browser sends it. */
export const sessionCookie = 'bank_session';

const cookieOf = (request: Request) =>
  new RegExp(`(?:^|; )${sessionCookie}=([^;]+)`).exec(request.headers.get('Cookie') ?? '')?.[1];

const record = (value: unknown): Record<string, unknown> =>
  value !== null && typeof value === 'object' && !Array.isArray(value)
    ? (value as Record<string, unknown>)
    : {};

function parse(text: unknown): Record<string, unknown> {
  try {
    return record(JSON.parse(String(text)));
  } catch {
    return {};
  }
}

/** The fields of a body, be it JSON or a form, and its files. */
async function readBody(request: Request): Promise<Pick<Incoming, 'fields' | 'uploads'>> {
  const type = request.headers.get('Content-Type') ?? '';
  if (!type.startsWith('multipart/form-data')) {
    const body = await request.text();
    const isForm = /^[^=\s{["]+=/.test(body);
    const fields = isForm ? Object.fromEntries(new URLSearchParams(body)) : parse(body);
    return { fields, uploads: [] };
  }
  const fields: Incoming['fields'] = {};
  const uploads: Upload[] = [];
  for (const [field, value] of await request.formData().catch(() => [])) {
    if (typeof value === 'string') fields[field] = value;
    else {
      const bytes = Buffer.from(await value.arrayBuffer());
      uploads.push({ field, name: value.name, type: value.type, bytes });
    }
  }
  return { fields, uploads };
}

/** Reads a call from what the browser sent. */
export async function readCall(request: Request): Promise<Incoming> {
  const url = new URL(request.url);
  // A server before this one may speak https for it.
  url.protocol = request.headers.get('X-Forwarded-Proto') ?? url.protocol;
  const call: Incoming = {
    method: request.method,
    path: url.pathname,
    query: Object.fromEntries(url.searchParams),
    fields: {},
    headers: request.headers,
    uploads: [],
    sessionId: cookieOf(request),
    origin: url.origin,
  };
  if (request.method === 'GET') return { ...call, fields: call.query };
  Object.assign(call, await readBody(request));

  if (call.path === '/api/http-json') {
    const envelope = parse(call.fields['data']) as Envelope;
    const data = record(envelope.data);
    call.envelope = envelope;
    call.sessionId = envelope.sessionId;
    call.fields = data;
    // Two card services use another module, so the service code tells, not the module.
    const parameters = parse(data['parameters']);
    if (typeof parameters['SERVICE'] === 'string') {
      const { SERVICE, ...fields } = parameters;
      call.service = SERVICE as string;
      call.fields = fields;
    } else if (envelope.module === serviceModule && envelope.action === serviceAction) {
      call.service = '';
    }
  }
  return call;
}

/** The names by which handlers and tests know a call, the most telling one first. */
export function namesOf(call: Incoming): string[] {
  const names = [call.path, `${call.method} ${call.path}`, call.path.replace(/^\/api\//, '')];
  if (call.envelope) names.unshift(`${call.envelope.module} ${call.envelope.action}`);
  if (call.service) names.unshift(call.service);
  const inner = innerName(call.fields);
  if (inner) names.unshift(inner);
  return names;
}

/** The loyalty service has one action for everything, and says inside it what is asked: "convert get_bonus". */
export function innerName({ module, action }: Incoming['fields']): string | undefined {
  return typeof module === 'string' && typeof action === 'string'
    ? `${module} ${action}`
    : undefined;
}
