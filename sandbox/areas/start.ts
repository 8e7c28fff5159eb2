import { randomUUID } from 'node:crypto';
import type { Area } from '../calls/area.ts';
import { json, plainResponse } from '../calls/replies.ts';

/** What the application asks for before anybody signs in. */
export const start: Area = {
  actions: {
    'models/user server/createSession': () => plainResponse({ sessionId: randomUUID() }),
    'models/Services server/saveClientTimeOffset': () => json({ code: '1' }),
  },
};
