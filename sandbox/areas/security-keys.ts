import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { json } from '../calls/replies.ts';
import { SessionGone } from '../refusals.ts';

/** The identifiers of the keys with which clients sign in on the bank's site, by login. */
const keys = () => new Map([['demo', new Set(['key-laptop', 'key-tablet'])]]);

/** These calls name their session in a field of their own. */
function keysOf(call: Call): Set<string> {
  const { bank } = call;
  const login = bank.sessions.find(call.text('session'), bank.now())?.client;
  if (!login) throw new SessionGone();
  return bank.state(keys).get(login) ?? new Set();
}

export const securityKeys: Area = {
  paths: {
    'POST /api/authn/api/authenticators': (call) =>
      json({ userKeys: [...keysOf(call)].map((keyId) => ({ keyId })) }),

    'POST /api/authn/api/delete-key': (call) =>
      keysOf(call).delete(call.text('id'))
        ? json({ success: true })
        : json({ errorCode: 'KeyNotFound', errorText: 'Ключ не найден' }, 404),
  },
};
