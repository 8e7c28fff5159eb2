import type { Incoming } from '../calls/incoming.ts';

/** A received call as tests see it. */
export interface Received {
  at: string;
  method: string;
  path: string;
  service?: string;
  module?: string;
  action?: string;
  /** Login of the client whose session the call carried. */
  client?: string;
  fields: unknown;
}

const secrets = /password|pass$|pin$|otp$|cvv|cvc|secret|code_?word|keyword|^(code|result)$/i;

/** The same record with every password, PIN and code masked, however deep it lies. */
export function withoutSecrets(value: unknown, name = ''): unknown {
  if (value !== null && typeof value === 'object' && !Array.isArray(value)) {
    return Object.fromEntries(
      Object.entries(value).map(([key, inner]) => [key, withoutSecrets(inner, key)]),
    );
  }
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, name));
  return secrets.test(name) && value !== '' && value !== null ? '***' : value;
}

export function describe(call: Incoming, at: Date, client?: string): Received {
  const { method, path, service, envelope, fields } = call;
  return {
    at: at.toISOString(),
    method,
    path,
    ...(service !== undefined && { service }),
    ...(envelope && { module: envelope.module, action: envelope.action }),
    ...(client && { client }),
    fields: withoutSecrets(fields),
  };
}
