import { getConnInfo } from '@hono/node-server/conninfo';
import { type Context, Hono } from 'hono';
import { areas } from '../areas/index.ts';
import type { Bank } from '../bank.ts';
import { clientBooks } from './client-books.ts';
import { answers, type Instruction } from './instructions.ts';

const loopback = /^(::1|(::ffff:)?127\.\d+\.\d+\.\d+)$/;

const ownHost = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])(:\d+)?$/i;

/**
 * A browser on this machine also carries the requests of foreign pages: those name their own
 * origin or, when their name has been pointed at this machine, their own host.
 */
function isFromHere(c: Context): boolean {
  const host = c.req.header('Host') ?? '';
  const origin = c.req.header('Origin');
  return (
    loopback.test(getConnInfo(c).remote.address ?? '') &&
    ownHost.test(host) &&
    (origin === undefined || origin === `http://${host}`)
  );
}

/** What tests and demonstrations ask the bank and tell it, from this machine only. */
export function controls(bank: Bank): Hono {
  const app = new Hono();

  app.use(async (c, next) => {
    if (!isFromHere(c)) return c.text('Only from this machine', 403);
    c.header('Cache-Control', 'no-store');
    return next();
  });

  app.get('/messages', (c) => c.json(bank.messages));
  app.get('/calls', (c) => c.json(bank.received));
  app.get('/books/:login', (c) => {
    const latest = Number(c.req.query('latest')) || undefined;
    const books = clientBooks(bank, c.req.param('login'), latest);
    return books ? c.json(books) : c.text('No such client', 404);
  });

  app.get('/untaken', (c) => c.json(bank.instructions.untaken));

  app.post('/next', async (c) => {
    const instruction = (await c.req.json().catch(() => ({}))) as Instruction;
    if (!instruction.match || !answers.includes(instruction.answer)) {
      return c.text(`Needs match, and an answer out of ${answers.join(', ')}`, 400);
    }
    bank.instructions.add(instruction);
    return c.body(null, 204);
  });

  app.post('/release', (c) => {
    bank.instructions.release();
    return c.body(null, 204);
  });

  app.post('/reset', (c) => {
    bank.reset();
    return c.body(null, 204);
  });

  for (const [name, control] of areas.flatMap((area) => Object.entries(area.controls ?? {}))) {
    app.post(`/${name}`, async (c) => {
      const fields = await c.req.json<Record<string, unknown>>().catch(() => ({}));
      return c.json((await control(bank, fields)) ?? null);
    });
  }

  return app;
}
